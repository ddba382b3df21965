// Carriageways, medians, kerbs, verges and guard rails. A way is cut into blocks, and a block into as few stretches as
// its bends and its changes of form allow.
#include "content/world/surfaces/Paving.h"
#include "content/world/surfaces/Structures.h"

namespace content::world {
namespace {

using enum engine::RoadLine;

constexpr int BlockSamples = 16;
constexpr float HalfLanePair = 3.6f;

// What a way is like between two neighbouring samples.
struct Form {
    struct Side {
        bool open, merging, rail, pavement;
        bool operator==(const Side&) const = default;
    };
    bool exists, town, bridge, tunnel, unpaved, divided, twoLanes, medianOpen, medianEnds, bends;
    std::array<Side, 2> sides;

    const Side& On(int side) const { return sides[side == Right]; }
    bool operator==(const Form&) const = default;
};

class BlockBuilder {
public:
    BlockBuilder(const Cell& plannedCell, int wayIndex, Fineness wanted, Surfaces& built)
        : cell(plannedCell), index(wayIndex), way(cell.roads.ways[index]), fineness(wanted), surfaces(built) {}

    void Build(int first, int last) {
        Form form = FormAt(first);
        int from = first;
        for (int i = first + 1; i <= last; i++) {
            const Form next = i < last ? FormAt(i) : form;
            if (i == last || next != form) {
                if (form.exists) Divide(from, i, form);
                from = i;
                form = next;
            }
            AddSupportsAndPortals(cell, way, i, fineness, surfaces.structures);
        }
    }

private:
    Form FormAt(int i) const {
        const Sample &sample = way.samples[i], &next = way.samples[i + 1];
        const float along = (float(i) + 0.5f) * Way::Step;
        const bool near = fineness.level <= 2;
        Form form{
            .exists = along > way.Begin() && along < way.Finish(),
            .town = sample.town,
            .bridge = sample.bridge,
            .tunnel = sample.tunnel,
            .unpaved = sample.unpaved > 0.5f,
            .divided = std::max(sample.highway, next.highway) > 0.02f,
            .twoLanes = sample.highway > 0.97f,
            .medianOpen = near && way.IsOpen(Median, along),
            .medianEnds = near && way.IsOpen(Median, along, 8),
            .bends = way.kind == WayKind::Road && distance(way.At(along - 30).ahead, way.At(along + 30).ahead) > 0.16f,
            .sides = {}};
        for (int side : BothSides) {
            const bool open = near && way.IsOpen(side, along);
            const bool pavement =
                sample.town && !open && !sample.tunnel && (way.kind != WayKind::Ring || side == Right) &&
                !(near && cell.roads.Nearest(OnMap(way.Beside(sample, side, 2)), 0.3f, {.except = index}));
            const bool rail = near && sample.guardRail[side == Right] && !sample.bridge;
            form.sides[side == Right] = {open, sample.extraLane[side == Right] > 0.6f, rail, pavement};
        }
        return form;
    }

    // Halves a stretch until its chord lies close enough to the road.
    void Divide(int from, int to, const Form& form) {
        constexpr float Aside[] = {0.05f, 0.15f, 0.4f, 1.2f, 3}, Upwards[] = {0.008f, 0.03f, 0.1f, 0.25f, 0.5f};
        const int level = std::min(fineness.level, 4);
        bool close = true;
        for (int i = from + 1; i < to && close; i++) {
            for (int side : BothSides) {
                const auto edge = [&](int at) { return way.Beside(way.samples[at], side, 0); };
                const Vec3 chord = mix(edge(from), edge(to), float(i - from) / float(to - from)), off = edge(i) - chord;
                close &= std::abs(dot(OnMap(off), way.samples[i].Side(side))) < Aside[level] &&
                         std::abs(off.y) < Upwards[level];
            }
        }
        if (close) return AddStretch(from, to, form);
        Divide(from, (from + to) / 2, form);
        Divide((from + to) / 2, to, form);
    }

