// Names and mail values, which other players may come to read.
#pragma once

#include <string>
#include <string_view>

namespace records {

constexpr size_t ShortestName = 2;
constexpr size_t LongestName = 15;

/// UTF-8 without control characters and without the brackets of markup, cut to so many UTF-16 units.
std::string PlainText(std::string_view text, size_t longest = std::string::npos);
size_t Utf16Length(std::string_view text);
bool HasLengthOfName(std::string_view text);

}  // namespace records
