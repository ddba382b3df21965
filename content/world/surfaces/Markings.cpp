#include "content/world/surfaces/Markings.h"

#include "content/tables/TrafficLights.h"
#include "content/world/surfaces/Paving.h"

namespace content::world {
namespace {

constexpr float LineWidth = 0.17f;
constexpr Vec3 Lift = Up * 0.03f;

// The shader takes the whole face for a piece of an edge line, and so gives it the same colour and wear.
void AddPainted(Mesh& mesh, std::initializer_list<Vec3> corners, bool parting = false) {
    using enum engine::RoadLine;
    const size_t first = mesh.Mark();
    AddFace(mesh, RoadLook(Hex(0x55575B), NoWheelTracks | (parting ? EdgeMinus : EdgePlus)), corners);
    for (MeshPoint& point : std::span(mesh.vertices).subspan(first)) {
        point.position += Lift;
        point.uv.x = parting ? -HalfLanePair : HalfLanePair;
    }
}

// A place on a way as those see it who drive in one direction.
struct Lanes {
    const Way& way;
    float along;
    int direction;

    Sample Ahead(float metres) const { return way.At(along + metres * float(direction)); }
    Vec3 At(float right, float ahead = 0) const { return Ahead(ahead).Aside(right * float(direction)); }
};

struct Turns {
    bool left = false, ahead = false, right = false;
};

void AddArrow(const Lanes& lanes, float right, Turns turns, Mesh& mesh) {
    const auto at = [&](float aside, float ahead) { return lanes.At(right + aside, ahead); };
    AddLine(mesh, at(0, 0), at(0, turns.ahead ? 4 : 2.8f), 0.24f);
    if (turns.ahead) AddPainted(mesh, {at(-0.42f, 4), at(0.42f, 4), at(0, 6.2f)});
    for (float hand : {-1.f, 1.f}) {
        if (!(hand < 0 ? turns.left : turns.right)) continue;
        AddPainted(mesh, {at(0, 1.9f), at(hand * 0.65f, 2.6f), at(hand * 0.65f, 3.4f), at(0, 2.8f)});
        AddPainted(mesh, {at(hand * 0.6f, 1.8f), at(hand * 1.15f, 3.3f), at(hand * 0.6f, 4.2f)});
    }
}

// Where there are two lanes, the outer one turns right and the inner one left.
void AddLaneArrows(const Lanes& lanes, Turns turns, Mesh& mesh) {
    for (float before : {14.f, 38.f}) {
        const Lanes here{lanes.way, lanes.along - before * float(lanes.direction), lanes.direction};
        const Sample sample = here.Ahead(0);
        const float outer = here.way.LaneMiddle(sample, 0), inner = here.way.LaneMiddle(sample, 1);
        if (sample.highway < 0.97f) {
            AddArrow(here, outer, turns, mesh);
        } else {
            AddArrow(here, outer, {false, turns.ahead, turns.right}, mesh);
            AddArrow(here, inner, {turns.left, turns.ahead, false}, mesh);
        }
    }
}

void AddStopLine(const Lanes& lanes, Mesh& mesh) {
    const Sample sample = lanes.Ahead(0);
    AddLine(mesh, lanes.At(lanes.way.Inner(sample) + 0.2f), lanes.At(lanes.way.Outer(sample, lanes.direction) - 0.4f),
            0.5f);
}

// Triangles that point at those who have to give way.
void AddTeeth(Vec3 from, Vec3 to, Vec3 back, Mesh& mesh) {
    const float count = std::max(1.f, std::floor(distance(from, to) / 0.95f));
    for (float tooth = 0; tooth < count; tooth++) {
        const auto at = [&](float part) { return mix(from, to, (tooth + part) / count); };
        AddPainted(mesh, {at(0.15f), at(0.85f), at(0.5f) + back * 1.1f});
    }
}

void AddZebra(const Way& way, float along, Mesh& mesh) {
    const Sample near = way.At(along - 1.6f), far = way.At(along + 1.6f);
    for (int side : BothSides) {
        for (float out = way.Inner(near) + 0.55f; out < way.Outer(near, side) - 0.4f; out += 1.1f)
            AddLine(mesh, near.Aside(float(side) * out), far.Aside(float(side) * out), 0.55f);
    }
}

// The mouth of a main road, as those see it who arrive at the junction.
class MouthPainter {
public:
    MouthPainter(const Cell& cell, const Mouth& paintedMouth, Mesh& ground)
        : mouth(paintedMouth),
          way(cell.roads.ways[mouth.way]),
          target(cell.roads.ways[mouth.target]),
          lanes{way, way.AlongFromEnd(mouth.end, way.ends[mouth.end].cut), mouth.end ? Right : Left},
          mesh(ground) {}