    void AddStretch(int from, int to, const Form& form) {
        if (form.divided) {
            AddCarriageway(from, to, form, Left);
            AddCarriageway(from, to, form, Right);
            AddMedian(from, to, form);
        } else {
            AddSingleRoad(from, to, form);
        }
        for (int side : BothSides) {
            AddEdge(from, to, form, side);
            if (form.On(side).rail) AddGuardRail(from, to, side);
            if (form.bridge && !form.On(side).open) AddBridgeDeck(way, from, to, side, fineness, surfaces.structures);
        }

        if (form.tunnel && fineness.level <= 3) AddTunnelTube(way, from, to, fineness, surfaces.structures);
        if (way.kind == WayKind::Track && fineness.Shows(1)) AddRails(way, from, to, fineness, surfaces.structures);
    }

    // `across` gives for a sample the metres to the right and the shader's u of the asphalt's two edges.
    template <class Across>
    void AddAsphalt(int from, int to, const Form& form, int lines, Across across) {
        Mesh& mesh = form.unpaved ? surfaces.unpaved : surfaces.ground;
        const auto corner = [&](int at, int edge) {
            const Sample& sample = way.samples[at];
            const Vec2 place = across(sample)[edge];
            const Vec3 colour = way.kind == WayKind::Track ? Hex(0x7C746A) : RoadColour(cell, sample);
            const uint32_t vertex =
                mesh.Point(sample.Aside(place.x), normalize(AtHeight(-sample.ahead * sample.grade, 1)),
                           RoadLook(colour, lines), {place.y, float(at) * Way::Step});
            mesh.vertices[vertex].light = form.tunnel ? InTunnel : 1;
            return vertex;
        };
        const uint32_t corners[] = {corner(from, 0), corner(from, 1), corner(to, 1), corner(to, 0)};
        mesh.Quad(corners[0], corners[1], corners[2], corners[3]);
    }

    void AddSingleRoad(int from, int to, const Form& form) {
        int lines = form.bends ? SolidMiddle : DashedMiddle;
        if (!form.town)
            lines |=
                (form.On(Right).open ? DashedEdgePlus : EdgePlus) | (form.On(Left).open ? DashedEdgeMinus : EdgeMinus);
        if (way.kind > WayKind::Special || form.unpaved) lines = form.unpaved ? 0 : NoWheelTracks;
        AddAsphalt(from, to, form, lines, [&](const Sample& sample) {
            return std::array{Vec2(-way.Outer(sample, Left)), Vec2(way.Outer(sample, Right))};
        });
    }

    // In a taper the pair of lanes narrows to one, and its lines move with it.
    void AddCarriageway(int from, int to, const Form& form, int side) {
        const bool broken = form.On(side).open || form.On(side).merging;
        const int lines = (broken ? DashedEdgePlus : EdgePlus) | (form.medianOpen ? 0 : EdgeMinus) |
                          (form.twoLanes ? DashedMiddle : NoWheelTracks);
        AddAsphalt(from, to, form, lines, [&](const Sample& sample) {
            const float innerLine = glm::mix(0.05f, 1.9f, sample.highway),
                        outerLine = glm::mix(3.6f, 9.1f, sample.highway);
            const auto place = [&](float out) {
                return Vec2(float(side) * out, HalfLanePair * (2 * (out - innerLine) / (outerLine - innerLine) - 1));
            };
            return std::array{place(way.Inner(sample)), place(way.Outer(sample, side))};
        });
    }

    Section SectionAt(int at, int side, float out, const Form& form) const {
        const Sample& sample = way.samples[at];
        return {sample.Aside(float(side) * out), AtHeight(sample.Side(side), 0), float(at) * Way::Step,
                form.tunnel ? InTunnel : 1};
    }

