#include "content/fleet/Badges.h"

#include <algorithm>
#include <stdexcept>

#include "content/fleet/Palette.h"

namespace content {
using namespace palette;
namespace {

enum class Plate { Disc, Tile, Shield, Hexagon, Gable, Banner };

struct Emblem {
    std::string_view maker;
    std::string_view shown;
    Plate plate;
    uint32_t color;
    std::vector<Line2> strokes;  // on a grid from -10 to 10
};

const std::vector<Emblem>& Emblems() {
    using enum Plate;
    // clang-format off
    static const std::vector<Emblem> emblems{
        {"Cad", "CAD", Hexagon, 0x2F6B4F, {{{-5, -4}, {-5, 0}, {0, 0}, {0, 4}, {5, 4}}}},
        {"CNTC", "CNTC", Tile, 0x1F6F8B, {{{0, 6}, {0, 0}, {-5, -5}}, {{0, 0}, {0, -6}}, {{0, 0}, {5, -5}}, {{-4, 3}, {4, 3}}}},
        {"Global", "GLOBAL", Gable, 0x274B8F, {{{-6, -4}, {6, -4}}, Arc({0, -4}, 4, 0, 180, 6), {{0, 2}, {0, 5}}}},
        {"Jcm", "JCM", Shield, 0x0E7C86, {{{-4, -2}, {1, 6}, {1, -2}, {-4, -2}}, {{-4, -5}, {4, -5}}}},
        {"Keyworth", "KEYWORTH", Hexagon, 0x3B2F6B, {{{-1, 0}, {7, 0}, {7, -3}}, {{4, 0}, {4, -3}}, Arc({-4, 0}, 2.6f, 0, 360, 8)}},
        {"Nyundai", "NYUNDAI", Gable, 0xB5541C, {{{-6, 3}, {-3, -1}, {3, -1}, {6, 3}}, {{0, -1}, {0, -6}}}},
        {"Parkerbilt", "PARKERBILT", Banner, 0x6B3A1E, {{{-8, -3}, {-5, -3}, {-3, 3}, {3, 3}, {5, -3}, {8, -3}}}},
        {"PasificOcean", "PASIFIC OCEAN", Disc, 0x1565A8, {{{-6, 1}, {-3, 4}, {0, 1}, {3, 4}, {6, 1}}, {{-6, -4}, {-3, -1}, {0, -4}, {3, -1}, {6, -4}}}},
        {"Sacania", "SACANIA", Shield, 0x1E5B3A, {{{-5, 2}, {-3, 5}, {3, 5}, {5, 2}, {0, -6}, {-5, 2}, {5, 2}}}},
        {"Sheep", "SHEEP", Tile, 0x7A6A3A, {{{-5, -5}, {-5, 5}, {5, 5}, {5, -3}, {-1, -3}, {-1, 1}, {2, 1}}}},
        {"Voldo", "VOLDO", Gable, 0x8A1C2B, {{{-6, -5}, {-2, 3}, {1, -2}, {3, 1}, {6, -5}}}},
        {"Walkswagen", "WALKSWAGEN", Tile, 0xC27A12, {{{-6, -5}, {1, 2}}, {{-6, 0}, {-1, 4}}, {{-1, -6}, {3, -1}}, Arc({3.5f, 3.5f}, 1.6f, 0, 360, 6)}},
        {"YanCheng", "YANCHENG", Disc, 0x8C1F1F, {{{-6, 4}, {6, 4}}, {{-4, 4}, {-4, -5}}, {{4, 4}, {4, -5}}, {{-4, 0}, {4, 0}}}},
        {"Zercedes", "ZERCEDES", Shield, 0x4F2D73, {{{-5, -3}, {-5, 4}, {-2, 1}, {0, 5}, {2, 1}, {5, 4}, {5, -3}, {-5, -3}}}},
        {"Dap", "DAP", Hexagon, 0x2A7F62, {{{0, -1}, {-3.5f, 1}, {-3.5f, 6}, {0, 3}, {3.5f, 6}, {3.5f, 1}, {0, -1}, {0, -7}}}},
        {"Yveco", "YVECO", Disc, 0xA8321E, {{{-6, -5}, {-1, 6}}, {{6, -5}, {1, 6}}, {{0, -6}, {0, -2}}}},
        {"Mam", "MAM", Banner, 0x24567A, {{{-8, 3}, {8, 3}}, Arc({-4, -4}, 3.6f, 0, 180, 5), Arc({4, -4}, 3.6f, 0, 180, 5)}},
        {"Renolt", "RENOLT", Banner, 0x6B2D5A, {{{-7, -3}, {7, -3}}, {{0, 0}, {0, 4}}, {{-3, -1}, {-6, 3}}, {{3, -1}, {6, 3}}}},
        {"Tord", "TORD", Shield, 0x33403A, {{{0, 6}, {0, -5}}, {{-3, 3}, {3, 3}}, Arc({0, 0}, 5, 190, 350, 6)}},
        {"WestenStar", "WESTEN STAR", Tile, 0x9C5A1A, {{{0, -6}, {0, 6}}, {{-4, 3}, {-4, -1}, {0, -1}}, {{4, 5}, {4, 1}, {0, 1}}}},
        {"Frightline", "FRIGHTLINE", Hexagon, 0x5A1E1E, {{{-6, 3.5f}, {5, 3.5f}}, {{-3, 0}, {7, 0}}, {{-6, -3.5f}, {3, -3.5f}}}},
    };
    // clang-format on
    return emblems;
}

const Emblem& EmblemOf(std::string_view maker) {
    const auto found = std::ranges::find(Emblems(), maker, &Emblem::maker);
    if (found == Emblems().end()) throw std::runtime_error("no emblem for the maker " + std::string(maker));
    return *found;
}

Line2 OutlineOf(Plate plate) {
    constexpr float Whole = 100;  // pieces need no cutting up on so small a thing
    switch (plate) {
        case Plate::Disc: return Circle({0, 0}, 10, 20);
        case Plate::Tile: return Round({{-9, -9}, {9, -9}, {9, 9}, {-9, 9}}, 4, 3, Whole);
        case Plate::Shield: return Round({{0, -11}, {9, -5}, {9, 9}, {-9, 9}, {-9, -5}}, 2, 2, Whole);
        case Plate::Hexagon: return Circle({0, 0}, 11, 6);
        case Plate::Gable: return Round({{-10, -9}, {10, -9}, {10, 4}, {0, 10}, {-10, 4}}, 2, 2, Whole);
        case Plate::Banner: return {{-11, -7}, {11, -7}, {14, 7}, {-14, 7}};
    }
    return {};
}

}  // namespace

std::vector<std::string> Makers() {
    std::vector<std::string> makers;
    for (const Emblem& emblem : Emblems()) makers.emplace_back(emblem.maker);
    return makers;
}

std::string ShownMakerName(std::string_view maker) { return std::string(EmblemOf(maker).shown); }

void AddBadge(Mesh& mesh, std::string_view maker, const Surface& surface, vec2 center, float size) {
    const Emblem& emblem = EmblemOf(maker);
    const float unit = size / 20;
    Line2 outline = OutlineOf(emblem.plate);
    for (vec2& p : outline) p = center + p * unit;
    mesh.Panel({Hex(emblem.color), Made::Window}, surface, outline, unit, 0);
    mesh.Rim(Chrome, surface, Shrink(outline, -unit * 0.5f), unit * 1.6f, unit * 1.8f);
    for (const Line2& stroke : emblem.strokes)
        for (size_t i = 0; i + 1 < stroke.size(); i++) {
            const vec2 along = glm::normalize(stroke[i + 1] - stroke[i]) * unit * 0.5f;
            const vec2 aside = vec2(-along.y, along.x) * 1.7f;
            const vec2 from = center + stroke[i] * unit - along;
            const vec2 to = center + stroke[i + 1] * unit + along;
            mesh.Panel(White, surface, {from - aside, to - aside, to + aside, from + aside}, unit * 1.6f, 0);
        }
}

Mesh BuildMakerSign(std::string_view maker) {
    const Surface wall = Facing({0, 0, 0}, {0, 0, 1});
    const std::string name = ShownMakerName(maker);
    Mesh sign;
    AddBadge(sign, maker, wall, {0, 0.35f}, 1.3f);
    sign.Text(Sign(HouseCream), name, wall, {0, -0.75f}, FittingHeight(name, 3, 0.42f), 0.05f);
    return sign;
}

}  // namespace content
