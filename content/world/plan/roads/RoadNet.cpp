#include "content/world/plan/roads/RoadNet.h"

namespace content::world {
namespace {

constexpr int IndexedEvery = 4;   // samples
constexpr float WidestHalf = 15;  // a highway with a merging lane

NearWay SeenFrom(const Way& way, int sampleIndex, Vec2 point) {
    const Sample& close = way.samples[sampleIndex];
    NearWay beside;
    beside.along = float(sampleIndex) * Way::Step + dot(point - OnMap(close.position), close.ahead);
    beside.sample = way.At(beside.along);
    const Sample& sample = beside.sample;
    beside.aside = dot(point - OnMap(sample.position), RightOf(sample.ahead));
    beside.edge = std::abs(beside.aside) - way.Outer(sample, beside.aside < 0 ? Left : Right);
    const float pastEnd = std::max(-beside.along, beside.along - way.Length());
    if (pastEnd > 0 && way.kind != WayKind::Ring) beside.edge = length(Vec2(std::max(0.f, beside.edge), pastEnd));
    beside.height = sample.position.y - sample.roll * std::clamp(beside.aside, -WidestHalf, WidestHalf);
    return beside;
}

float CornerRadius(WayKind kind) {
    switch (kind) {
        case WayKind::Highway: return 24;
        case WayKind::Street: return 6;
        case WayKind::Drive: return 10;
        default: return 15;
    }
}

// Where an edge of a side way leaves the asphalt of the way that it opens into.
struct Corner {
    int side;  // of the side way
    Vec3 point{0};
    float fromTip = 0;
    float alongTarget = 0;
};

float AsideOf(const Way& way, float along, Vec3 point) {
    const Sample sample = way.At(along);
    return dot(OnMap(point - sample.position), RightOf(sample.ahead));
}

Corner FindCorner(const Way& way, const Way& target, const Mouth& mouth, int side) {
    Corner corner{side};
    for (; corner.fromTip < std::max(1.f, way.Length() - Way::Step); corner.fromTip += 0.5f) {
        corner.point = way.Beside(way.At(way.AlongFromEnd(mouth.end, corner.fromTip)), side, 0);
        corner.alongTarget = target.AlongNearest(OnMap(corner.point));
        const float out = AsideOf(target, corner.alongTarget, corner.point) * float(mouth.side);
        if (out > target.Outer(target.At(corner.alongTarget), mouth.side)) break;
    }
    return corner;
}

std::vector<Vec3> RoundCorner(Vec3 under, Vec3 from, Vec3 corner, Vec3 to, Vec3 last) {
    constexpr int Steps = 8;
    std::vector<Vec3> line{under};
    for (int i = 0; i <= Steps; i++) {
        const float part = float(i) / Steps;
        line.push_back(mix(mix(from, corner, part), mix(corner, to, part), part));
    }
    line.push_back(last);
    return line;
}

}  // namespace

bool Mouth::Covers(Vec2 point) const {
    std::vector<Vec3> outline(edges[0].begin() + 1, edges[0].end());
    outline.insert(outline.end(), edges[1].rbegin(), edges[1].rend() - 1);
    bool inside = false;
    Vec2 from = OnMap(outline.back());
    for (Vec3 corner : outline) {
        const Vec2 to = OnMap(corner);
        const bool straddles = (from.y > point.y) != (to.y > point.y);
        if (straddles && point.x < glm::mix(from.x, to.x, (point.y - from.y) / (to.y - from.y))) inside = !inside;
        from = to;
    }
    return inside;
}

void RoadNet::Index(int way) {
    const Way& line = ways[way];
    for (int i = 0; i < line.Count() + IndexedEvery - 1; i += IndexedEvery) {
        const int index = std::min(i, line.Count() - 1);
        const Vec2 position = OnMap(line.samples[index].position);
        buckets.Add(position, Sight + WidestHalf, {position, uint16_t(way), uint16_t(index)});
    }
}

RoadNet::Found RoadNet::Near(Vec2 point, float reach, Filter filter) const {
    const std::vector<Entry>& entries = buckets.At(point);
    const float limit = reach + WidestHalf + IndexedEvery * Way::Step / 2;
    Found found;
    // A way's entries stand together.
    for (auto entry = entries.begin(); entry != entries.end() && found.count < found.ways.size();) {
        const int way = entry->way;
        int closest = -1;
        float least = limit * limit;
        for (; entry != entries.end() && entry->way == way; ++entry) {
            const float squared = dot(entry->position - point, entry->position - point);
            if (squared < least) {
                least = squared;
                closest = entry->sample;
            }
        }
        if (closest < 0 || way == filter.except || (filter.mainOnly && !ways[way].IsMain())) continue;
        NearWay beside = SeenFrom(ways[way], closest, point);
        beside.way = way;
        if (beside.edge < reach) found.ways[found.count++] = beside;
    }
    return found;
}

std::optional<NearWay> RoadNet::Nearest(Vec2 point, float reach, Filter filter) const {
    if (buckets.At(point).empty()) return {};
    const Found found = Near(point, reach, filter);
    if (found.count == 0) return {};
    return *std::ranges::min_element(found, {}, &NearWay::edge);
}

int RoadNet::Add(WayKind kind, std::span<const Vec3> points, int firstOpensInto, int lastOpensInto) {
    std::vector<Sample> marks;
    for (Vec3 point : points) marks.push_back({.position = point, .town = kind == WayKind::Street});
    ways.push_back(Way::Through(kind, marks));
    const int way = int(ways.size()) - 1;
    if (firstOpensInto != NoWay) Join(way, 0, firstOpensInto);
    if (lastOpensInto != NoWay) Join(way, 1, lastOpensInto);
    Index(way);
    return way;
}

// In the mouth the way lies in the other's plane. From there it takes up its own slope within 45 m and its own height
// within 300: anything shorter is a bump that one feels.
void RoadNet::Join(int wayIndex, int end, int targetIndex) {
    Way& way = ways[wayIndex];
    const Way& target = ways[targetIndex];
    const Vec3 tip = way.Tip(end);
    const float along = target.AlongNearest(OnMap(tip));
    const Sample meeting = target.At(along);
    const auto planeAt = [&](Vec2 point) {
        const float ahead = std::clamp(dot(point - OnMap(meeting.position), meeting.ahead), -60.f, 60.f);
        return target.At(along + ahead).position.y;
    };
    const float outer = std::max(target.Outer(meeting, Left), target.Outer(meeting, Right));
    const float slopeWithin = way.IsMain() ? 50 : 22;
    // A short way has to have its own height again at its other end.
    const float heightWithin = std::min(outer + (way.IsMain() ? 340.f : 110.f), std::max(way.Length(), outer + 8));
    const float heldUntil = std::min(outer + 30, glm::mix(outer, heightWithin, 0.25f));

    way.ends[end].opensInto = targetIndex;
    float lastPlane = 0, lastOwn = 0, carried = 0;
    for (int i = 0; i < way.Count(); i++) {
        Sample& sample = way.FromEnd(end, i);
        const float away = MapDistance(sample.position, tip), own = sample.position.y;
        const float free = Smooth(outer + 5, outer + slopeWithin, away),
                    held = 1 - Smooth(heldUntil, heightWithin, away);
        if (held <= 0) break;
        const Vec2 point = OnMap(sample.position), right = RightOf(sample.ahead);
        const float plane = planeAt(point);
        carried = i == 0 ? plane : carried + glm::mix(plane - lastPlane, own - lastOwn, free);
        lastPlane = plane;
        lastOwn = own;
        sample.position.y = glm::mix(own, carried, held);
        const float tilt = (planeAt(point - right * 4.f) - planeAt(point + right * 4.f)) / 8;
        sample.roll = glm::mix(sample.roll, tilt, (1 - free) * held);
    }
    way.RenewDirections();
}

void RoadNet::OpenMouths() {
    for (int way = 0; way < int(ways.size()); way++) {
        for (int end : {0, 1}) {
            if (ways[way].ends[end].opensInto != NoWay) OpenMouth(way, end);
        }
    }
}

void RoadNet::OpenMouth(int wayIndex, int end) {
    Way& way = ways[wayIndex];
    Mouth mouth;
    mouth.way = wayIndex;
    mouth.end = end;
    mouth.target = way.ends[end].opensInto;
    mouth.middle = way.Tip(end);
    mouth.radius = CornerRadius(way.kind);
    Way& target = ways[mouth.target];
    const auto fromTip = [&](float metres) { return way.At(way.AlongFromEnd(end, metres)); };
    const Vec3 outside = fromTip(std::min(40.f, way.Length() * 0.7f)).position;
    mouth.side = AsideOf(target, target.AlongNearest(OnMap(outside)), outside) > 0 ? Right : Left;

    const int leftSide = end ? Right : Left;
    const Corner corners[] = {FindCorner(way, target, mouth, leftSide), FindCorner(way, target, mouth, -leftSide)};
    const float wanted = std::max(corners[0].fromTip, corners[1].fromTip) + mouth.radius;
    const float cut = std::min(std::ceil(wanted / Way::Step) * Way::Step, way.Length() - way.ends[1 - end].cut);
    way.ends[end].cut = cut;
    mouth.along = (corners[0].alongTarget + corners[1].alongTarget) / 2;
    mouth.town = target.At(mouth.along).town;

    Way::Gap gap{mouth.side, FarAway, -FarAway};
    for (int hand : {0, 1}) {
        const Corner& corner = corners[hand];
        const float outwards = corner.alongTarget > mouth.along ? 1.f : -1.f;
        const float start = std::clamp(corner.alongTarget + outwards * mouth.radius, 2.f, target.Length() - 2);
        const Sample onTarget = target.At(start);
        mouth.approaches[hand] = target.Beside(target.At(start + outwards * 4), mouth.side, 0);
        // At both ends it reaches under the ways, so that no crack opens.
        mouth.edges[hand] =
            RoundCorner(target.Beside(onTarget, mouth.side, -2.2f, -0.04f), target.Beside(onTarget, mouth.side, 0),
                        corner.point, way.Beside(fromTip(std::min(corner.fromTip + mouth.radius, cut)), corner.side, 0),
                        way.Beside(fromTip(cut + 0.3f), corner.side, 0, -0.008f));
        gap.from = std::min(gap.from, start);
        gap.to = std::max(gap.to, start);
    }
    target.gaps.push_back(gap);
    if (way.kind != WayKind::Street)  // long enough for a rig to turn through
        target.gaps.push_back({Median, gap.from - 8, gap.to + 8});
    mouthBuckets.Add(OnMap(mouth.middle), cut + mouth.radius + 20, uint16_t(mouths.size()));
    mouths.push_back(std::move(mouth));
}

}  // namespace content::world