    void Run() {
        AddIsland();
        if (!mouth.town) AddEdgeLines();
        if (mouth.town && !mouth.signals) AddZebra(way, lanes.along - 3.f * float(lanes.direction), mesh);
        if (target.kind != WayKind::Ring && !mouth.signals) AddLaneArrows(lanes, {true, false, true}, mesh);
        if (!mouth.signals) AddGiveWayLine();
        AddTurningLaneArrows();
    }

private:
    // Metres ahead at which a line of the arm comes within `margin` of the target's asphalt.
    float Reaches(float right, float margin) const {
        float ahead = 0;
        for (; ahead < way.ends[mouth.end].cut; ahead += 0.5f) {
            const Vec2 point = OnMap(lanes.At(right, ahead));
            const Sample there = target.At(target.AlongNearest(point));
            if (dot(point - OnMap(there.position), there.Side(mouth.side)) < target.Outer(there, mouth.side) + margin)
                break;
        }
        return ahead;
    }

    // Hatched, in the shape of a drop: it parts those who arrive from those who leave.
    void AddIsland() {
        const float length = Reaches(0, 2.5f), first = way.Inner(lanes.Ahead(0)) + 0.1f;
        const int steps = int(length / 2.2f);
        const auto edge = [&](int step, float hand) {
            const float part = float(step) / float(steps);
            const float half = glm::mix(first, std::max(first, 0.9f), Smooth(0, 0.7f, part));
            return lanes.At(hand * half * (step == steps ? 0.1f : 1), length * part);
        };
        for (int step = 0; step < steps; step++) {
            for (float hand : {-1.f, 1.f}) AddLine(mesh, edge(step, hand), edge(step + 1, hand), LineWidth, true);
            if (step > 0) AddLine(mesh, edge(step, 1), mix(edge(step, -1), edge(step + 1, -1), 0.7f), 0.45f, true);
        }
        const float between = way.LaneMiddle(lanes.Ahead(0), 0) - 1.8f;
        for (float right : {-between, between}) {
            for (float ahead = 1; lanes.Ahead(0).highway > 0.97f && ahead < Reaches(right, 5); ahead += 4)
                AddLine(mesh, lanes.At(right, ahead), lanes.At(right, ahead + 2), LineWidth);
        }
    }

    void AddGiveWayLine() {
        const float inner = way.Inner(lanes.Ahead(0)) + 1.1f, outer = way.Outer(lanes.Ahead(0), lanes.direction) + 0.3f;
        AddTeeth(lanes.At(inner, Reaches(inner, 0.9f)), lanes.At(outer, Reaches(outer, 0.9f)),
                 lanes.At(0, -1) - lanes.At(0), mesh);
    }

    // The edge lines of both ways meet round the corners.
    void AddEdgeLines() {
        for (int hand : {0, 1}) {
            const std::vector<Vec3>& rim = mouth.rims[hand];
            const auto inset = [&](size_t i) {
                const Vec2 ahead = normalize(OnMap(rim[std::min(i + 1, rim.size() - 1)] - rim[i - 1]));
                const float shoulder = glm::mix(target.Shoulder(target.At(mouth.along)), way.Shoulder(lanes.Ahead(0)),
                                                float(i - 1) / float(rim.size() - 2));
                return rim[i] + AtHeight(RightOf(ahead) * (hand ? -shoulder : shoulder), 0);
            };
            for (size_t i = 1; i + 1 < rim.size(); i++) AddLine(mesh, inset(i), inset(i + 1), LineWidth);
        }
    }

