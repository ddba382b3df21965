#include "engine/object/Strings.h"

#include <algorithm>

namespace engine {

std::vector<std::string_view> SplitAtCommas(std::string_view text) {
    std::vector<std::string_view> pieces;
    if (Trimmed(text).empty()) return pieces;
    for (size_t comma; (comma = text.find(',')) != text.npos; text.remove_prefix(comma + 1))
        pieces.push_back(Trimmed(text.substr(0, comma)));
    pieces.push_back(Trimmed(text));
    return pieces;
}

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + ('a' - 'A')) : c; };
    return std::ranges::equal(a, b, {}, lower, lower);
}

}  // namespace engine
