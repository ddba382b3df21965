#include "records/player/CustomData.h"

#include <cmath>

#include "engine/object/Log.h"
#include "engine/object/Strings.h"

namespace records::custom {
namespace {

template <class Number>
std::optional<Number> Parse(std::string_view text) {
    text = engine::Trimmed(text);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    return engine::ParseNumber<Number>(text);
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
