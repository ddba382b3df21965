// Turns a text into glyphs: writing direction, a face for each character, joined letters, kerning.
#pragma once

#include <string>

#include "engine/ui/text/Font.h"
#include "engine/ui/text/Markup.h"

namespace engine {

struct TextFormat {
    const FontFamily* family = nullptr;
    float tracking = 0;     // ems after each letter
    float markupSize = 0;   // the font size that <size> is measured against; 0 leaves tags as text
    bool capitals = false;  // by the rules of the language
    bool tabular = false;   // all figures equally wide

    bool operator==(const TextFormat&) const = default;
};

struct ShapedGlyph {
    uint32_t glyph;
    int unit;  // index of its first 16-bit unit in the text
    float advance;
    float x;
    float y;  // down
};

/// A stretch of one face, direction, script and emphasis. Its glyphs stand left to right.
struct ShapedRun {
    int begin;
    int end;
    int firstGlyph;
    int endGlyph;
    uint8_t level;  // odd: right to left
    const Font* font;
    Emphasis emphasis;
};

/// Measures are ems of the text's font size. Runs stand in reading order.
struct ShapedText {
    std::u16string units;
    std::vector<float> advances;  // by unit: the whole cluster at its first one
    std::vector<ShapedRun> runs;
    std::vector<ShapedGlyph> glyphs;
    bool rightToLeft = false;
    bool tallScript = false;  // needs more room between lines than Latin
    bool lacksFace = false;   // the characters of a face that is on its way were left out
};

/// `language` is a tag such as "tr" or "ja". The vectors of `shaped` are reused.
void ShapeText(std::string_view text, const TextFormat& format, const std::string& language, ShapedText& shaped);

}  // namespace engine
