#include "content/world/plan/country/Ground.h"

#include "content/world/plan/country/Landforms.h"

namespace content::world {
namespace {

constexpr float BelowAsphalt = 0.14f;
constexpr float SeaBed = -8;
constexpr float Pavement = 4;  // its usual width

// The lesser of two heights, rounded over `round` metres where they meet.
float SoftMin(float a, float b, float round) {
    const float close = round > 0.01f ? std::max(0.f, round - std::abs(a - b)) / round : 0;
    return std::min(a, b) - close * close * round / 4;
}

float WithRiverBed(float height, const Shore& shore, float step) {
    if (shore.away > 60) return height;
    const float bed = std::min(height, shore.level - 0.8f - 3 * Smooth(0, 25, -shore.away) - step * 0.05f);
    const float bank = shore.level + 0.9f + 0.25f * std::max(0.f, shore.away - 6);
    const float lowest = shore.level > 0.5f ? bank - 0.5f : -3;  // a river at sea level may open into the sea
    const float banked = std::clamp(height, lowest, std::max(lowest, bank + 3 + 0.5f * shore.away));
    return glm::mix(bed, glm::mix(banked, height, Smooth(35, 60, shore.away)), Smooth(0, 7, shore.away));
}

// The lowest and the highest ground that the roads and lots around one point allow.
class Banks {
public:
    Banks(Vec2 world, float meshStep, float levelWidth) : step(meshStep), level(levelWidth) {
        wobble = 0.35f * Hills(world / 60.f + 5.f, 3);  // straight banks look like plastic
        crags = Ridges(world / 37.f, 3);
    }

    void Add(const NearWay& near) {
        if (near.sample.depth > Way::Step + 0.5f) {
            AddTunnelLid(near);
        } else if (near.sample.bridge) {
            const float beyond = std::max(0.f, near.edge - level);
            Lower(near.height - 1.6f + Rise(beyond), beyond);
        } else {
            AddSurface(near.edge, near.height, near.sample.town);
        }
    }

    void AddSurface(float edge, float surface, bool town) {
        const float beyond = std::max(0.f, edge - level), height = surface - BelowAsphalt - 0.03f * step;
        const float rise =
            town ? 0.03f * beyond + Rise(std::max(0.f, beyond - 24)) : Rise(beyond);  // houses want it level
        Raise(height - rise, beyond);
        Lower(height + rise + (town ? 0 : Cutting(beyond)), beyond);
        const float away = std::max(0.f, edge - (town ? Pavement : 0)), weight = 1 / (0.05f + away * away);
        weightedHeights += weight * height;
        weights += weight;
        if (edge < 0.8f + step / 2) belowAsphalt = std::min(belowAsphalt, height);
    }

    float Clamp(float height) const {
        if (low > high)  // two roads contradict each other: the nearer one counts more
            return std::min(belowAsphalt, weights > 0 ? weightedHeights / weights : high);
        return std::min(belowAsphalt, SoftMin(-SoftMin(-height, -low, lowRound), high, highRound));
    }

private:
    float Rise(float beyond) const { return (0.5f + wobble * Smooth(2, 20, beyond) + 0.006f * beyond) * beyond; }
    float Crags(float beyond) const { return 4.5f * Smooth(6, 22, beyond) * crags; }  // deep cuttings break into rock

    float Cutting(float beyond) const { return std::max(0.f, beyond - 2.5f) + Crags(beyond); }

    // Earth above the tube; over the portal the hill rises by and by, so that the portal always covers the step.
    void AddTunnelLid(const NearWay& near) {
        const float beyond = std::max(0.f, near.edge - 4), inside = std::max(0.f, near.sample.depth - 12);
        if (near.edge < 30) Raise(near.height + 10.5f - 0.7f * beyond, 0);
        const float hill = (0.5f + 0.0035f * inside) * inside + (0.7f + 0.008f * beyond) * beyond;
        Lower(near.height + 11.5f + hill + 1.6f * Crags(inside + beyond), inside + beyond);
    }

    void Raise(float height, float beyond) {
        if (height > low) lowRound = std::min(5.f, 0.35f * beyond);
        low = std::max(low, height);
    }

    void Lower(float height, float beyond) {
        if (height < high) highRound = std::min(5.f, 0.35f * beyond);
        high = std::min(high, height);
    }

    float step, level, wobble, crags;
    float low = -FarAway, high = FarAway, lowRound = 0, highRound = 0;
    float belowAsphalt = FarAway, weightedHeights = 0, weights = 0;
};

// How far the ground stays level beside the asphalt; further in the corners of a junction.
float LevelWidth(const RoadNet& roads, Vec2 point, float step) {
    float width = std::max(3.5f, step * 1.3f);
    for (uint16_t index : roads.MouthsNear(point)) {
        const Mouth& mouth = roads.mouths[index];
        const float reach = roads.ways[mouth.way].ends[mouth.end].cut + 14;
        const float inside = 1 - Smooth(reach * 0.7f, reach, distance(point, OnMap(mouth.middle)));
        width = std::max(width, 3.5f + 0.6f * mouth.radius * inside);
    }
    return width;
}

// Ships need deep water in front of a quay, whatever the coast does.
float WithHarbourBasin(const Cell& cell, Vec2 point, float height, float step) {
    for (const Lot& lot : cell.lots) {
        if (lot.kind != LotKind::Quay) continue;
        const float ahead = lot.plot.ToOwn(point).y - lot.plot.half.y;
        const Plot basin{lot.plot.ToMap({0, lot.plot.half.y + 200}), {lot.plot.half.x, 200}, lot.plot.ahead};
        if (ahead > -step && basin.Away(point) < 80)
            height = std::min(height, -4 + 0.6f * std::max(0.f, basin.Away(point) - step));
    }
    return height;
}

}  // namespace

float GroundHeight(const Cell& cell, Vec2 point, float step) {
    const RoadNet::Found roads = cell.roads.Near(point, RoadNet::Sight, {});
    const Lot* lot = cell.NearestLot(point, LotSight);
    float toWorks = lot ? lot->plot.Away(point) * RoadNet::Sight / LotSight : RoadNet::Sight;
    for (const NearWay& near : roads) toWorks = std::min(toWorks, near.edge);

    const Shore shore = cell.country.ShoreAt(point);
    float height = WithRiverBed(FreeHeight(cell.country, point, std::min(toWorks, shore.away + 20)), shore, step);
    if (roads.count > 0 || lot) {
        Banks banks(cell.country.InWorld(point), step, LevelWidth(cell.roads, point, step));
        for (const NearWay& near : roads) banks.Add(near);
        if (lot) banks.AddSurface(lot->plot.Away(point), lot->plot.height, false);
        height = banks.Clamp(height);
    }
    if (step < 20)
        height = glm::mix(height, WithBenches(cell.country, point, height),
                          Smooth(1.3f * step + 4, 1.3f * step + 12, toWorks));
    return std::max(SeaBed, WithHarbourBasin(cell, point, height, step));
}

}  // namespace content::world
