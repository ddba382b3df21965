// What stands along roads outside the towns: posts, chevrons, poles, telephones, and the lamps of bridges and tunnels.
#include "content/world/plan/country/Ground.h"
#include "content/world/plan/roads/RoadStyle.h"
#include "content/world/plan/roads/Wayside.h"

namespace content::world {
namespace {

// What makes a special road look its name.
struct Scenery {
    std::string_view road;
    const char* marker;
    int markerEvery;  // samples
    // Null leaves out what stands beside or across, but the marker and what stands at the edge are
    // put without a test, so each row needs both.
    const char *atTheEdge, *beside, *across;
    int pieces = 1;              // of what stands across, 12 m apart
    uint32_t colour = 0xFFFFFF;  // of what is mined
};

constexpr Scenery Sceneries[] = {{"Mountain", "snow pole", 6, "rockfall", nullptr, "gallery", 3},
                                 {"Marble", "post", 12, "drums", "quarry face", nullptr},
                                 {"CoalMine", "drums", 30, "rockfall, black", nullptr, "conveyor", 1, 0x1C1B1B},
                                 {"Mine", "drums", 30, "rockfall, red", nullptr, "conveyor", 1, 0x70391F},
                                 {"Frozen", "snow pole", 6, "pack ice", nullptr, nullptr},
                                 {"Volcano", "post", 12, "rockfall, black", "lava vent", nullptr}};

// Furnishes one side of one way. Both loops set along before they call a helper, because HasRoom
// and the bend tests read the place from there and not from the sample they are given.
class Verge : Wayside {
public:
    using Wayside::Wayside;

    /// Before anything else, which then leaves it room.
    void SpanRoad() {
        // Samples lie 4 m apart, so places are tried 160 m along the way and then every 440 m. One
        // that fails is skipped, not shifted.
        for (int i = 40; i + 2 < way.Count(); i += 110) {
            const Sample& sample = way.samples[i];
            along = float(i) * Way::Step;
            if (sample.town || sample.tunnel || sample.bridge || sample.unpaved <= 0.5f || !IsClosed(along)) continue;
            const Scenery& scenery = SceneryAt(sample);
            // A negative distance counts back inwards over the road, so the second test looks
            // towards the other side. Both must have room.
            if (scenery.across && HasRoom(sample, 8, 30) && HasRoom(sample, -16, 30)) Span(scenery, i);
        }
    }

    void Furnish() {
        for (int i = 2; i + 2 < way.Count(); i++) {
            const Sample& sample = way.samples[i];
            along = float(i) * Way::Step;
            if (sample.town || !IsClosed(along)) continue;
            // The order decides where kinds overlap: an unpaved bridge goes to FurnishSpecialRoad,
            // which leaves it bare, and so it gets no lamps.
            if (sample.tunnel)
                FurnishTunnel(i, sample);
            else if (sample.unpaved > 0.5f)
                FurnishSpecialRoad(i, sample);
            else if (!sample.bridge)
                FurnishOpenRoad(i, sample);
            else if (i % 10 == 0)
                Put("lamp", sample, 0.3f, -sample.Side(side));
        }
    }

private:
    // On the right this points against the way's direction, on the left along it, so that traffic
    // on that side sees the front.
    Vec2 Oncoming(const Sample& sample) const { return -sample.ahead * float(side); }

    void Put(std::string model, const Sample& sample, float beyondEdge, Vec2 facing) {
        const Vec3 position = way.Beside(sample, side, beyondEdge);
        if (!IsOnAnotherWay(position)) cell.things.push_back({std::move(model), position, YawOf(facing)});
    }

    void FurnishOpenRoad(int i, const Sample& sample) {
        if (i % 12 == 0 && !sample.guardRail[side == Right]) Put("post", sample, 1.1f, -Oncoming(sample));
        // The product is negative on just one side of a bend, so only that side gets chevrons.
        // Highways mark gentler bends too: a value of -1/300 passes the limit of -1/330 but not
        // that of -1/230.
        if (i % 6 == 3 && way.Turn(along) * float(side) < (sample.highway > 0.5f ? -1 / 330.f : -1 / 230.f))
            Put(SignName(cell.country, sample.position, "chevron"), sample, 1.8f, Oncoming(sample));
        if (sample.highway > 0.97f && i % 300 == 150) Put("telephone", sample, 1.9f, -sample.Side(side));
        if (side == Right && i % 175 == 80) Put("milestone", sample, 1.7f, Oncoming(sample));
        if (side == Left && i % 11 == 0 && sample.highway == 0) AddPole(sample);
    }

