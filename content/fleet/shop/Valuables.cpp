/*
 * Builds the models of cash, diamonds, tickets and boosts. A table maps an item's id to a function
 * that fills an empty mesh, mostly by calling the shared pieces above it with sizes, colours and
 * text; BuildValuables looks up the id and runs that function. Pieces made of several parts are
 * often built in a mesh of their own first, so that one transform places them whole. Scatter in
 * the piles and heaps is drawn from Chance by index.
 */
#include <map>

#include "content/fleet/Palette.h"
#include "content/fleet/shop/Wares.h"

namespace content {
using namespace palette;
namespace {

const Look Gold = Metal(0xF0B838);
const Look Ink = Matt(HouseCream);

Surface Front(vec3 at) { return Facing(at, {0, 0, -1}); }

void AddWad(Mesh& mesh, vec3 at, float yaw) {
    Mesh wad;
    // The sheaves are 0.06 thick with centres at 0.03, 0.09, 0.15 and 0.21, so the stack ends at
    // 0.24, where the printed top lies.
    for (uint32_t sheaf = 0; sheaf < 4; sheaf++)
        wad.Box(Matt(sheaf % 2 ? 0x3F9A5A : 0x9AD0A0), {0.02f * Chance(sheaf), 0.03f + float(sheaf) * 0.06f, 0},
                {1.3f, 0.06f, 0.62f}, 0.008f);
    const Surface top = Facing({0, 0.24f, 0}, {0, 1, 0});
    wad.Rim(Matt(0xB8E8BC), top, Rect({0, 0}, {1.2f, 0.52f}, 0.04f, 1), 0.03f, 0.003f);
    for (float x : {-0.38f, 0.38f}) wad.Panel(Matt(0xB8E8BC), top, Circle({x, 0}, 0.1f, 14), 0.003f, 0);
    // The band reaches from -0.01 to 0.25, just proud of the notes. Its height of 0.26 is also the
    // step between layers in AddPile.
    wad.Box(Matt(0xEAD9A0), {0, 0.12f, 0}, {0.28f, 0.26f, 0.64f}, 0.008f);
    mesh.Add(wad, At(at, yaw));
}

// `across` by `deep` wads in each of its layers.
void AddPile(Mesh& mesh, vec3 foot, int across, int deep, int layers) {
    for (int i = 0; i < across * deep * layers; i++) {
        // Counts along x first, then z, then up, in whole-number division, and centres each layer
        // on the foot. In a pile 3 across and 4 deep, wad 17 is in column 2, row 1, layer 1, which
        // gives the cell (1, 1, -0.5).
        const vec3 cell(float(i % across) - float(across - 1) / 2, i / (across * deep),
                        float(i / across % deep) - float(deep - 1) / 2);
        // Neighbours are only 0.06 apart, so a layer of more than two wads gets a quarter of the
        // turn that a smaller one does.
        AddWad(mesh, foot + cell * vec3(1.36f, 0.26f, 0.68f),
               (Chance(uint32_t(i)) - 0.5f) * (across * deep > 2 ? 6.f : 24.f));
    }
}

void AddDiamond(Mesh& mesh, vec3 at, float size, uint32_t seed) {
    // Pairs of height and radius: centre of the flat top, its edge, the widest ring, the tip
    // below. Each two in a row make one band of facets.
    const Line2 profile{{0.42f, 0}, {0.42f, 0.55f}, {0, 1}, {-1.05f, 0}};
    const Line2 around = Circle({0, 0}, 1, 8);
    Mesh stone;
    for (size_t band = 0; band + 1 < profile.size(); band++)
        for (size_t k = 0; k < around.size(); k++) {
            auto corner = [&](size_t ring, size_t step) {
                const vec2 way = around[step % around.size()] * profile[ring].y;
                return vec3(way.x, profile[ring].x, way.y);
            };
            // The cross product of the diagonals, because in the first and last band one edge
            // shrinks to a point and has no direction, while the diagonals still span the facet.
            // All four corners share this normal, which keeps the facet flat.
            const vec3 normal = glm::normalize(
                glm::cross(corner(band + 1, k + 1) - corner(band, k), corner(band + 1, k) - corner(band, k + 1)));
            // The top takes one fixed tone so that its eight parts look like a single face. The
            // number k * 3 + band differs for each facet, and the lowest band is held to the
            // darker part of the range.
            const Look facet{glm::mix(Hex(0x0A4CB8), Hex(0x6CCBFF),
                                      band == 0 ? 0.7f : Chance(uint32_t(k * 3 + band)) * (band == 1 ? 1 : 0.55f)),
                             Made::Window};
            auto point = [&](size_t ring, size_t step) { return stone.Point(corner(ring, step), normal, facet); };
            stone.Quad(point(band, k), point(band, k + 1), point(band + 1, k + 1), point(band + 1, k));
        }
    // Read from the right: scaled, spun about its own axis, leaned sideways, tipped by 22 degrees,
    // then moved into place.
    mesh.Add(stone, At(at) * Turned(22, {1, 0, 0}) * Turned((Chance(seed + 9) - 0.5f) * 50, {0, 0, 1}) *
                        At({}, Chance(seed) * 90) * Scaled(vec3(size)));
}

void AddDiamondHeap(Mesh& mesh, vec3 top, vec2 spread, float size, uint32_t count) {
    for (uint32_t i = 0; i < count; i++) {
        // The square root spreads the stones evenly over the area instead of crowding the middle.
        // Stone 1 of 4 lies at 0.5 of the spread and, at size 0.32, 0.25 * 0.32 * 1.4 = 0.112
        // below the top.
        const float out = std::sqrt(float(i) / float(count));
        const float angle = float(i) * 2.4f;
        AddDiamond(
            mesh,
            top + vec3(std::cos(angle) * spread.x * out, -out * out * size * 1.4f, std::sin(angle) * spread.y * out),
            size, i);
    }
}

void AddSack(Mesh& mesh, uint32_t color) {
    // Marks where the sack's points begin, so that the folds below leave alone what the mesh
    // already held. The cord is added after them and stays round.
    const size_t first = mesh.Mark();
    mesh.Lathe(Matt(color),
               {{1.6f, 0},
                {1.95f, 0.72f},
                {1.9f, 0.76f},
                {1.55f, 0.46f},
                {1.35f, 0.6f},
                {1.05f, 0.92f},
                {0.6f, 1.1f},
                {0.2f, 1.02f},
                {0, 0.7f}},
               36, Upright);
    for (MeshPoint& point : std::span(mesh.vertices).subspan(first)) {
        // The folds fade in with height, so the belly stays smooth and the neck is gathered. A
        // fold of 0.09 widens the sack by 9 percent and brightens it by 27, and a negative one
        // narrows and darkens it.
        const float fold = 0.09f * std::sin(point.uv.y * 9) * Smooth(0.6f, 1.6f, point.position.y);
        point.position *= vec3(1 + fold, 1, 1 + fold);
        point.color *= 1 + fold * 3;
    }
    mesh.Lathe(Matt(0xE6B84A), Arc({1.55f, 0.5f}, 0.07f, 0, 360, 8), 20, Upright);
}

// Open, with its lid standing at the back.
void AddCase(Mesh& mesh, const Look& look, const Look& fittings, vec3 size) {
    Mesh half;
    half.Box(look, {0, size.y / 2, 0}, size, 0.06f);
    half.Box(fittings, {0, size.y - 0.05f, 0}, {size.x + 0.06f, 0.12f, size.z + 0.06f}, 0.03f);
    // The case is not hollow: this lining lies across its top, so contents are placed at about
    // size.y.
    half.Box(Matt(0x3A1A22), {0, size.y, 0}, {size.x - 0.16f, 0.04f, size.z - 0.16f}, 0);
    for (float x : {-0.36f, 0.36f})
        half.Box(fittings, {x * size.x, size.y / 2, 0}, {0.18f, size.y + 0.005f, size.z + 0.05f}, 0.02f);
    mesh.Add(half);
    // The lid is the same half, upside down and at 0.4 of the height. From the right: flipped,
    // moved so that its lower back edge lies on the x axis, swung by 105 degrees about it, then
    // set on the back edge of the case.
    mesh.Add(half, At({0, size.y, size.z / 2}) * Turned(105, {1, 0, 0}) * At({0, size.y * 0.4f, -size.z / 2}) *
                       Scaled({1, -0.4f, 1}));
    mesh.Box(fittings, {0, size.y * 0.7f, -size.z / 2}, {0.34f, size.y * 0.4f, 0.12f}, 0.04f);
}

void AddMedal(Mesh& mesh, uint32_t color, std::string_view text, int arrows) {
    AddRelief(mesh, Gold, Round(StarOutline(12, 1.02f, 1.2f), 0.08f, 2), 0, 0.2f, 0.04f);
    AddRelief(mesh, Plastic(color), Circle({0, 0}, 0.9f, 36), -0.2f, 0.06f, 0.03f);
    // Arrows take the upper part of the disc, so the text moves down and gets less height.
    mesh.Text(Ink, text, Front({0, arrows > 0 ? -0.2f : 0, -0.26f}), {0, 0},
              FittingHeight(text, 1.3f, arrows > 0 ? 0.56f : 0.8f));
    // Each arrow is 0.14 thick and 0.22 above the last, leaving a gap of 0.08. Two end at 0.42 +
    // 0.34 = 0.76, inside the disc's radius of 0.9.
    for (int i = 0; i < arrows; i++) {
        const float y = 0.2f + float(i) * 0.22f;
        AddRelief(mesh, Plastic(0xFFD850),
                  {{-0.36f, y}, {0, y + 0.2f}, {0.36f, y}, {0.36f, y + 0.14f}, {0, y + 0.34f}, {-0.36f, y + 0.14f}},
                  -0.26f, 0.04f, 0.01f);
    }
}

void AddTicket(Mesh& mesh, uint32_t color, std::string_view title, std::string_view below, const mat4& place) {
    // The arc goes from 270 down to 90 degrees, through 180, so the notch cuts into the ticket.
    const Line2 right = Joined(Joined({{1.5f, -0.8f}}, Arc({1.5f, 0}, 0.22f, 270, 90, 8)), {{1.5f, 0.8f}});
    Line2 outline = right;
    // Negating both coordinates is a half turn, which makes the left side and keeps the outline
    // running the same way round.
    for (vec2 p : right) outline.push_back(-p);
    Mesh ticket;
    AddRelief(ticket, Plastic(color), outline, 0, 0.06f, 0.02f);
    const Surface face = Front({0, 0, -0.06f});
    ticket.Rim(Ink, face, Rect({0, 0}, {2.4f, 1.36f}, 0.1f), 0.04f, 0.008f);
    ticket.Text(Ink, title, face, {0, 0.14f}, FittingHeight(title, 2.05f, 0.5f));
    ticket.Text(Matt(0xFFD850), below, face, {0, -0.36f}, 0.19f);
    mesh.Add(ticket, place);
}

const mat4 Jaunty = Turned(10, {0, 0, 1});

void Toolbox(Mesh& mesh) {
    mesh.Box(Plastic(0xC8201A), {0, 0.5f, 0}, {2.4f, 1, 1.1f}, 0.07f);
    mesh.Box(Plastic(0xC8201A), {0, 1.2f, 0}, {2.46f, 0.38f, 1.16f}, 0.12f);
    mesh.Tube(Black, Bend({{-0.5f, 1.35f, 0}, {-0.45f, 1.75f, 0}, {0.45f, 1.75f, 0}, {0.5f, 1.35f, 0}}, 0.15f), 0.075f);
    for (float x : {-0.8f, 0.8f}) mesh.Box(Alu, {x, 1, -0.58f}, {0.22f, 0.34f, 0.08f}, 0.03f);
    // A spanner: the arcs leave out 160 to 200 degrees for the handle and 335 to 25 for the open
    // jaw.
    const Line2 jaw = Joined(Arc({0.55f, 0.45f}, 0.27f, 25, 160, 6), {{-0.8f, 0.54f}, {-0.8f, 0.36f}});
    AddRelief(mesh, White,
              Joined(Joined(jaw, Arc({0.55f, 0.45f}, 0.27f, 200, 335, 6)), {{0.52f, 0.35f}, {0.52f, 0.55f}}), -0.55f,
              0.04f, 0.01f);
}

void Reset(Mesh& mesh) {
    AddMedal(mesh, 0x0E7C86, "", 0);
    AddRelief(mesh, White,
              Joined(Joined(Arc({0, 0}, 0.64f, 100, 390, 20), {{0.7f, 0.42f}, {0.24f, 0.54f}, {0.24f, 0.1f}}),
                     Arc({0, 0}, 0.44f, 390, 100, 20)),
              -0.26f, 0.06f, 0.015f);
}

void NoAds(Mesh& mesh) {
    AddRelief(mesh, White, Circle({0, 0}, 1, 36), 0, 0.15f, 0.03f);
    mesh.Text(Dark, "ADS", Front({0, 0, -0.15f}), {0, 0}, 0.5f);
    mesh.Lathe(Plastic(0xD8261C), Arc({-0.15f, 1.05f}, 0.13f, 0, 360, 10), 40, Forward);
    // The ends lie 0.74 * 1.414, about 1.05, from the centre, on the middle of the ring's tube.
    mesh.Tube(Plastic(0xD8261C), {{-0.74f, 0.74f, -0.2f}, {0.74f, -0.74f, -0.2f}}, 0.08f, 10);
}

// Made on the first call and kept. A pile on top of another starts at the layers below times 0.26:
// 2 * 0.26 = 0.52 for cash_60k, 6 * 0.26 = 1.56 for cash_1m.
const std::map<std::string_view, void (*)(Mesh&)>& Recipes() {
    // clang-format off
    static const std::map<std::string_view, void (*)(Mesh&)> recipes{
        {"cash_10k", [](Mesh& m) { AddPile(m, {}, 1, 1, 1); }},
        {"cash_25k", [](Mesh& m) { AddPile(m, {}, 1, 1, 3); }},
        {"cash_60k", [](Mesh& m) { AddPile(m, {}, 2, 2, 2); AddPile(m, {0, 0.52f, 0}, 1, 2, 2); }},
        {"cash_100k", [](Mesh& m) { AddSack(m, 0xB8986A); AddPile(m, {0.7f, 0, -1.3f}, 1, 1, 2); AddPile(m, {0, 1.8f, 0}, 1, 1, 1); }},
        {"cash_250k", [](Mesh& m) { AddCase(m, Steel, Alu, {3.1f, 0.7f, 2.3f}); AddPile(m, {0, 0.65f, 0}, 2, 3, 1); }},
        {"cash_1m", [](Mesh& m) { m.Box(Wood, {0, -0.15f, 0}, {4.4f, 0.3f, 3}, 0.03f); AddPile(m, {}, 3, 4, 6); AddPile(m, {0, 1.56f, 0}, 2, 2, 2); }},
        {"diamond_100", [](Mesh& m) { AddDiamond(m, {0, 0.3f, 0.2f}, 0.8f, 3); for (float x : {-0.8f, 0.8f}) AddDiamond(m, {x, -0.2f, -0.4f}, 0.45f, x < 0); }},
        {"diamond_300", [](Mesh& m) { AddSack(m, 0x5A2D7A); AddDiamondHeap(m, {0, 2.25f, 0}, {0.5f, 0.5f}, 0.34f, 6); AddDiamond(m, {0.8f, 0.4f, -1.1f}, 0.45f, 3); }},
        {"diamond_1k", [](Mesh& m) { AddCase(m, Plastic(0x17306B), Alu, {2.2f, 0.8f, 1.6f}); AddDiamondHeap(m, {0, 1.4f, 0}, {0.85f, 0.55f}, 0.34f, 14); }},
        {"diamond_3k", [](Mesh& m) { AddCase(m, Matt(0x6B4426), Gold, {3, 1.4f, 1.9f}); AddDiamondHeap(m, {0, 2.05f, 0}, {1.3f, 0.75f}, 0.36f, 30); AddDiamondHeap(m, {1, 0.55f, -1.4f}, {0.6f, 0.3f}, 0.32f, 4); }},
        {"region_ticket_europe_000", [](Mesh& m) { AddTicket(m, 0x1D4F9C, "EUROPE", "REGION TICKET", Jaunty); }},
        {"region_ticket_middle_east_001", [](Mesh& m) { AddTicket(m, 0xB8661C, "MIDDLE EAST", "REGION TICKET", Jaunty); }},
        {"region_ticket_north_america_002", [](Mesh& m) { AddTicket(m, 0x9C1F2B, "NORTH AMERICA", "REGION TICKET", Jaunty); }},
        {"pro_pack_000", [](Mesh& m) { AddTicket(m, 0x9C1F2B, "", "", At({0, 0.7f, 0.3f}) * Jaunty * Jaunty); AddTicket(m, 0xB8661C, "", "", At({0, 0.35f, 0.15f}) * Jaunty); AddTicket(m, HousePetrol, "PRO", "ALL REGIONS", At({})); }},
        {"boost_xp_30_000", [](Mesh& m) { AddMedal(m, 0x5A3FB0, "XP", 1); }},
        {"boost_xp_60_001", [](Mesh& m) { AddMedal(m, 0x7A2DA0, "XP", 2); }},
        {"boost_currency_30_000", [](Mesh& m) { AddMedal(m, 0x2F8A4B, "CASH", 1); }},
        {"boost_currency_60_001", [](Mesh& m) { AddMedal(m, 0x1E6B3A, "CASH", 2); }},
        {"boost_repair_kit_000", Toolbox},
        {"boost_driver_discount_000", [](Mesh& m) { AddTicket(m, 0x0E7C86, "%", "TRAINING", Jaunty); }},
        {"experience_point_500_000", [](Mesh& m) { AddMedal(m, 0x1D4F9C, "500 XP", 0); }},
        {"boost_reset_talent_000", Reset},
        {"boost_no_ads_000", NoAds},
    };
    // clang-format on
    return recipes;
}

}  // namespace

std::optional<Mesh> BuildValuables(std::string_view id) {
    const auto recipe = Recipes().find(id);
    if (recipe == Recipes().end()) return {};
    Mesh mesh;
    recipe->second(mesh);
    return mesh;
}

}  // namespace content
