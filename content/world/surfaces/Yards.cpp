// The paving of lots, their painted bays and their fences.
#include "content/world/plan/lots/LotLayouts.h"
#include "content/world/surfaces/Paving.h"
#include "content/world/surfaces/Surfaces.h"

namespace content::world {
namespace {

constexpr Vec2 Corners[] = {{-1, 1}, {1, 1}, {1, -1}, {-1, -1}, {-1, 1}};  // clockwise, the front edge first
constexpr float HalfGate = 11;

// From near by it is worn in patches.
void AddWornSurface(const Plot& plot, const Look& look, Fineness fineness, Mesh& mesh) {
    const glm::ivec2 squares = fineness.Shows(1) ? glm::ivec2(plot.half / 6.f) : glm::ivec2(1);
    Dice dice("wear", int(plot.middle.x));
    for (int row = 0; row <= squares.y; row++) {
        for (int column = 0; column <= squares.x; column++) {
            const Vec2 own = plot.half * (Vec2(column, row) / Vec2(squares) * 2.f - 1.f);
            const uint32_t here =
                mesh.Point(plot.ToCell(own), Up, {look.color * dice.Between(0.78f, 1.15f), look.made}, own);
            if (row > 0 && column > 0) mesh.Quad(here - squares.x - 2, here - squares.x - 1, here, here - 1);
        }
    }
}

void AddPaving(const Lot& lot, Fineness fineness, Mesh& mesh) {
    const Plot& plot = lot.plot;
    AddWornSurface(plot, {Hex(LayoutOf(lot.kind).paving), lot.kind == LotKind::Square ? Made::Paving : Made::Wall},
                   fineness, mesh);
    for (int i = 0; i < 4; i++) {  // a slope down to the ground, or the wall of a quay
        const Vec2 from = plot.half * Corners[i], to = plot.half * Corners[i + 1];
        const bool wall = lot.kind == LotKind::Quay && i != 2;
        const float out = wall ? 0.3f : 3, down = wall ? -plot.height - 5 : -0.8f;
        const Vec3 footFrom = plot.ToCell(from + Corners[i] * out, down),
                   footTo = plot.ToCell(to + Corners[i + 1] * out, down);
        AddFace(mesh, {Hex(0x7E796C), Made::Wall}, {plot.ToCell(from), plot.ToCell(to), footTo, footFrom},
                footFrom - plot.ToCell({0, 0}, -500));
    }
}

Plot FrameOf(const Spot& spot, float up) { return {OnMap(spot.position), {}, Heading(spot.yaw), spot.position.y + up}; }

void AddAprons(const Lot& lot, Mesh& mesh) {
    for (const LotLayout::Bays& apron : LayoutOf(lot.kind).aprons) {
        const Plot frame = FrameOf(apron.row.On(lot.plot, 0), -0.01f);
        AddPaint(mesh, frame.ToCell({0, 0}), frame.ToCell({0, -apron.size.y}), apron.size.x,
                 {Hex(0x7C7A74), Made::Wall});
    }
}

void AddBays(const Lot& lot, Fineness fineness, Surfaces& surfaces) {
    int number = 0;
    for (const LotLayout::Bays& bays : LayoutOf(lot.kind).bays) {
        const bool forTrucks = bays.size.x > 4;
        const Look paint = forTrucks ? RoadLook(Hex(0xC9A63A)) : RoadPaint;
        for (int i = 0; i < bays.row.count; i++) {
            const Plot bay = FrameOf(bays.row.On(lot.plot, i), 0.01f);
            const float half = bays.size.x / 2, back = -bays.size.y;
            AddPaint(surfaces.ground, bay.ToCell({-half, 0}), bay.ToCell({-half, back}), 0.22f, paint);
            AddPaint(surfaces.ground, bay.ToCell({half, 0}), bay.ToCell({half, back}), 0.22f, paint);
            AddPaint(surfaces.ground, bay.ToCell({-half, back}), bay.ToCell({half, back}), 0.22f, paint);
            const Surface floor =
                Flat(bay.ToCell({0, 1.6f}), -AtHeight(RightOf(bay.ahead), 0), -AtHeight(bay.ahead, 0));
            if (forTrucks && fineness.level == 0)
                surfaces.structures.Text({Hex(0xC9C6BC)}, std::to_string(++number), floor, {0, 0}, 1.8f, 0.03f);
        }
    }
}

void AddArrows(const Lot& lot, Mesh& mesh) {
    for (const Row& row : LayoutOf(lot.kind).arrows) {
        for (int i = 0; i < row.count; i++) {
            const Plot arrow = FrameOf(row.On(lot.plot, i), 0.035f);
            AddPaint(mesh, arrow.ToCell({0, -2.5f}, -0.025f), arrow.ToCell({0, 0.8f}, -0.025f), 0.45f);
            AddFace(mesh, RoadPaint, {arrow.ToCell({-0.9f, 0.8f}), arrow.ToCell({0.9f, 0.8f}), arrow.ToCell({0, 3})});
        }
    }
}

void AddFence(Vec3 from, Vec3 to, Fineness fineness, Mesh& mesh) {
    if (fineness.collision) return AddBarrier(mesh, from, to, 2.2f);
    const Look steel{Hex(0x46584F), Made::Plastic};
    mesh.Tube(Concrete, {from + Up * 0.1f, to + Up * 0.1f}, 0.2f, 4);
    for (float up : {0.7f, 1.3f, 1.9f}) mesh.Tube(steel, {from + Up * up, to + Up * up}, 0.035f, 3);
    const int spans = std::max(1, int(distance(from, to) / (fineness.level == 0 ? 3.f : 6.f)));
    for (int i = 0; i <= spans; i++) {
        const Vec3 foot = mix(from, to, float(i) / float(spans));
        mesh.Tube(steel, {foot, foot + Up * 2.1f}, 0.06f, 3);
    }
}

void AddFences(const Lot& lot, Fineness fineness, Mesh& mesh) {
    const Plot& plot = lot.plot;
    const Vec2 half = plot.half - 0.4f;
    float left = -half.x;
    for (float gate : lot.gates) {
        AddFence(plot.ToCell({left, half.y}), plot.ToCell({gate - HalfGate, half.y}), fineness, mesh);
        left = gate + HalfGate;
    }
    AddFence(plot.ToCell({left, half.y}), plot.ToCell(half), fineness, mesh);
    for (int i = 1; i < 4; i++)
        AddFence(plot.ToCell(half * Corners[i]), plot.ToCell(half * Corners[i + 1]), fineness, mesh);
}

}  // namespace

void AddYards(const Cell& cell, Square square, Fineness fineness, Surfaces& surfaces) {
    for (const Lot& lot : cell.lots) {
        if (!square.Holds(lot.plot.middle)) continue;
        AddPaving(lot, fineness, lot.kind == LotKind::Station ? surfaces.unpaved : surfaces.ground);
        if (fineness.Shows(1)) {
            AddAprons(lot, surfaces.ground);
            AddBays(lot, fineness, surfaces);
            AddArrows(lot, surfaces.ground);
        }
        if (LayoutOf(lot.kind).fenced && fineness.level <= 1) AddFences(lot, fineness, surfaces.structures);
    }
}

}  // namespace content::world
