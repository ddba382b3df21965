#include "records/rules/PlainText.h"

#include <cstdint>

namespace records {
namespace {

/// Takes the first character off a text that has passed the JSON reader, and so is sound.
std::string_view TakeCharacter(std::string_view& text) {
    const uint8_t first = text[0];
    const std::string_view character = text.substr(0, first < 0x80 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4);
    text.remove_prefix(character.size());
    return character;
}

size_t UnitsOf(std::string_view character) { return character.size() == 4 ? 2 : 1; }

bool IsControl(std::string_view character) {
    const uint8_t first = character[0];
    const bool breaksOrTurnsLine =
        (character >= "\u2028" && character <= "\u202E") || (character >= "\u2066" && character <= "\u2069");
    return breaksOrTurnsLine || first < 0x20 || first == 0x7F || (first == 0xC2 && uint8_t(character.back()) < 0xA0);
}

}  // namespace

std::string PlainText(std::string_view text, size_t longest) {
    std::string plain;
    for (size_t units = 0; !text.empty();) {
        const std::string_view character = TakeCharacter(text);
        if (IsControl(character) || character == "<" || character == ">") continue;
        units += UnitsOf(character);
        if (units > longest) break;
        plain += character;
    }
    return plain;
}

size_t Utf16Length(std::string_view text) {
    size_t units = 0;
    while (!text.empty()) units += UnitsOf(TakeCharacter(text));
    return units;
}

bool HasLengthOfName(std::string_view text) {
    const size_t units = Utf16Length(text);
    return units >= ShortestName && units <= LongestName;
}

}  // namespace records
