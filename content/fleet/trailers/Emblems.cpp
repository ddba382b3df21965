/*
 * Draws a pictogram as flat panels on a surface: a round disc first, then the outlines of a figure
 * over it. The outlines are written down once in a frame of radius 10, and AddEmblem scales and
 * moves its own copy of them to the wanted spot. Oval and Block keep the tables in FigureOf short,
 * and nothing is kept between calls.
 */
#include "content/fleet/trailers/Emblems.h"

namespace content {
namespace {

// Stretches a unit circle by `radii` along two axes at right angles, the first of them turned by
// `degrees`. With radii {2.4, 1.2} and 90 degrees the longer half points upwards.
Line2 Oval(vec2 center, vec2 radii, float degrees = 0) {
    const vec2 along(std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees)));
    Line2 oval = Circle({0, 0}, 1, 10);
    for (vec2& p : oval) p = center + along * p.x * radii.x + vec2(-along.y, along.x) * p.y * radii.y;
    return oval;
}

Line2 Block(float left, float bottom, float right, float top) {
    return {{left, bottom}, {right, bottom}, {right, top}, {left, top}};
}

// Outlines that are seen whole from their middles, within a circle of radius 10.
std::vector<Line2> FigureOf(Emblem emblem) {
    using enum Emblem;
    // clang-format off
    switch (emblem) {
        case None: break;
        case Ham: return {Oval({-1.8f, -1.8f}, {5.2f, 4}, 45), {{-1, 2}, {2, -1}, {5, 4}, {4, 5}}, Circle({3.9f, 5.6f}, 1.3f, 7), Circle({5.6f, 3.9f}, 1.3f, 7)};
        case Shirt: return {Block(-3.6f, -6.4f, 3.6f, 4.2f), {{-1.6f, 6}, {-4.2f, 5.4f}, {-7.6f, 2}, {-5.4f, -0.2f}, {0, 4}}, {{1.6f, 6}, {4.2f, 5.4f}, {7.6f, 2}, {5.4f, -0.2f}, {0, 4}}};
        case Bolt: return {{{2.6f, 8}, {-4.6f, -1.2f}, {0.6f, -1.2f}}, {{-2.6f, -8}, {4.6f, 1.4f}, {-0.6f, 1.4f}}};
        case Bottle: return {{{-2.6f, -7.6f}, {2.6f, -7.6f}, {2.6f, 1}, {1, 4}, {-1, 4}, {-2.6f, 1}}, Block(-1, 4, 1, 6.4f), Block(-1.3f, 6.8f, 1.3f, 8)};
        case Chair: return {Round(Block(-4, -0.6f, 4, 6), 2, 2, 99), Block(-4, -4, 4, -1.2f), Block(-6.8f, -4, -4.6f, 1.6f), Block(4.6f, -4, 6.8f, 1.6f), Block(-5, -6, -3.8f, -4), Block(3.8f, -6, 5, -4)};
        case Granules: return {Circle({-2.9f, 3.2f}, 3.3f, 6), Circle({-2.9f, -3.2f}, 3.3f, 6), Circle({2.9f, 0}, 3.3f, 6)};
        case Cow: return {Block(-6, -1.6f, 3.6f, 3.6f), {{3, 3.6f}, {3.6f, 0}, {7.4f, 0.6f}, {7.6f, 2}, {5.4f, 4.6f}}, {{4.6f, 4}, {5.6f, 4}, {4.4f, 6.2f}}, Block(-6, -5.8f, -4.6f, -1.6f), Block(2, -5.8f, 3.4f, -1.6f), Oval({-2.8f, -1.8f}, {1.4f, 1.2f}), {{-6, 3.6f}, {-7.4f, -1.6f}, {-6, 2}}};
        // The arc runs through the bottom from 152 to 388 degrees, which is 28 past a full turn.
        // So its ends mirror each other, and straight edges close it at the tip.
        case Drop: return {Joined({{0, 7.8f}}, Arc({0, -2.2f}, 4.8f, 152, 388, 9))};
        case Flame: return {Joined({{1, 8}}, Arc({0, -2.6f}, 4.4f, 150, 385, 8)), {{-4.4f, -2}, {-1, 0}, {-4.4f, 4.4f}}};
        case Wheat: return {Block(-0.4f, -8, 0.4f, 2), Oval({0, 5.6f}, {2.4f, 1.2f}, 90), Oval({-2, 2.4f}, {2.4f, 1.1f}, 130), Oval({2, 2.4f}, {2.4f, 1.1f}, 50), Oval({-2, -1.2f}, {2.4f, 1.1f}, 130), Oval({2, -1.2f}, {2.4f, 1.1f}, 50)};
        case Wall: return {Block(-6.4f, -5, -0.3f, -1.9f), Block(0.3f, -5, 6.4f, -1.9f), Block(-6.4f, -1.3f, -3.6f, 1.8f), Block(-3, -1.3f, 3, 1.8f), Block(3.6f, -1.3f, 6.4f, 1.8f), Block(-6.4f, 2.4f, -0.3f, 5.5f)};
        case Frost: return {Oval({0, 0}, {8, 1.1f}, 30), Oval({0, 0}, {8, 1.1f}, 90), Oval({0, 0}, {8, 1.1f}, 150)};
        case Olive: return {Oval({-1.4f, -2.6f}, {4.6f, 3.4f}, 70), Oval({3.6f, 3.4f}, {3.8f, 1.2f}, 15), Oval({-2.4f, 5}, {3.2f, 1.1f}, 140)};
    }
    // clang-format on
    return {};
}

}  // namespace

void AddEmblem(Mesh& mesh, Emblem emblem, const Look& ground, const Look& ink, const Surface& surface, vec2 center,
               float radius) {
    // Leaves before the disc is drawn, or None would show as a blank disc.
    if (emblem == Emblem::None) return;
    mesh.Panel(ground, surface, Circle(center, radius, 20), 0.012f, 0);
    for (Line2 outline : FigureOf(emblem)) {
        // A point 8 from the middle of the figure lands 0.4 from `center` when `radius` is 0.5.
        for (vec2& p : outline) p = center + p * radius / 10.f;
        // Higher than the disc, so that the two panels do not share a plane and flicker.
        mesh.Panel(ink, surface, outline, 0.024f, 0);
    }
}

}  // namespace content
