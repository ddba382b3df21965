// The company logos: a figure on a coloured plate, drawn on a grid from -10 to 10.
#include "content/fleet/Palette.h"
#include "content/fleet/shop/Wares.h"

namespace content {
using namespace palette;
namespace {

struct Logo {
    uint32_t plate, figure;
    int corners;  // of the plate
    std::vector<Line2> shapes;
};

// The outline of a line that is this wide.
Line2 Stroke(const Line2& line, float width) {
    // The direction at a point runs from its neighbour before to the one after, and at the ends
    // from or to the end itself, so these must differ for normalize to work. For a stroke 1.4 wide
    // from {0, 4} to {0, -5.2}, along is (0, -1), left lies at x = 0.7 and right at x = -0.7.
    Line2 left, right;
    for (size_t i = 0; i < line.size(); i++) {
        const vec2 along = glm::normalize(line[std::min(i + 1, line.size() - 1)] - line[i > 0 ? i - 1 : 0]);
        left.push_back(line[i] + vec2(-along.y, along.x) * width / 2.f);
        // Inserted at the front, so that the right side runs backwards and both sides joined go
        // once around.
        right.insert(right.begin(), line[i] - vec2(-along.y, along.x) * width / 2.f);
    }
    return Joined(left, right);
}

Line2 Ring(vec2 center, float radius, float width) {
    // Out along the outer edge and back along the inner one. The arcs span 359.8 degrees, so their
    // ends do not coincide.
    return Joined(Arc(center, radius + width / 2, -89.9f, 269.9f, 32),
                  Arc(center, radius - width / 2, 269.9f, -89.9f, 32));
}

Line2 Wave(float y) {
    Line2 line;
    for (float x : Steps(-6, 6, 24)) line.push_back({x, y + std::sin(x * 0.9f) * 1.1f});
    return Stroke(line, 1.6f);
}

std::vector<Line2> CartWheel() {
    std::vector<Line2> shapes{Ring({0, 0}, 6, 1.7f), Circle({0, 0}, 1.9f)};
    for (vec2 way : Circle({0, 0}, 1, 8)) shapes.push_back(Stroke({way * 2.2f, way * 4.9f}, 0.9f));
    return shapes;
}

// A logo's number is its place in this list, so inserting an entry renumbers those after it.
std::vector<Logo> Logos() {
    constexpr int FullRound = 48;
    // clang-format off
    return {
        {HouseOrange, HouseCream, FullRound, {{{-6, -2}, {0, -2}, {0, -5.5f}, {7, 0}, {0, 5.5f}, {0, 2}, {-6, 2}}}},
        {0x1D4F9C, HouseCream, 6, {{{-7, -4}, {7, -4}, {3.2f, 2.6f}, {1.6f, 0.4f}, {-1.6f, 6}}}},
        {HousePetrol, HouseCream, FullRound, {Ring({0, 5.4f}, 1.3f, 0.9f), Stroke({{0, 4}, {0, -5.2f}}, 1.4f), Stroke({{-3.2f, 2.2f}, {3.2f, 2.2f}}, 1.2f), Stroke(Arc({0, -0.6f}, 5.2f, 190, 350, 12), 1.5f)}},
        {0x0E7C86, HouseCream, FullRound, {StarOutline(4, 2.2f, 8), Ring({0, 0}, 5.2f, 0.6f)}},
        {0x24262B, 0xF2C230, 6, {{{2.6f, 7}, {-4.4f, -1}, {-0.6f, -1}, {-2.6f, -7}, {4.4f, 1.4f}, {0.6f, 1.4f}}}},
        {0x8C1F2B, HouseCream, 8, {{{-0.4f, -6.8f}, {-0.4f, 6.4f}, {-5, 4.8f}, {-5, -1}, {-3.4f, -4.2f}}, {{0.4f, -6.8f}, {3.4f, -4.2f}, {5, -1}, {5, 4.8f}, {0.4f, 6.4f}}}},
        {0x1F7FC0, HouseCream, FullRound, {Wave(3.4f), Wave(0), Wave(-3.4f)}},
        {0x4F2D73, 0xF2C230, 8, {StarOutline(5, 3.2f, 7.6f)}},
        {0x6B4426, HouseCream, FullRound, CartWheel()},
        {0x2F7A4B, HouseCream, 6, {{{-6, 1.4f}, {4, 1.4f}, {7, 4}, {-3.6f, 4}}, {{-6, -1.6f}, {1.6f, -1.6f}, {3.6f, 0.6f}, {-6, 0.6f}}, {{-4, -4.6f}, {-1, -4.6f}, {1, -2.4f}, {-6, -2.4f}}}},
        {0x17306B, 0xE6B84A, 8, {{{-5, -2.6f}, {5, -2.6f}, {6.4f, 4}, {2.8f, 1}, {0, 5.8f}, {-2.8f, 1}, {-6.4f, 4}}, Stroke({{-5, -4.1f}, {5, -4.1f}}, 1.5f)}},
        {0xB3201A, 0xFFC850, FullRound, {Round({{0, -7}, {5, -4.6f}, {5.2f, 0}, {3.4f, 3.4f}, {2.4f, 1}, {1.6f, 5}, {-1.2f, 7.8f}, {-1.4f, 3.6f}, {-5.2f, -0.4f}, {-4.6f, -5}}, 1.6f, 3, 99)}},
    };
    // clang-format on
}

}  // namespace

void AddRelief(Mesh& mesh, const Look& look, const Line2& outline, float z, float thickness, float bevel) {
    Mesh relief;
    relief.Prism(look, outline, 0, thickness, bevel);
    mesh.Add(relief, At({0, 0, z}, 90));
}

Line2 StarOutline(int points, float inner, float outer) {
    // The arc's last point repeats its first and is dropped. Even points become tips and odd ones
    // notches: 5 points give 10 corners, 36 degrees apart.
    Line2 star = Arc({0, 0}, 1, 90, 450, points * 2);
    star.pop_back();
    for (size_t i = 0; i < star.size(); i++) star[i] *= i % 2 ? inner : outer;
    return star;
}

Mesh BuildCompanyLogo(int number) {
    // A number beyond the list throws, and so does a negative one, which turns huge as size_t.
    const Logo logo = Logos().at(size_t(number));
    // Six corners from 30 degrees put one at 90, the top; eight from 22.5 put a flat edge there,
    // between 67.5 and 112.5.
    const float first = logo.corners == 6 ? 30 : 22.5f;
    Line2 plate = Arc({0, 0}, 11, first, first + 360, logo.corners);
    plate.pop_back();
    if (logo.corners < 10) plate = Round(plate, 1.4f, 3, 99);
    Mesh mesh;
    AddRelief(mesh, Plastic(logo.figure), plate, 0, 1, 0.2f);
    // Shrinking by 0.6 leaves the body behind it showing as a rim in the figure's colour. The
    // plate reaches from -1 to -1.2, and the shapes start at -1.1, sunk into it.
    AddRelief(mesh, Plastic(logo.plate), Shrink(plate, 0.6f), -1, 0.2f, 0.05f);
    for (const Line2& shape : logo.shapes) AddRelief(mesh, Plastic(logo.figure), shape, -1.1f, 0.45f, 0.1f);
    return mesh;
}

}  // namespace content
