#include "engine/render/Letters.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include "engine/object/Log.h"

namespace engine {

/// Travels inside the program; CMakeLists.txt says which it is.
std::string_view LetterFont();

namespace {

constexpr int PixelsPerEm = 72;
constexpr glm::ivec2 PictureSize{2048, 1024};
constexpr std::pair<char32_t, char32_t> Covered[] = {{U' ', U'~'}, {U'¡', U'ž'}, {U'Ș', U'ț'},
                                                     {U'–', U'•'}, {U'€', U'€'}, {U'←', U'↙'}};

constexpr int Spread = 8;  // pixels from the outline at which the picture is black or white

/// A letter as straight pieces, in pixels with y upwards. Distances to these are exact, and many times quicker to
/// find than those to the curves.
class Outline {
public:
    explicit Outline(FT_Outline& curves) {
        using Point = const FT_Vector*;
        const FT_Outline_Funcs steps{
            [](Point to, void* self) { return static_cast<Outline*>(self)->pen = InPixels(to), 0; },
            [](Point to, void* self) { return static_cast<Outline*>(self)->LineTo(InPixels(to)), 0; },
            [](Point via, Point to, void* self) { return static_cast<Outline*>(self)->CurveTo({via, to}), 0; },
            [](Point a, Point b, Point to, void* self) { return static_cast<Outline*>(self)->CurveTo({a, b, to}), 0; }};
        FT_Outline_Decompose(&curves, &steps, this);
    }

    /// For the middles of the pixels of a rectangle, row by row from the bottom; positive inside.
    std::vector<float> Distances(glm::ivec2 low, glm::ivec2 size) const {
        std::vector<float> distances(size.x * size.y, Spread);
        std::vector<int> windings(distances.size());
        for (auto [from, to] : pieces) {
            from -= Vec2(low) + 0.5f;
            to -= Vec2(low) + 0.5f;
            const glm::ivec2 first = glm::max(glm::ivec2(glm::min(from, to)) - Spread, 0);
            const glm::ivec2 last = glm::min(glm::ivec2(glm::max(from, to)) + Spread, size - 1);
            const Vec2 along = to - from;
            for (int y = first.y; y <= last.y; ++y) {
                for (int x = first.x; x <= last.x; ++x) {
                    const Vec2 point = Vec2(x, y) - from;
                    const float distance =
                        glm::length(point - along * Clamp01(glm::dot(point, along) / glm::dot(along, along)));
                    distances[y * size.x + x] = std::min(distances[y * size.x + x], distance);
                }
                if ((from.y <= float(y)) != (to.y <= float(y)))
                    windings[y * size.x + int(from.x + along.x * (float(y) - from.y) / along.y) + 1] +=
                        along.y > 0 ? 1 : -1;
            }
        }
        for (int i = 0, winding = 0; i < int(distances.size()); ++i)
            if ((winding += windings[i]) == 0) distances[i] = -distances[i];
        return distances;
    }

private:
    static Vec2 InPixels(const FT_Vector* point) { return Vec2(point->x, point->y) / 64.0f; }

    void LineTo(Vec2 to) {
        if (to != pen) pieces.emplace_back(std::exchange(pen, to), to);
    }

    void CurveTo(std::initializer_list<const FT_Vector*> controls) {
        constexpr int Steps = 8;
        const Vec2 start = pen;
        for (int step = 1; step <= Steps; ++step) {
            Vec2 points[4] = {start};
            std::ranges::transform(controls, points + 1, InPixels);
            for (size_t count = controls.size(); count > 0; --count)
                for (size_t i = 0; i < count; ++i) points[i] = glm::mix(points[i], points[i + 1], float(step) / Steps);
            LineTo(points[0]);
        }
    }

    std::vector<std::pair<Vec2, Vec2>> pieces;
    Vec2 pen{0};
};

class Atlas {
public:
    Atlas() {
        picture.mipLevels = 3;  // smaller ones would run letters together
        FT_Library library = nullptr;
        FT_Face face = nullptr;
        const auto* bytes = reinterpret_cast<const FT_Byte*>(LetterFont().data());
        const bool isOpen = FT_Init_FreeType(&library) == 0 &&
                            FT_New_Memory_Face(library, bytes, FT_Long(LetterFont().size()), 0, &face) == 0;
        ASSERT(isOpen, "the letters' font is damaged");

        FT_Set_Pixel_Sizes(face, 0, PixelsPerEm);
        for (const auto [first, last] : Covered)
            for (char32_t character = first; character <= last; ++character) Add(face, character);
        FT_Done_FreeType(library);
    }

    ImageData picture{PictureSize.x, PictureSize.y, 1};
    std::unordered_map<char32_t, Letter> letters;

private:
    void Add(FT_Face face, char32_t character) {
        if (!FT_Get_Char_Index(face, character) || FT_Load_Char(face, character, FT_LOAD_NO_HINTING)) return;
        const FT_GlyphSlot glyph = face->glyph;
        Letter& letter = letters[character];
        letter.advance = float(glyph->advance.x) / 64 / PixelsPerEm;
        if (glyph->outline.n_points == 0) return;

        FT_BBox box;
        FT_Outline_Get_CBox(&glyph->outline, &box);
        const glm::ivec2 low = glm::ivec2(box.xMin >> 6, box.yMin >> 6) - Spread;
        const glm::ivec2 size = glm::ivec2(box.xMax >> 6, box.yMax >> 6) + 1 + Spread - low;
        const glm::ivec2 corner = FindRoom(size);
        const std::vector<float> distances = Outline(glyph->outline).Distances(low, size);
        for (int i = 0; i < size.x * size.y; ++i)
            picture.Set(corner.x + i % size.x, corner.y + size.y - 1 - i / size.x,
                        Vec4(0.5f + distances[i] / (2 * Spread)));

        letter.uv0 = Vec2(corner) / Vec2(PictureSize);
        letter.uv1 = Vec2(corner + size) / Vec2(PictureSize);
        letter.offset = Vec2(low) / float(PixelsPerEm);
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
