// Boards with names and distances, on posts or on a gantry.
#include "content/kit/Kit.h"
#include "content/world/surfaces/Paving.h"
#include "content/world/surfaces/Surfaces.h"

namespace content::world {
namespace {

// Black on a light board.
Look LettersOn(uint32_t board) {
    return Hex(board).r > 0.5f ? Look{Hex(0x101214), Made::Matt} : Look{Hex(0xF2F4F0), Made::LampSign};
}

// Boards are measured in heights of a capital.
constexpr float LinePitch = 1.9f, Margin = 0.9f, ArrowRoom = 2, NumberRoom = 3.6f;

void AddArrow(Mesh& mesh, const Look& look, const Surface& face, Vec2 middle, float size, Sign::Arrow arrow) {
    const Vec2 tip = size * (arrow == Sign::Arrow::Ahead ? Vec2(0, 1) : Vec2(arrow == Sign::Arrow::Right ? 1 : -1, 0));
    const auto at = [&](float ahead, float aside) {
        return face.Above(middle + tip * ahead + RightOf(tip) * aside, 0.02f);
    };
    AddFace(mesh, look, {at(-0.6f, -0.12f), at(-0.6f, 0.12f), at(0.1f, 0.12f), at(0.1f, -0.12f)}, {0, 0, 1});
    AddFace(mesh, look, {at(0.05f, -0.45f), at(0.05f, 0.45f), at(0.65f, 0)}, {0, 0, 1});
}

// The leg of a gantry or the post of a board, to bump into.
void AddSolidPost(Mesh& mesh, Vec3 foot, Vec2 size) {
    constexpr float Height = 4;
    for (Vec3 half : {Vec3(size.x / 2, 0, 0), Vec3(0, 0, size.y / 2)})
        AddBarrier(mesh, foot - half, foot + half, Height);
}

float RoomForArrows(const Sign& sign) { return sign.lines[0].arrow == Sign::Arrow::None ? 0 : ArrowRoom; }

Vec2 SizeInLetters(const Sign& sign) {
    float names = 0;
    for (const Sign::Line& line : sign.lines) names = std::max(names, TextWidth(line.name, 1));
    return {RoomForArrows(sign) + names + 2 * Margin + (sign.lines[0].kilometres ? NumberRoom : 0),
            LinePitch * float(sign.lines.size()) + Margin};
}

// It looks along z; its lower edge is at `bottom`.
Vec2 AddBoard(Mesh& mesh, const Sign& sign, float letter, float bottom, bool words) {
    const float arrows = RoomForArrows(sign) * letter;
    const Vec2 size = SizeInLetters(sign) * letter;
    const Surface face = Facing({0, bottom + size.y / 2, 0.2f}, {0, 0, 1});
    mesh.Box({Hex(0xC9CDD0), Made::Matt}, {0, bottom + size.y / 2, 0.14f}, {size.x, size.y, 0.06f}, 0);
    const Look ink = LettersOn(sign.colour);
    const Vec2 inner = size / 2.f - letter * 0.16f;
    AddFace(mesh, {Hex(sign.colour) * 0.8f, Made::LampSign},
            {face.at(-inner), face.at({inner.x, -inner.y}), face.at(inner), face.at({-inner.x, inner.y})}, {0, 0, 1});
    for (size_t i = 0; i < sign.lines.size() && words; i++) {
        const Sign::Line& line = sign.lines[i];
        const float y = size.y / 2 - letter * (Margin / 2 + LinePitch * (float(i) + 0.5f)),
                    left = letter * Margin - size.x / 2;
        if (arrows > 0) AddArrow(mesh, ink, face, {left + letter * 0.6f, y}, letter, line.arrow);
        mesh.Text(ink, line.name, face, {left + arrows + TextWidth(line.name, letter) / 2, y}, letter, 0.02f);
        const std::string number = std::to_string(line.kilometres);
        if (line.kilometres > 0)
            mesh.Text(ink, number, face, {-left - TextWidth(number, letter) / 2, y}, letter, 0.02f);
    }
    return size;
}

// A lattice girder on two legs. Each direction has a board of its own, over the lanes that lead there.
Mesh BuildGantry(const Sign& sign, Fineness fineness) {
    constexpr float Low = 6.3f, High = 7.4f, Gap = 0.35f;
    constexpr Vec3 Leg{0.3f, 8.6f, 0.42f};
    Mesh mesh, boards;
    for (float x : {-sign.span / 2, sign.span / 2}) {
        if (fineness.collision)
            AddSolidPost(mesh, {x, 0, -0.1f}, OnMap(Leg));
        else
            mesh.Box(Zinc, {x, Leg.y / 2 - 1, -0.1f}, Leg, 0);
    }
    if (fineness.collision) return mesh;

    float width = 0;
    for (Sign::Arrow arrow : {Sign::Arrow::Right, Sign::Arrow::Ahead, Sign::Arrow::None, Sign::Arrow::Left}) {
        Sign part = sign;
        std::erase_if(part.lines, [&](const Sign::Line& line) { return line.arrow != arrow; });
        if (part.lines.empty()) continue;
        Mesh board;
        const Vec2 size = AddBoard(board, part, 0.52f * sign.size, 0, fineness.Shows(0));
        boards.Add(board, At({width + size.x / 2, std::max(0.f, (High - Low - size.y) / 2 + 0.5f), 0}));
        width += size.x + Gap;
    }
    const float fit = std::min(1.f, sign.span / width);
    mesh.Add(boards, At({-fit * (width - Gap) / 2, Low - 0.5f, 0.05f}) * Scaled({fit, fit, 1}));

    for (float y : {Low, High}) mesh.Box(Zinc, {0, y, -0.1f}, {sign.span, 0.16f, 0.3f}, 0);
    const std::vector<float> joints = Steps(-sign.span / 2, sign.span / 2, int(sign.span / 1.1f));
    for (size_t i = 0; i + 1 < joints.size() && fineness.Shows(0); i++)
        mesh.Tube(Zinc, {{joints[i], i % 2 ? High : Low, -0.1f}, {joints[i + 1], i % 2 ? Low : High, -0.1f}}, 0.05f, 3);
    return mesh;
}

Mesh BuildSign(const Sign& sign, Fineness fineness) {
    if (sign.span > 0) return BuildGantry(sign, fineness);
    constexpr float Letter = 0.32f, Bottom = 2.5f, PostRadius = 0.06f, Buried = 2.5f;
    const float letter = sign.room > 0 ? std::min(Letter, sign.room / SizeInLetters(sign).x) : Letter * sign.size;
    Mesh mesh, solids;
    const Vec2 size = AddBoard(mesh, sign, letter, Bottom, fineness.Shows(0));
    for (float share : {-0.3f, 0.3f}) {
        const Vec3 foot(share * size.x, 0, 0.04f);
        mesh.Tube(Zinc, {foot - Up * Buried, foot + Up * (Bottom + size.y - 0.1f)}, PostRadius, 5);
        AddSolidPost(solids, foot, Vec2(2 * PostRadius));
    }
    return fineness.collision ? solids : mesh;
}

}  // namespace

void AddSignBoards(const Cell& cell, TileSquare square, Fineness fineness, Mesh& structures) {
    for (const Sign& sign : cell.signs) {
        if (square.Holds(sign.spot.position) && fineness.level <= 2)
            structures.Add(BuildSign(sign, fineness), At(sign.spot.position, sign.spot.yaw));
    }
}

}  // namespace content::world
