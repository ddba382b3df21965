#include "content/world/plan/roads/MainRoads.h"

#include <map>

#include "content/world/plan/roads/RoadShape.h"

namespace content::world {
namespace {

constexpr float KnownTo = HalfCell + 1100;
constexpr float RingRadius = 23;
constexpr float SharpFork = 0.82f;  // the cosine of 35 degrees
constexpr float SameJunction = 30;  // metres within which things belong to one junction

struct Stretch {
    const RoadRow* row;
    std::vector<Vec3> points;
    struct Link {
        int stretch = -1, end = 0;
    };
    std::array<Link, 2> links{};  // the stretches that carry it on at its two ends
    bool used = false;

    Vec3 Tip(int end) const { return end ? points.back() : points.front(); }
    Vec2 Leaving(int end) const { return normalize(OnMap((end ? points[points.size() - 2] : points[1]) - Tip(end))); }
};
using Arm = Stretch::Link;

class Layout {
public:
    Layout(const Country& countryside, RoadNet& roadNet) : country(countryside), net(roadNet) {}

    void Run() {
        ReadStretches();
        for (const auto& [key, arms] : meetings) LinkStraightestPair(arms);
        ChainStretches();
        for (int way = 0; way < int(net.ways.size()); way++) CutLoop(way);
        for (Vec3 middle : roundabouts) AddRing(middle);
        for (int way = 0; way < int(net.ways.size()); way++) {
            for (int end : {0, 1}) JoinAtJunction(way, end);
        }
    }

private:
    static std::pair<long, long> Key(Vec3 point) { return {std::lround(point.x * 2), std::lround(point.z * 2)}; }

    void ReadStretches() {
        for (const RoadRow& row : country.map.roads) {
            const auto known = [&](Vec3 point) {
                return Outwards(OnMap(point + country.cell.OffsetOf(row.cell))) < KnownTo;
            };
            if (row.kind == RoadClass::Ferry || std::ranges::none_of(row.points, known)) continue;
            const Stretch& stretch = stretches.emplace_back(Stretch{&row, SweepingLine(country, row)});
            for (int end : {0, 1}) meetings[Key(stretch.Tip(end))].push_back({int(stretches.size()) - 1, end});
        }
        for (const RoadsideRow& mark : country.map.roadside) {
            if (mark.kind == "roundabout") roundabouts.push_back(mark.position + country.cell.OffsetOf(mark.cell));
        }
    }

    bool IsJunction(Vec3 point) const {
        const auto meeting = meetings.find(Key(point));
        return meeting != meetings.end() && meeting->second.size() > 2;
    }

    // The straightest pair of one class runs through, highways first; every other arm will end at its side.
    void LinkStraightestPair(const std::vector<Arm>& arms) {
        const Vec3 point = stretches[arms[0].stretch].Tip(arms[0].end);
        const bool junction = arms.size() > 2;
        const auto here = [&](Vec3 middle) { return MapDistance(middle, point) < SameJunction; };
        if (junction && std::ranges::any_of(roundabouts, here)) return;
        float least = FarAway;
        std::pair<Arm, Arm> best;
        for (size_t i = 0; i < arms.size(); i++) {
            for (size_t j = i + 1; j < arms.size(); j++) {
                const Stretch &a = stretches[arms[i].stretch], &b = stretches[arms[j].stretch];
                const float classes = a.row->kind != b.row->kind ? 1.f : a.row->kind == RoadClass::Highway ? -1.f : 0.f;
                const float misfit = dot(a.Leaving(arms[i].end), b.Leaving(arms[j].end)) + classes;
                if (misfit < least) {
                    least = misfit;
                    best = {arms[i], arms[j]};
                }
            }
        }
        if (least == FarAway) return;
        stretches[best.first.stretch].links[best.first.end] = best.second;
        stretches[best.second.stretch].links[best.second.end] = best.first;
    }

    void ChainStretches() {
        for (int index = 0; index < int(stretches.size()); index++) {
            for (int end : {0, 1}) {
                if (!stretches[index].used && stretches[index].links[end].stretch < 0) AddChain({index, end});
            }
        }
    }

