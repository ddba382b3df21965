// Reads texts: blanks trimmed, numbers taken whole. The way back is Concat in Log.h.
#pragma once

#include <charconv>
#include <concepts>
#include <optional>
#include <string_view>

namespace engine {

/// Without the blanks and line ends around it.
inline std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    const size_t first = text.find_first_not_of(blanks);
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(blanks) + 1 - first);
}

/// None unless the whole text is one number, and in range. Whatever the C locale, the decimal sign is a point. A whole
/// number may have another base than 10.
template <class Number, std::same_as<int>... Base>
std::optional<Number> ParseNumber(std::string_view text, Base... base) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, base...);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace engine
