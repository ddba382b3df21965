// Boards with names and distances, on posts or on a gantry.
#include "content/kit/Kit.h"
#include "content/world/surfaces/Paving.h"
#include "content/world/surfaces/Surfaces.h"

namespace content::world {
namespace {

const Look White{Hex(0xF2F4F0), Made::LampSign};

// Boards are measured in heights of a capital.
constexpr float LinePitch = 1.9f, Margin = 0.9f, ArrowRoom = 2, NumberRoom = 3.6f;

void AddArrow(Mesh& mesh, const Surface& face, Vec2 middle, float size, Sign::Arrow arrow) {
    const Vec2 tip = size * (arrow == Sign::Arrow::Ahead ? Vec2(0, 1) : Vec2(arrow == Sign::Arrow::Right ? 1 : -1, 0));
    const auto at = [&](float ahead, float aside) {
        return face.Above(middle + tip * ahead + RightOf(tip) * aside, 0.02f);
    };
    AddFace(mesh, White, {at(-0.6f, -0.12f), at(-0.6f, 0.12f), at(0.1f, 0.12f), at(0.1f, -0.12f)}, {0, 0, 1});
    AddFace(mesh, White, {at(0.05f, -0.45f), at(0.05f, 0.45f), at(0.65f, 0)}, {0, 0, 1});
}

// It looks along z; its lower edge is at `bottom`.
Vec2 AddBoard(Mesh& mesh, const Sign& sign, float letter, float bottom, bool words) {
    const float arrows = sign.lines[0].arrow == Sign::Arrow::None ? 0 : ArrowRoom * letter;
    float names = 0;
    for (const Sign::Line& line : sign.lines) names = std::max(names, TextWidth(line.name, letter));
    const Vec2 size(arrows + names + letter * (2 * Margin + (sign.lines[0].kilometres ? NumberRoom : 0)),
                    letter * (LinePitch * float(sign.lines.size()) + Margin));
    const Surface face = Facing({0, bottom + size.y / 2, 0.2f}, {0, 0, 1});
    mesh.Box({Hex(0xC9CDD0), Made::Matt}, {0, bottom + size.y / 2, 0.14f}, {size.x, size.y, 0.06f}, 0);
    const Vec2 inner = size / 2.f - letter * 0.16f;
    AddFace(mesh, {Hex(sign.colour), Made::Matt},
            {face.at(-inner), face.at({inner.x, -inner.y}), face.at(inner), face.at({-inner.x, inner.y})}, {0, 0, 1});
    for (size_t i = 0; i < sign.lines.size() && words; i++) {
        const Sign::Line& line = sign.lines[i];
        const float y = size.y / 2 - letter * (Margin / 2 + LinePitch * (float(i) + 0.5f)),
                    left = letter * Margin - size.x / 2;
        if (arrows > 0) AddArrow(mesh, face, {left + letter * 0.6f, y}, letter, line.arrow);
        mesh.Text(White, line.name, face, {left + arrows + TextWidth(line.name, letter) / 2, y}, letter, 0.02f);
        const std::string number = std::to_string(line.kilometres);
        if (line.kilometres > 0)
            mesh.Text(White, number, face, {-left - TextWidth(number, letter) / 2, y}, letter, 0.02f);
    }
    return size;
}

Mesh BuildSign(const Sign& sign, Fineness fineness) {
    Mesh mesh;
    if (sign.span > 0) {
        AddBoard(mesh, sign, 0.56f, 5.6f, fineness.Shows(0));
        for (float x : {-sign.span / 2, sign.span / 2}) mesh.Box(Zinc, {x, 3.4f, 0}, {0.32f, 8.4f, 0.2f}, 0);
        for (float y : {6.2f, 7.3f}) mesh.Box(Zinc, {0, y, 0}, {sign.span, 0.18f, 0.18f}, 0);
        return mesh;
    }
    const Vec2 size = AddBoard(mesh, sign, 0.32f, 2.5f, fineness.Shows(0));
    for (float x : {-0.3f, 0.3f})
        mesh.Tube(Zinc, {{x * size.x, -1.5f, 0.04f}, {x * size.x, 2.4f + size.y, 0.04f}}, 0.06f, 5);
    return mesh;
}

}  // namespace

void AddSignBoards(const Cell& cell, Square square, Fineness fineness, Mesh& structures) {
    for (const Sign& sign : cell.signs) {
        if (square.Holds(sign.spot.position) && fineness.level <= 2)
            structures.Add(BuildSign(sign, fineness), At(sign.spot.position, sign.spot.yaw));
    }
}

}  // namespace content::world
