#include "engine/object/Enum.h"

#include <algorithm>
#include <charconv>

#include "engine/object/Kinds.h"

namespace engine {
namespace {

std::optional<int> ParseNumber(std::string_view text, int base) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, base);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + ('a' - 'A')) : c; };
    return std::ranges::equal(a, b, {}, lower, lower);
}

EnumNames::EnumNames(std::string_view declaration) {
    int next = 0;
    for (const std::string_view entry : kinds::Split(declaration)) {
        if (entry.empty()) continue;
        if (entry.find('=') != entry.npos) {
            const std::string_view text = entry.substr(entry.find_last_of("= ") + 1);
            const std::optional<int> value = text.starts_with("0x") ? ParseNumber(text.substr(2), 16) : Parse(text);
            ASSERT(value && entry.find_first_of("<|+") == entry.npos, "a plain number or a name in ", entry);
            next = *value;
        }
        entries.push_back({entry.substr(0, entry.find_first_of("= ")), next++});
    }
}

std::string EnumNames::NameOf(int value) const {
    const auto entry = std::ranges::find(entries, value, &Entry::value);
    return entry != entries.end() ? std::string(entry->name) : Concat(value);
}

std::optional<int> EnumNames::Parse(std::string_view text) const {
    for (const Entry& entry : entries)
        if (entry.name == text) return entry.value;
    for (const Entry& entry : entries)
        if (EqualIgnoringCase(entry.name, text)) return entry.value;
    return ParseNumber(text, 10);
}

}  // namespace engine