    void AddMedian(int from, int to, const Form& form) {
        const bool green = !form.medianOpen && form.twoLanes;
        if (!green || fineness.level > 2) {
            AddAsphalt(from, to, form, NoWheelTracks, [&](const Sample& sample) {
                return std::array{Vec2(-way.Inner(sample), 0), Vec2(way.Inner(sample), 0)};
            });
            return;
        }
        const float half = way.Inner(way.samples[from]);
        const Section near = SectionAt(from, Right, 0, form), far = SectionAt(to, Right, 0, form);
        Look look = VergeLook(cell, near.origin);
        if (!cell.country.BiomeAt(OnMap(near.origin)).IsDesert()) look.color *= Vec3(0.72f, 0.85f, 0.62f);
        const Vec2 mound[] = {
            {-half - 0.05f, -0.01f}, {0.15f - half, 0.13f}, {half - 0.15f, 0.13f}, {half + 0.05f, -0.01f}};
        AddSwept(surfaces.ground, form.bridge || form.tunnel ? Kerb : look, near, far, mound);
        if (form.town || form.medianEnds) return;
        constexpr Vec2 Wall[] = {{-0.3f, 0.1f}, {-0.1f, 0.9f}, {0.1f, 0.9f}, {0.3f, 0.1f}};
        if (fineness.collision)
            AddBarrier(surfaces.structures, near.origin, far.origin, 1.4f);
        else
            AddSwept(surfaces.structures, Concrete, near, far, Wall);
    }

    void AddEdge(int from, int to, const Form& form, int side) {
        const Section near = SectionAt(from, side, way.Outer(way.samples[from], side), form);
        const Section far = SectionAt(to, side, way.Outer(way.samples[to], side), form);
        if (form.On(side).pavement && fineness.level <= 2) {
            const Vec2 profile[] = {{0, 0},
                                    {0.06f, KerbHeight},
                                    {0.24f, KerbHeight},
                                    {way.Pavement(), KerbHeight},
                                    {way.Pavement() + 1.2f, -0.5f}};
            const bool kerb = fineness.level == 0 || fineness.collision;
            if (kerb) AddSwept(surfaces.ground, Kerb, near, far, std::span(profile).first(3));
            AddSwept(surfaces.ground, Slabs, near, far, std::array{profile[kerb ? 2 : 0], profile[3], profile[4]});
        } else if (!form.tunnel && !form.bridge && !form.On(side).open && fineness.level == 0) {
            constexpr Vec2 Verge[] = {{0, 0}, {0.7f, -0.08f}, {2.4f, -0.6f}};
            AddSwept(fineness.collision ? surfaces.unpaved : surfaces.ground,
                     VergeLook(cell, way.samples[from].position), near, far, Verge);
        }
    }

    void AddGuardRail(int from, int to, int side) {
        constexpr Vec2 Wave[] = {{0, 0.46f}, {-0.08f, 0.54f}, {0.02f, 0.63f}, {-0.08f, 0.72f}, {0, 0.8f}},
                       Plain[] = {{0, 0.46f}, {0, 0.8f}};
        const auto section = [&](int at) {
            return Section{way.Beside(way.samples[at], side, 0.9f), AtHeight(way.samples[at].Side(side), 0)};
        };
        Mesh& mesh = surfaces.structures;
        if (fineness.collision) return AddBarrier(mesh, section(from).origin, section(to).origin, 1.3f);
        AddSwept(mesh, Zinc, section(from), section(to), fineness.level == 0 ? std::span<const Vec2>(Wave) : Plain);
        AddSwept(mesh, Zinc, section(from), section(to), std::array{Vec2(0.03f, 0.8f), Vec2(0.03f, 0.46f)});
        for (int i = from; i < to && fineness.level == 0; i++)
            mesh.Tube(Zinc, {section(i).At({0.09f, -0.5f}), section(i).At({0.09f, 0.76f})}, 0.06f, 3);
    }

    const Cell& cell;
    const int index;
    const Way& way;
    const Fineness fineness;
    Surfaces& surfaces;
};

}  // namespace

void AddRoads(const Cell& cell, Square square, Fineness fineness, Surfaces& surfaces) {
    for (int index = 0; index < int(cell.roads.ways.size()); index++) {
        const Way& way = cell.roads.ways[index];
        if (!way.IsMain() && fineness.level > 2) continue;
        for (int first = 0; first + 1 < way.Count(); first += BlockSamples) {
            const int last = std::min(first + BlockSamples, way.Count() - 1);
            if (square.Holds(way.samples[(first + last) / 2].position))
                BlockBuilder(cell, index, fineness, surfaces).Build(first, last);
        }
    }
}

}  // namespace content::world