    void AddChain(Arm start) {
        std::vector<Sample> points;
        bool highway = false, special = true;
        for (Arm arm = start; arm.stretch >= 0; arm = stretches[arm.stretch].links[1 - arm.end]) {
            Stretch& stretch = stretches[arm.stretch];
            stretch.used = true;
            highway |= stretch.row->kind == RoadClass::Highway;
            special &= stretch.row->kind == RoadClass::Special;
            for (size_t i = 0; i < stretch.points.size(); i++) {
                const Vec3 point = stretch.points[arm.end ? stretch.points.size() - 1 - i : i];
                if (points.size() > 1 && MapDistance(point, points.back().position) < 20) points.pop_back();
                points.push_back(Marked(point, *stretch.row));
            }
        }
        Way way = Way::Through(highway ? WayKind::Highway : special ? WayKind::Special : WayKind::Road, points);
        ShapeRoad(country, way);
        net.ways.push_back(std::move(way));
    }

    static Sample Marked(Vec3 point, const RoadRow& row) {
        constexpr float Parking = 0.8f;  // m, so that a person's rig keeps clear of parked cars
        return {.position = point,
                .highway = float(row.kind == RoadClass::Highway),
                .unpaved = float(row.kind == RoadClass::Special),
                .parking = row.inTown ? Parking : 0,
                .town = row.inTown,
                .bridge = row.bridge,
                .tunnel = row.tunnel,
                .kmh = uint8_t(row.trafficKmh)};
    }

    // The sample of a way that passes a point, leaving out the first and last `margin` samples.
    static std::optional<int> Passes(const Way& way, Vec3 point, std::array<int, 2> margin) {
        std::optional<int> closest;
        float least = 2 * SameJunction;
        for (int i = margin[0]; i < way.Count() - margin[1]; i++) {
            const float away = MapDistance(way.samples[i].position, point);
            if (away < least) {
                least = away;
                closest = i;
            }
        }
        return closest;
    }

    // A road that comes round and ends at its own side is cut in two, away from all junctions.
    void CutLoop(int index) {
        constexpr int ShortestLoop = 80;
        Way& way = net.ways[index];
        for (int end : {0, 1}) {
            const auto own = Passes(way, way.Tip(end), {end ? 0 : ShortestLoop, end ? ShortestLoop : 0});
            if (!own || !IsJunction(way.Tip(end))) continue;
            const int cut = end ? QuietSample(way, *own, way.Count() - 1) : QuietSample(way, 0, *own);
            Way rest = way;
            rest.samples.erase(rest.samples.begin(), rest.samples.begin() + cut);
            rest.ends[0].goesOnAs = index;
            way.samples.resize(cut + 1);
            way.ends[1].goesOnAs = int(net.ways.size());
            net.ways.push_back(std::move(rest));
        }
    }

    int QuietSample(const Way& way, int from, int to) const {
        int best = (from + to) / 2;
        float most = 0;
        for (int i = from; i < to; i += 10) {
            float room = way.samples[i].town ? 0 : FarAway;
            for (const auto& [key, arms] : meetings) {
                if (arms.size() > 2)
                    room = std::min(room, distance(Vec2(key.first, key.second) / 2.f, OnMap(way.samples[i].position)));
            }
            if (room > most) {
                most = room;
                best = i;
            }
        }
        return best;
    }

    void AddRing(Vec3 middle) {
        std::vector<std::pair<int, int>> arms;
        std::vector<float> yaws;
        for (int index = 0; index < int(net.ways.size()); index++) {
            Way& way = net.ways[index];
            for (int end : {0, 1}) {
                if (MapDistance(way.Tip(end), middle) > SameJunction) continue;
                while (MapDistance(way.Tip(end), middle) < RingRadius - 2)
                    way.samples.erase(end ? way.samples.end() - 1 : way.samples.begin());
                arms.emplace_back(index, end);
                yaws.push_back(YawOf(OnMap(way.Tip(end) - middle)));
            }
        }
        if (arms.size() < 3) return;
        net.ways.push_back(Ring(middle, MiddleOfWidestGap(yaws)));
        for (auto [way, end] : arms) net.Join(way, end, int(net.ways.size()) - 1);
    }

