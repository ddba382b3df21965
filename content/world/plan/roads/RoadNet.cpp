/*
 * Answers which ways lie near a point, and fits side ways to those they open into. Index spreads
 * every fourth sample of a way over the buckets; Near takes the closest entry of each way in the
 * point's bucket and measures exactly from there, and Nearest picks the least edge. Add builds a
 * way, joins its ends and only then indexes it. Ways must be indexed one at a time and once each,
 * or Near would report one twice.
 */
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
    // Past an end the distance is taken to the end itself: 3 m beside the asphalt and 4 m past it
    // make 5. A ring has no end.
    if (pastEnd > 0 && way.kind != WayKind::Ring) beside.edge = length(Vec2(std::max(0.f, beside.edge), pastEnd));
    // Beyond 15 m the surface is carried on level: with a roll of 0.05, a point 40 m to the right
    // counts as 0.75 m lower, not 2.
    beside.height = sample.position.y - sample.roll * std::clamp(beside.aside, -WidestHalf, WidestHalf);
    return beside;
}

}  // namespace

void RoadNet::Index(int way) {
    const Way& line = ways[way];
    // Runs past the end so that the last sample is indexed too: of 10 samples, 0, 4, 8 and 9 are.
    for (int i = 0; i < line.Count() + IndexedEvery - 1; i += IndexedEvery) {
        const int index = std::min(i, line.Count() - 1);
        const Vec2 position = OnMap(line.samples[index].position);
        buckets.Add(position, Sight + WidestHalf, {position, uint16_t(way), uint16_t(index)});
    }
}

RoadNet::Found RoadNet::Near(Vec2 point, float reach, Filter filter) const {
    const std::vector<Entry>& entries = buckets.At(point);
    // A point within reach of the edge may also be half a road's width from the middle and half a
    // gap from the closest indexed sample.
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
        // Filtered only after the inner loop, since that is what moves entry on to the next way.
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
    // A short way has to have its own height again before its other end.
    const float heightWithin =
        std::min(outer + (way.IsMain() ? 340.f : 110.f), std::max(way.Length() - Way::Step, outer + 8));
    const float heldUntil = std::min(outer + 30, glm::mix(outer, heightWithin, 0.25f));

    way.ends[end].opensInto = targetIndex;
    float lastPlane = 0, lastOwn = 0, carried = 0;
    for (int i = 0; i < way.Count(); i++) {
        Sample& sample = way.FromEnd(end, i);
        const float away = MapDistance(sample.position, tip), own = sample.position.y;
        const float free = Smooth(outer + 5, outer + slopeWithin, away),
                    held = 1 - Smooth(heldUntil, heightWithin, away);
        // The samples from here on keep their own height and roll.
        if (held <= 0) break;
        const Vec2 point = OnMap(sample.position), right = RightOf(sample.ahead);
        const float plane = planeAt(point);
        // Blends the climb of each step, not the heights: if the plane rises 0.1 m and the way
        // itself 0.3, a free of 0.5 adds 0.2. So the slope changes without a jump, and the next
        // blend only has to close what height is left.
        carried = i == 0 ? plane : carried + glm::mix(plane - lastPlane, own - lastOwn, free);
        lastPlane = plane;
        lastOwn = own;
        sample.position.y = glm::mix(own, carried, held);
        // Left minus right over 8 m, so positive means lower on the right, as SeenFrom reads roll.
        const float tilt = (planeAt(point - right * 4.f) - planeAt(point + right * 4.f)) / 8;
        sample.roll = glm::mix(sample.roll, tilt, (1 - free) * held);
    }
    way.RenewDirections();
}

}  // namespace content::world
