#include "game/records/CustomData.h"

#include <charconv>
#include <cmath>

#include "engine/object/Log.h"

namespace records::custom {
namespace {

template <class Number>
std::optional<Number> Parse(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    const size_t first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return std::nullopt;
    text = text.substr(first, text.find_last_not_of(blanks) + 1 - first);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);

    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

}  // namespace

std::optional<int> WholeNumber(std::string_view text) { return Parse<int>(text); }

void Read(const CustomDataMap& map, std::string_view key, String& text) { text = map.Get(key); }

void Read(const CustomDataMap& map, std::string_view key, int& number) {
    number = WholeNumber(map.Get(key)).value_or(0);
}

// Always with a point, whatever the device's language; commas only group digits.
void Read(const CustomDataMap& map, std::string_view key, float& number) {
    std::string digits = map.Get(key).Str();
    std::erase(digits, ',');
    number = Parse<float>(digits).value_or(0);
    if (!std::isfinite(number)) number = 0;
}

int ReadStrictly(const CustomDataMap& map, std::string_view key) {
    const String* value = map.Find(key);
    if (!value) return 0;
    if (const std::optional<int> number = WholeNumber(*value)) return *number;
    throw CustomDataError(std::string(key) + " is not a whole number: '" + value->Str() + "'");
}

void Write(CustomDataMap& map, std::string_view key, const String& text) {
    if (!text.IsNull()) map[key] = text;
}

void Write(CustomDataMap& map, std::string_view key, int number) { map[key] = Concat(number); }

void Write(CustomDataMap& map, std::string_view key, float number) { map[key] = Concat(number); }

}  // namespace records::custom