    static float MiddleOfWidestGap(std::vector<float> yaws) {
        std::ranges::sort(yaws);
        yaws.push_back(yaws.front() + 360);
        size_t widest = 0;
        for (size_t i = 1; i + 1 < yaws.size(); i++) {
            if (yaws[i + 1] - yaws[i] > yaws[widest + 1] - yaws[widest]) widest = i;
        }
        return (yaws[widest] + yaws[widest + 1]) / 2;
    }

    // Against the clock, as it is driven.
    static Way Ring(Vec3 middle, float seamYaw) {
        const int steps = int(std::lround(2 * Pi * RingRadius / Way::Step));
        Way ring;
        ring.kind = WayKind::Ring;
        for (int i = 0; i <= steps; i++) {
            const Vec2 out = Heading(seamYaw - 360.f * float(i) / float(steps)) * RingRadius;
            ring.samples.push_back({.position = middle + AtHeight(out, 0), .town = true, .kmh = 25});
        }
        ring.RenewDirections();
        return ring;
    }

    // The way that runs through a junction, and its sample there. An arm that ends there may pass near by too.
    std::optional<std::pair<int, int>> ThroughWay(Vec3 junction, int except) const {
        std::optional<std::pair<int, int>> through;
        float least = FarAway;
        for (int index = 0; index < int(net.ways.size()); index++) {
            const auto sample = index == except ? std::nullopt : Passes(net.ways[index], junction, {15, 15});
            const float away = sample ? MapDistance(net.ways[index].samples[*sample].position, junction) : FarAway;
            if (away < least) {
                least = away;
                through = {index, *sample};
            }
        }
        return through;
    }

    void JoinAtJunction(int index, int end) {
        Way& way = net.ways[index];
        const Vec3 tip = way.Tip(end);
        const auto through =
            way.ends[end].opensInto == NoWay && IsJunction(tip) ? ThroughWay(tip, index) : std::nullopt;
        if (!through) return;
        const auto [target, meeting] = *through;
        // The through road was smoothed and may pass beside the table's point.
        const Sample& there = net.ways[target].samples[meeting];
        const Vec2 shift = OnMap(there.position - tip);
        const int moved = std::min(way.Count() - 1, 60);
        for (int i = 0; i < moved; i++)
            way.FromEnd(end, i).position += AtHeight(shift * (1 - Smooth(0, float(moved), float(i))), 0);
        way.RenewDirections();
        if (there.highway < 0.5f && std::abs(dot(way.FromEnd(end, 0).ahead, there.ahead)) > SharpFork) Narrow(way, end);
        net.Join(index, end, target);
        AddMergingLane(net.ways[target], meeting, way.FromEnd(end, std::min(12, moved)).position);
    }

    // A highway that runs into a narrower road at a sharp angle would swallow it, so it becomes a road first.
    static void Narrow(Way& way, int end) {
        constexpr int NarrowFor = 24, WideFrom = 56;  // samples
        for (int i = 0; i < std::min(way.Count(), WideFrom); i++)
            way.FromEnd(end, i).highway *= Smooth(NarrowFor, WideFrom, float(i));
    }

    static void AddMergingLane(Way& highway, int meeting, Vec3 onSideRoad) {
        constexpr int Reach = 50, FullWithin = 34;  // samples
        const Sample at = highway.samples[meeting];
        if (at.town || at.highway < 0.9f) return;
        const bool right = dot(OnMap(onSideRoad - at.position), RightOf(at.ahead)) > 0;
        for (int i = std::max(0, meeting - Reach); i <= std::min(highway.Count() - 1, meeting + Reach); i++) {
            float& extra = highway.samples[i].extraLane[right];
            if (!highway.samples[i].tunnel)
                extra = std::max(extra, 3.5f * (1 - Smooth(FullWithin, Reach, float(std::abs(i - meeting)))));
        }
    }

    const Country& country;
    RoadNet& net;
    std::vector<Stretch> stretches;
    std::map<std::pair<long, long>, std::vector<Arm>> meetings;
    std::vector<Vec3> roundabouts;
};

}  // namespace

void LayMainRoads(const Country& country, RoadNet& net) { Layout(country, net).Run(); }

}  // namespace content::world