    // Before the junction the extra lane of a highway turns off; after it, it ends.
    void AddTurningLaneArrows() {
        for (float ahead : {-130.f, -95.f, -60.f, 70.f, 110.f}) {
            const Lanes highway{target, mouth.along + ahead * float(mouth.side), mouth.side};
            if (highway.Ahead(0).extraLane[mouth.side == Right] < 3 || target.IsOpen(mouth.side, highway.along))
                continue;
            AddArrow(highway, target.LaneMiddle(highway.Ahead(0), 0) + 3.6f, {ahead > 0, false, ahead < 0}, mesh);
        }
    }

    const Mouth& mouth;
    const Way &way, &target;
    const Lanes lanes;
    Mesh& mesh;
};

Turns TurnsAt(const Cell& cell, const Signal& signal) {
    if (!signal.throughRoad) return {true, false, true};
    Turns turns{.ahead = true};
    for (const Mouth& mouth : cell.roads.mouths) {
        if (mouth.signals && mouth.target == signal.way && std::abs(mouth.along - signal.along) < 110)
            (mouth.side == signal.direction ? turns.right : turns.left) = true;
    }
    return turns;
}

// The rails lie flush between slabs of concrete.
void AddLevelCrossing(const Cell& cell, const Crossing& crossing, Mesh& mesh) {
    const auto across = [&](float ahead, float up, float width, uint32_t colour) {
        const Vec3 shift = AtHeight(crossing.road.ahead, crossing.road.grade) * ahead;
        AddPaint(mesh, crossing.road.Aside(-crossing.halfWidth, up) + shift,
                 crossing.road.Aside(crossing.halfWidth, up) + shift, width, RoadLook(Hex(colour)));
    };
    across(0, 0, 3.6f, 0x8A867C);
    for (float rail : {-0.75f, 0.75f}) across(rail, 0.015f, 0.18f, 0x1E2022);
    const NearWay road = *cell.roads.NearestMain(OnMap(crossing.road.position));
    constexpr float LineToTrack = TrafficLights::LineToTrigger + TrafficLights::TriggerToTrack;
    for (int direction : BothSides)
        AddStopLine({cell.roads.ways[road.way], road.along - LineToTrack * float(direction), direction}, mesh);
}

}  // namespace

void AddLine(Mesh& mesh, Vec3 from, Vec3 to, float width, bool parting) {
    if (MapDistance(from, to) < 0.01f) return;
    const Vec3 half = AtHeight(RightOf(normalize(OnMap(to - from))) * width / 2.f, 0);
    AddPainted(mesh, {from - half, from + half, to + half, to - half}, parting);
}

void AddMedianHatch(const Way& way, float along, Mesh& mesh) {
    const Sample near = way.At(along), far = way.At(along + Way::Step * 0.7f);
    if (way.Inner(near) > 0.3f)
        AddLine(mesh, near.Aside(way.Inner(near) + 0.2f), far.Aside(-way.Inner(far) - 0.2f), 0.45f, true);
}

void AddMarkings(const Cell& cell, TileSquare square, Mesh& mesh) {
    for (const Mouth& mouth : cell.roads.mouths) {
        const Way& way = cell.roads.ways[mouth.way];
        if (!square.Holds(mouth.middle)) continue;
        if (way.kind <= WayKind::Road && way.samples[mouth.end ? way.Count() - 1 : 0].unpaved < 0.5f)
            MouthPainter(cell, mouth, mesh).Run();
        if (way.kind == WayKind::Street && cell.roads.ways[mouth.target].IsMain())
            AddZebra(way, way.AlongFromEnd(mouth.end, way.ends[mouth.end].cut + 2), mesh);
    }
    for (const Signal& signal : cell.signals) {
        constexpr float MastToLine = TrafficLights::LineToTrigger - TrafficLights::MastToTrigger;
        const Lanes lanes{cell.roads.ways[signal.way], signal.along - MastToLine * float(signal.direction),
                          signal.direction};
        if (!square.Holds(lanes.At(0))) continue;
        AddStopLine(lanes, mesh);
        if (const Turns turns = TurnsAt(cell, signal); turns.left || turns.right) AddLaneArrows(lanes, turns, mesh);
        AddZebra(lanes.way, signal.along + TrafficLights::MastToZebra * float(signal.direction), mesh);
    }
    for (const Crossing& crossing : cell.crossings) {
        if (square.Holds(crossing.road.position)) AddLevelCrossing(cell, crossing, mesh);
    }
}

}  // namespace content::world
