#include "engine/render/Letters.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include "engine/object/Log.h"

namespace engine {
namespace {

constexpr const char* FontFile = "/usr/share/fonts/opentype/inter/Inter-ExtraBold.otf";
constexpr int PixelsPerEm = 72;
constexpr glm::ivec2 PictureSize{2048, 1024};
constexpr std::pair<char32_t, char32_t> Covered[] = {{U' ', U'~'}, {U'¡', U'ž'}, {U'Ș', U'ț'},
                                                     {U'–', U'•'}, {U'€', U'€'}, {U'←', U'↙'}};

class Atlas {
public:
    Atlas() {
        picture.mipLevels = 3;  // smaller ones would run letters together
        FT_Library library = nullptr;
        FT_Face face = nullptr;
        if (FT_Init_FreeType(&library) != 0 || FT_New_Face(library, FontFile, 0, &face) != 0)
            throw InputError("Cannot read the font ", FontFile, ": install fonts-inter.");

        FT_Set_Pixel_Sizes(face, 0, PixelsPerEm);
        for (const auto [first, last] : Covered)
            for (char32_t character = first; character <= last; ++character) Add(face, character);
        FT_Done_FreeType(library);
    }

    ImageData picture{PictureSize.x, PictureSize.y, 1};
    std::unordered_map<char32_t, Letter> letters;

private:
    void Add(FT_Face face, char32_t character) {
        // Distances from a drawn letter take a fraction of the time of those from its outline.
        if (!FT_Get_Char_Index(face, character) || FT_Load_Char(face, character, FT_LOAD_RENDER | FT_LOAD_NO_HINTING))
            return;
        const FT_GlyphSlot glyph = face->glyph;
        Letter& letter = letters[character];
        letter.advance = float(glyph->advance.x) / 64 / PixelsPerEm;
        if (glyph->bitmap.width == 0 || FT_Render_Glyph(glyph, FT_RENDER_MODE_SDF) != 0) return;

        const glm::ivec2 size(glyph->bitmap.width, glyph->bitmap.rows);
        const glm::ivec2 corner = FindRoom(size);
        for (int y = 0; y < size.y; ++y)
            std::memcpy(&picture.bytes[size_t(corner.y + y) * PictureSize.x + corner.x],
                        glyph->bitmap.buffer + y * glyph->bitmap.pitch, size.x);
        letter.uv0 = Vec2(corner) / Vec2(PictureSize);
        letter.uv1 = Vec2(corner + size) / Vec2(PictureSize);
        letter.offset = Vec2(glyph->bitmap_left, glyph->bitmap_top - size.y) / float(PixelsPerEm);
        letter.size = Vec2(size) / float(PixelsPerEm);
    }

    glm::ivec2 FindRoom(glm::ivec2 size) {
        if (pen.x + size.x > PictureSize.x) pen = {0, rowEnd};
        const glm::ivec2 corner = pen;
        pen.x += size.x + 1;
        rowEnd = std::max(rowEnd, pen.y + size.y + 1);
        ASSERT(rowEnd <= PictureSize.y, "the letter picture is full");
        return corner;
    }

    glm::ivec2 pen{0};
    int rowEnd = 0;
};

const Atlas& TheAtlas() {
    static const Atlas atlas;
    return atlas;
}

char32_t TakeCharacter(std::string_view& text) {
    const auto lead = uint8_t(text.front());
    const size_t length = std::min<size_t>(std::max(1, std::countl_one(lead)), text.size());
    char32_t character = length == 1 ? lead : lead & (0x7F >> length);
    for (size_t i = 1; i < length; ++i) character = character << 6 | (uint8_t(text[i]) & 0x3F);
    text.remove_prefix(length);
    return character;
}

}  // namespace

const Letter& LetterOf(char32_t character) {
    const auto& letters = TheAtlas().letters;
    const auto found = letters.find(character);
    return found != letters.end() ? found->second : letters.at(U'?');
}

std::vector<Letter> LettersOf(std::string_view text) {
    std::vector<Letter> letters;
    while (!text.empty()) letters.push_back(LetterOf(TakeCharacter(text)));
    return letters;
}

const ImageData& LetterPicture() { return TheAtlas().picture; }

}  // namespace engine
