// The outlines of junctions: each corner is rounded, and two arms that lie close together share one corner.
#include "content/world/plan/roads/RoadNet.h"

namespace content::world {
namespace {

constexpr int CornerSteps = 8;

float CornerRadius(WayKind kind) {
    switch (kind) {
        case WayKind::Highway: return 24;
        case WayKind::Street: return 6;
        case WayKind::Drive: return 10;
        default: return 15;
    }
}

// Where an edge of a side way leaves the asphalt of another way.
struct Corner {
    int side;  // of the side way
    Vec3 point{0};
    float fromTip = 0;
    float alongTarget = 0;
    float reach = 0;  // from the point to where its rounding begins, on either way
};

// A mouth while its outline is being found.
struct Arm {
    Mouth mouth;
    Way &way, &target;
    std::array<Corner, 2> corners{};         // left and right, seen from the target
    std::array<const Arm*, 2> neighbours{};  // with which it shares them
    float order = 0;                         // of arms that begin at one point: where they lead, along the target

    Sample FromTip(float metres) const { return way.At(way.AlongFromEnd(mouth.end, metres)); }
    Vec3 Edge(int hand, float metres, float up = 0) const {
        return way.Beside(FromTip(metres), corners[hand].side, 0, up);
    }
    Vec3 Under(float along) const { return target.Beside(target.At(along), mouth.side, -2.2f, -0.04f); }
    float Cut() const { return way.ends[mouth.end].cut; }
    Vec3 RoundedTo(int hand) const { return Edge(hand, std::min(corners[hand].fromTip + corners[hand].reach, Cut())); }
    /// 1 if the corner lies further along the target than the mouth, else -1.
    float Outwards(int hand) const { return hand == (mouth.side == Left) ? 1.f : -1.f; }
};

float AsideOf(const Way& way, Vec3 point) {
    const Sample sample = way.At(way.AlongNearest(OnMap(point)));
    return dot(OnMap(point - sample.position), RightOf(sample.ahead));
}

// Moves a corner up its arm until it is clear of one side of another way.
void Clear(Arm& arm, int hand, const Way& other, int side) {
    Corner& corner = arm.corners[hand];
    for (; corner.fromTip < std::max(1.f, arm.way.Length() - Way::Step); corner.fromTip += 0.5f) {
        corner.point = arm.Edge(hand, corner.fromTip);
        const Sample beside = other.At(other.AlongNearest(OnMap(corner.point)));
        if (dot(OnMap(corner.point - beside.position), beside.Side(side)) > other.Outer(beside, side)) return;
    }
}

// The sharper a corner is, the earlier its rounding has to begin, or no trailer would get round it on the asphalt.
void Round(Arm& arm, int hand, Vec2 along) {
    constexpr float LeastRadius = 13, Furthest = 36;  // m
    Corner& corner = arm.corners[hand];
    const Vec2 up = arm.FromTip(corner.fromTip + 10).ahead * (arm.mouth.end ? -1.f : 1.f);
    const float halfAngle = std::acos(std::clamp(dot(up, along), -1.f, 1.f)) / 2;
    corner.reach = arm.mouth.radius;
    if (arm.way.IsMain()) corner.reach = std::max(corner.reach, std::min(Furthest, LeastRadius / std::tan(halfAngle)));
}

Arm FindArm(RoadNet& net, int way, int end) {
    const int target = net.ways[way].ends[end].opensInto;
    Arm arm{{.way = way, .end = end, .target = target}, net.ways[way], net.ways[target]};
    Mouth& mouth = arm.mouth;
    mouth.middle = arm.way.Tip(end);
    mouth.radius = CornerRadius(arm.way.kind);
    const Vec3 outside = arm.FromTip(std::min(40.f, arm.way.Length() * 0.7f)).position;
    mouth.side = AsideOf(arm.target, outside) > 0 ? Right : Left;
    arm.order = arm.target.AlongNearest(OnMap(outside));
    for (int hand : {0, 1}) {
        arm.corners[hand].side = hand == end ? Left : Right;
        Clear(arm, hand, arm.target, mouth.side);
        const float along = arm.target.AlongNearest(OnMap(arm.corners[hand].point));
        arm.corners[hand].alongTarget = arm.order + arm.target.Between(arm.order, along);
        Round(arm, hand, arm.target.At(along).ahead * arm.Outwards(hand));
    }
    mouth.along = (arm.corners[0].alongTarget + arm.corners[1].alongTarget) / 2;
    mouth.town = arm.target.At(mouth.along).town;
    return arm;
}

void FindNeighbour(Arm& arm, int hand, std::span<const Arm> arms) {
    float nearest = 120;
    for (const Arm& other : arms) {
        if (other.mouth.target != arm.mouth.target || other.mouth.side != arm.mouth.side) continue;
        const auto beyond = [&](float from, float to) { return arm.target.Between(from, to) * arm.Outwards(hand); };
        const float away = beyond(arm.order, other.order);
        const float room = beyond(arm.corners[hand].alongTarget, other.corners[1 - hand].alongTarget);
        if (away > 0 && away < nearest && room < arm.corners[hand].reach + other.corners[1 - hand].reach + Way::Step) {
            nearest = away;
            arm.neighbours[hand] = &other;
        }
    }
}

Vec3 Bezier(const std::array<Vec3, 4>& points, float part) {
    const Vec3 middle = mix(points[1], points[2], part);
    return mix(mix(mix(points[0], points[1], part), middle, part), mix(middle, mix(points[2], points[3], part), part),
               part);
}

// Answers where along the target the edge begins. At both ends it reaches under the ways, so that no crack opens.
float RoundEdge(Arm& arm, int hand) {
    const Way& target = arm.target;
    const Corner& corner = arm.corners[hand];
    const Arm* other = arm.neighbours[hand];
    float start = corner.alongTarget + arm.Outwards(hand) * corner.reach;
    if (other)
        start = corner.alongTarget + target.Between(corner.alongTarget, other->corners[1 - hand].alongTarget) / 2;
    if (target.kind != WayKind::Ring) start = std::clamp(start, 2.f, target.Length() - 2);
    const auto onTarget = [&](float ahead) {
        return target.Beside(target.At(start + arm.Outwards(hand) * ahead), arm.mouth.side, 0);
    };

    const Vec3 from = other ? other->RoundedTo(1 - hand) : onTarget(0), to = arm.RoundedTo(hand);
    const float pull = other ? 0.8f : 2.f / 3;
    // A ring curves away below the straight line to the corner.
    const Vec3 towards =
        other ? other->corners[1 - hand].point : from + normalize(from - onTarget(1)) * distance(from, corner.point);
    const std::array curve{from, mix(from, towards, pull), mix(to, corner.point, pull), to};

    std::vector<Vec3>& edge = arm.mouth.edges[hand];
    edge = {arm.Under(start), onTarget(0)};
    for (int step = 1; step <= CornerSteps; step++) {
        const float part = other ? 0.5f + 0.5f * float(step - 1) / (CornerSteps - 1) : float(step) / CornerSteps;
        edge.push_back(Bezier(curve, part));
    }
    edge.push_back(arm.Edge(hand, arm.Cut() + 0.3f, -0.008f));

    std::vector<Vec3>& rim = arm.mouth.rims[hand];
    rim.assign(edge.begin() + (other ? 2 : 1), edge.end());
    rim.insert(rim.begin(), other ? Bezier(curve, 0.45f) : onTarget(Way::Step));
    rim.erase(std::unique(rim.begin(), rim.end(), [](Vec3 a, Vec3 b) { return MapDistance(a, b) < 0.1f; }), rim.end());
    return start;
}

}  // namespace

bool Mouth::Covers(Vec2 point) const {
    bool inside = false;
    const auto cross = [&](Vec3 from, Vec3 to) {
        const bool straddles = (from.z > point.y) != (to.z > point.y);
        if (straddles && point.x < glm::mix(from.x, to.x, (point.y - from.z) / (to.z - from.z))) inside = !inside;
    };
    for (const std::vector<Vec3>* line : {&edges[0], &edges[1], &base})
        for (size_t i = 1; i < line->size(); i++) cross((*line)[i - 1], (*line)[i]);
    cross(edges[0].back(), edges[1].back());
    return inside;
}

bool RoadNet::IsPaved(Vec2 point, float margin) const {
    return Nearest(point, margin) ||
           std::ranges::any_of(MouthsNear(point), [&](uint16_t index) { return mouths[index].Covers(point); });
}

bool RoadNet::IsAtCorner(const Plot& plot) const {
    constexpr float CutByCars = 2, CutByTrailers = 4;  // m
    return std::ranges::any_of(MouthsNear(plot.middle), [&](uint16_t index) {
        const Mouth& mouth = mouths[index];
        const float room = ways[mouth.way].kind == WayKind::Street ? CutByCars : CutByTrailers;
        const auto isNear = [&](Vec3 point) { return plot.Away(OnMap(point)) < room; };
        return std::ranges::any_of(mouth.edges[0], isNear) || std::ranges::any_of(mouth.edges[1], isNear);
    });
}

void RoadNet::OpenMouths() {
    std::vector<Arm> arms;
    for (int way = 0; way < int(ways.size()); way++) {
        for (int end : {0, 1})
            if (ways[way].ends[end].opensInto != NoWay) arms.push_back(FindArm(*this, way, end));
    }
    for (Arm& arm : arms) {
        for (int hand : {0, 1}) {
            FindNeighbour(arm, hand, arms);
            if (const Arm* other = arm.neighbours[hand]) Clear(arm, hand, other->way, other->corners[1 - hand].side);
        }
        const float wanted =
            std::max(arm.corners[0].fromTip + arm.corners[0].reach, arm.corners[1].fromTip + arm.corners[1].reach);
        arm.way.ends[arm.mouth.end].cut =
            std::min(std::ceil(wanted / Way::Step) * Way::Step, arm.way.Length() - arm.way.ends[1 - arm.mouth.end].cut);
    }
    for (Arm& arm : arms) {
        const float left = RoundEdge(arm, 0), right = RoundEdge(arm, 1);
        for (float along : Steps(left, right, CornerSteps)) arm.mouth.base.push_back(arm.Under(along));
        const auto [from, to] = std::minmax(left, right);
        arm.target.gaps.push_back({arm.mouth.side, from, to});
        if (arm.way.kind != WayKind::Street)  // long enough for a rig to turn through
            arm.target.gaps.push_back({Median, from - 8, to + 8});
        mouthBuckets.Add(OnMap(arm.mouth.middle), arm.Cut() + arm.mouth.radius + 20, uint16_t(mouths.size()));
        mouths.push_back(arm.mouth);
    }
}

}  // namespace content::world