    void FurnishTunnel(int i, const Sample& sample) {
        if (sample.depth < 12) return;
        const Vec3 ceiling = sample.Aside(float(side) * way.Outer(sample, side) * 0.42f, Way::Headroom - 0.9f);
        // The sides are four samples out of step, so lamps alternate between left and right every
        // 16 m, with 32 m between those on one side.
        if (i % 8 == (side == Right ? 0 : 4)) cell.things.push_back({"tunnel lamp", ceiling});
        if (i % 48 == 21)
            cell.things.push_back(
                {"tunnel fan", sample.Aside(float(side) * 0.9f, Way::Headroom - 0.9f), YawOf(sample.ahead)});
        if (i % 24 == 7) Put("escape door", sample, 0.97f, -sample.Side(side));
    }

    const Scenery& SceneryAt(const Sample& sample) const {
        return *std::ranges::find(Sceneries, SpecialRoadAt(cell.country, sample.position).id, &Scenery::road);
    }

    void FurnishSpecialRoad(int i, const Sample& sample) {
        const Scenery& scenery = SceneryAt(sample);
        if (sample.bridge || sample.roofed) return;
        // Each markerEvery in the table is a multiple of 6, so no marker falls on a remainder of 3
        // and is lost to a chevron. With 9, some would vanish in bends.
        if (i % 6 == 3 && way.Turn(along) * float(side) < -1 / 110.f)
            Put(SignName(cell.country, sample.position, "chevron"), sample, 1.6f, Oncoming(sample));
        else if (i % scenery.markerEvery == 0)
            Put(scenery.marker, sample, 1.2f, Oncoming(sample));

        if (scenery.beside && i % 16 == (side == Right ? 0 : 8) && dice.Chance(0.6f) && HasRoom(sample, 12, 9))
            Put(scenery.beside, sample, 3.2f, Oncoming(sample));
        else if (i % 6 == 1 && dice.Chance(0.27f) && IsStraight(along) && HasRoom(sample, 3, 2))
            Put(scenery.atTheEdge, sample, 1.1f, Oncoming(sample));
    }

    // No mouth, lot or bridge is near, and the ground lies about as high as the road.
    bool HasRoom(const Sample& sample, float beyondEdge, float reach) const {
        const Vec3 point = way.Beside(sample, side, beyondEdge);
        const bool opens = way.IsOpen(Left, along, 40) || way.IsOpen(Right, along, 40);
        // Only a drop is limited: ground 3 m below the road passes, 5 m below fails, and higher
        // ground passes at any height.
        return !opens && !way.At(along - 30).bridge && !way.At(along + 30).bridge &&
               !cell.IsBuiltOn({OnMap(point), Vec2(reach)}, 0) && GroundHeight(cell, OnMap(point)) > point.y - 4;
    }

    void Span(const Scenery& scenery, int first) {
        for (int piece = 0; piece < scenery.pieces; piece++) {
            const Sample sample = way.At(float(first + 3 * piece - 3) * Way::Step);
            cell.things.push_back({scenery.across, sample.position, YawOf(sample.ahead), Hex(scenery.colour)});
            cell.Occupy({OnMap(sample.position), {scenery.pieces > 1 ? 8 : 36, 6}, sample.ahead});
        }
        // A single piece does not roof the road, so it is furnished beneath as usual. Under
        // several, the samples are marked and FurnishSpecialRoad puts nothing there.
        if (scenery.pieces == 1) return;
        const int reach = 3 * scenery.pieces / 2;
        for (int i = first - reach; i <= first + reach; i++) cell.roads.ways[index].samples[i].roofed = true;
    }

    void AddPole(const Sample& sample) {
        const Vec2 point = OnMap(way.Beside(sample, side, 8));
        if (!cell.IsFree({point, Vec2(1)}, 4, 1)) return;
        const Spot pole{AtHeight(point, GroundHeight(cell, point)), YawOf(sample.ahead)};
        // Poles are tried every 44 m, so on a straight road one missing pole leaves a gap of 88 m
        // and the line goes on, while two leave 132 m and a new line begins. The last pole may
        // belong to the way furnished before.
        if (cell.powerLines.empty() || distance(cell.powerLines.back().back().position, pole.position) > 95)
            cell.powerLines.emplace_back();
        cell.powerLines.back().push_back(pole);
        cell.things.push_back({"pole", pole.position, pole.yaw});
        cell.Occupy({point, Vec2(2)});
    }

    float along = 0;
};

}  // namespace

void FurnishOpenRoads(Cell& cell) {
    for (int way = 0; way < int(cell.roads.ways.size()); way++) {
        // Relies on the order of the enum: kinds after Special get nothing.
        if (cell.roads.ways[way].kind > WayKind::Special) continue;
        // Once is enough, as a span covers both sides. It has to come before Furnish, which reads
        // the roofed marks and the occupied ground.
        Verge(cell, way, Right).SpanRoad();
        for (int side : BothSides) Verge(cell, way, side).Furnish();
    }
}

}  // namespace content::world
