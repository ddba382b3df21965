#include "content/world/plan/country/Ground.h"

namespace content::world {
namespace {

constexpr float LotSight = 60;
constexpr float BelowAsphalt = 0.14f;
constexpr float SeaBed = -8;

// The lesser of two heights, rounded over `round` metres where they meet.
float SoftMin(float a, float b, float round) {
    const float close = round > 0.01f ? std::max(0.f, round - std::abs(a - b)) / round : 0;
    return std::min(a, b) - close * close * round / 4;
}

float Ridges(Vec2 point, int octaves) { return 1 - 3.2f * std::abs(Hills(point, octaves)); }

// What the table is too coarse for: a little unevenness everywhere, crags on slopes, peaks on the heights.
float Relief(const Country& country, Vec2 point, float height) {
    const Vec2 world = country.InWorld(point);
    const float roughness = country.Roughness(point), slope = country.Slope(point);
    float relief = (0.8f + 5 * roughness) * Hills(world / 150.f, 3);
    relief += (0.5f + 13 * roughness) * (Hills(world / 330.f + 11.f, 2) + 0.12f);
    if (slope > 0.1f)
        relief += std::min(slope, 0.8f) * 70 * Smooth(0.1f, 0.35f, slope) * Ridges(world / 520.f + 7.f, 5);
    if (height > 260) {
        const float peaks =
            60 * Smooth(260, 460, height) + 170 * Smooth(420, 700, height) * (1 - country.NearSpecialRoad(point));
        relief += peaks * Ridges(world / 1100.f + 3.f, 6);
    }
    return relief;
}

// Table mountains keep their distance from roads by their outline, so that their cliffs stay ragged there too.
float DunesAndMesas(const Biome& biome, Vec2 world, float open) {
    float mesa = Hills(world / 1300.f + 21.f, 4);
    mesa = glm::mix(std::min(mesa, 0.f), mesa, open) + 0.06f * Ridges(world / 110.f, 3) * open;
    float height = 13 * Smooth(0.12f, 0.26f, mesa) + 22 * Smooth(0.26f, 0.275f, mesa) + 5 * Smooth(0.275f, 0.33f, mesa);
    height += 14 * Smooth(0.33f, 0.34f, mesa) + 30 * Smooth(0.43f, 0.445f, mesa);
    if (biome.HasDunes()) {
        const float crest = 1 - 2.2f * std::abs(Hills(world / 260.f + Vec2(3, 9), 3));
        height += open * 11 * std::max(0.f, crest) * Smooth(-0.2f, 0.3f, Hills(world / 900.f, 2));
    }
    return height;
}

float FreeCountry(const Country& country, Vec2 point, float toWorks, const Shore& shore) {
    float height = country.Height(point);
    const float inTown = country.InTown(point), clear = std::min(toWorks, shore.away + 20);
    const float wild = Smooth(6, 80, clear) * Smooth(0.5f, 7, height) * (1 - 0.9f * Smooth(0, 0.12f, inTown));
    if (wild > 0) height += wild * Relief(country, point, height);
    const Biome& biome = country.BiomeAt(point);
    const float open = Smooth(38, RoadNet::Sight, clear) * Smooth(2, 12, height) * (1 - Smooth(0, 0.1f, inTown));
    if (biome.IsDesert() && open > 0) height += DunesAndMesas(biome, country.InWorld(point), open * open);
    return height;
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
        Lower(height + rise + (town ? 0 : Crags(beyond)), beyond);
        const float weight = 1 / (0.05f + beyond * beyond);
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

Vec3 OpenGroundColour(const Biome& biome, Vec2 world, float patches) {
    Vec3 colour = mix(Hex(biome.ground[0]), Hex(biome.ground[1]), Smooth(-0.35f, 0.35f, patches));
    if (!biome.IsDesert()) {  // the light nearly doubles it, and greens would shout
        const Vec3 grey = dot(colour, Vec3(0.33f)) * Vec3(1.08f, 1, 0.8f);
        colour = mix(colour, grey, biome.woods > 0.55f ? 0 : 0.22f) * 0.84f;
    }
    colour = mix(colour, Hex(biome.dry), 0.5f * Smooth(0.1f, 0.45f, Hills(world / 90.f + 9.f, 2)));
    return biome.IsDesert() ? colour * Vec3(0.82f, 0.7f, 0.58f) : colour;
}

// What gives each special road its name lies all around it.
Vec3 SpecialGround(const Place& road) {
    constexpr std::pair<std::string_view, uint32_t> Grounds[] = {{"Frozen", 0xDCE4F0},   {"Marble", 0xB2AA9A},
                                                                 {"CoalMine", 0x48443F}, {"Mine", 0x96603E},
                                                                 {"Volcano", 0x3E3432},  {"Mountain", 0x7E7A72}};
    return Hex(std::ranges::find(Grounds, road.id, &std::pair<std::string_view, uint32_t>::first)->second);
}

// Yards and squares of an inner city; further from the streets lie parks.
float Paved(const Country& country, Vec2 point, float toRoad) {
    if (toRoad > 52 || country.InTown(point) < 0.3f || !country.NearestTown(point).IsCity()) return 0;
    return Smooth(0.36f, 0.46f, country.InTown(point)) * (1 - Smooth(26, 44, toRoad));
}

}  // namespace

float GroundHeight(const Cell& cell, Vec2 point, float step) {
    const RoadNet::Found roads = cell.roads.Near(point, RoadNet::Sight, {});
    const Lot* lot = cell.NearestLot(point, LotSight);
    float toWorks = lot ? lot->plot.Away(point) * RoadNet::Sight / LotSight : RoadNet::Sight;
    for (const NearWay& near : roads) toWorks = std::min(toWorks, near.edge);

    const Shore shore = cell.country.ShoreAt(point);
    float height = WithRiverBed(FreeCountry(cell.country, point, toWorks, shore), shore, step);
    if (roads.count > 0 || lot) {
        Banks banks(cell.country.InWorld(point), step, LevelWidth(cell.roads, point, step));
        for (const NearWay& near : roads) banks.Add(near);
        if (lot) banks.AddSurface(lot->plot.Away(point), lot->plot.height, false);
        height = banks.Clamp(height);
    }
    return std::max(SeaBed, WithHarbourBasin(cell, point, height, step));
}

GroundCover CoverAt(const Cell& cell, Vec3 position, Vec3 normal) {
    const Country& country = cell.country;
    const Vec2 point = OnMap(position), world = country.InWorld(point);
    const Biome& biome = country.BiomeAt(point);
    const bool desert = biome.IsDesert();
    const float patches = Hills(world / 200.f + 40.f, 3), woods = desert ? -1 : country.Woods(point);
    const float watered = desert ? country.Watered(point) : 0;

    GroundCover cover;
    cover.clearance = RoadNet::Sight;
    for (const NearWay& near : cell.roads.Near(point, RoadNet::Sight, {})) {
        const float pavement = near.sample.town ? cell.roads.ways[near.way].Pavement() : 0;
        if (near.sample.depth < 16) cover.clearance = std::min(cover.clearance, near.edge - pavement);
    }
    for (uint16_t index : cell.roads.MouthsNear(point)) {
        if (cover.clearance < 10 && cell.roads.mouths[index].Covers(point)) cover.clearance = -4;
    }
    const float paved = Paved(country, point, cover.clearance);
    if (const Lot* lot = cell.NearestLot(point, LotSight)) {
        const Vec2 outside = abs(lot->plot.ToOwn(point)) - lot->plot.half;
        cover.clearance = std::min(cover.clearance, std::max(outside.x, outside.y));
    }

    const float bare = std::max(1 - Smooth(0.7f, 0.86f, normal.y),
                                Smooth(biome.snowLine - 130, biome.snowLine - 20, position.y + 60 * patches));
    const float beach = (1 - Smooth(1.2f, 3.2f, position.y)) * Smooth(0.7f, 0.9f, normal.y);
    Vec3 colour = mix(OpenGroundColour(biome, world, patches), Hex(0x74884A), 0.8f * watered);
    colour *= mix(Vec3(1), Vec3(0.58f, 0.66f, 0.56f), Smooth(-0.03f, 0.05f, woods));
    colour = mix(colour, Hex(desert ? 0xB8A684 : 0x88847A), 0.9f * paved);
    colour = mix(colour, Hex(biome.rock) * (desert ? Vec3(0.85f, 0.6f, 0.48f) : Vec3(1)), bare);
    float special = 0;
    for (const Town& road : country.SpecialRoads()) {
        const float share = 1 - Smooth(0.85f, 1.25f, road.Outskirts(point) + 0.5f * patches);
        colour = mix(colour, SpecialGround(*road.place) * (1 + 0.3f * patches), 0.92f * share);
        special = std::max(special, share);
    }
    cover.colour = mix(colour, Hex(desert ? 0xD9BC8A : 0xC9B88C), beach);
    cover.grass = (1 - std::max({bare, beach, paved, special})) * (desert ? 0.15f + 0.7f * watered : 1);

    const float share = desert ? 0.95f * Smooth(0.3f, 0.5f, watered) : biome.fields;
    cover.tilled = share * (1 - Smooth(-0.01f, 0.06f, woods)) * Smooth(0.965f, 0.985f, normal.y) *
                   (1 - std::max(bare, special)) * (1 - Smooth(0, 0.06f, country.InTown(point))) *
                   Smooth(7, 13, cover.clearance) * Smooth(3, 4, position.y);
    cover.clearance = std::min(cover.clearance, country.ShoreAt(point).away - 5);
    return cover;
}

}  // namespace content::world
