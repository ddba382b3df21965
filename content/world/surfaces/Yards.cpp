// The paving of lots, their painted bays and their fences.
#include "content/world/plan/LotLayouts.h"
#include "content/world/surfaces/Paving.h"
#include "content/world/surfaces/Surfaces.h"

namespace content::world {
namespace {

constexpr Vec2 Corners[] = {{-1, 1}, {1, 1}, {1, -1}, {-1, -1}, {-1, 1}};  // clockwise, the front edge first
constexpr float HalfGate = 11;

void AddPaving(const Lot& lot, Mesh& mesh) {
    const Plot& plot = lot.plot;
    const Look look{Hex(LayoutOf(lot.kind).paving), lot.kind == LotKind::Square ? Made::Paving : Made::Wall};
    const auto first = uint32_t(mesh.Mark());
    for (int i = 0; i < 4; i++) mesh.Point(plot.ToCell(plot.half * Corners[i]), Up, look, plot.half * Corners[i]);
    mesh.Quad(first, first + 1, first + 2, first + 3);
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

void AddBays(const Lot& lot, Mesh& mesh) {
    for (const LotLayout::Bays& bays : LayoutOf(lot.kind).bays) {
        const Look paint = bays.size.x > 4 ? RoadLook(Hex(0xC9A63A)) : RoadPaint;
        for (int i = 0; i < bays.row.count; i++) {
            const Spot spot = bays.row.On(lot.plot, i);
            const Plot bay{OnMap(spot.position), {}, Heading(spot.yaw), spot.position.y};
            const float half = bays.size.x / 2, back = -bays.size.y;
            AddPaint(mesh, bay.ToCell({-half, 0}), bay.ToCell({-half, back}), 0.18f, paint);
            AddPaint(mesh, bay.ToCell({half, 0}), bay.ToCell({half, back}), 0.18f, paint);
            AddPaint(mesh, bay.ToCell({-half, back}), bay.ToCell({half, back}), 0.18f, paint);
        }
    }
    for (float gate : lot.gates) {
        for (float ahead = lot.plot.half.y - 16; ahead < lot.plot.half.y - 2; ahead += 5)
            AddPaint(mesh, lot.plot.ToCell({gate, ahead}), lot.plot.ToCell({gate, ahead + 2.5f}), 0.2f);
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
        AddPaving(lot, lot.kind == LotKind::Station ? surfaces.unpaved : surfaces.ground);
        if (fineness.Shows(1)) AddBays(lot, surfaces.ground);
        if (LayoutOf(lot.kind).fenced && fineness.level <= 1) AddFences(lot, fineness, surfaces.structures);
    }
}

}  // namespace content::world
