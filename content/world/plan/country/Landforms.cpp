#include "content/world/plan/country/Landforms.h"

#include "content/world/plan/roads/RoadNet.h"

namespace content::world {
namespace {

constexpr Vec2 CraterFromRoad(50, 1570);

// Like Ridges, but small ridges branch off the large ones, as water carves them. About -0.5 to 1.
float Crests(Vec2 point, int octaves) {
    const glm::mat2 turnAndDouble(1.7f, 1.25f, -1.25f, 1.7f);
    float sum = -0.45f, size = 0.8f, carried = 1;
    for (int octave = 0; octave < octaves; octave++) {
        const float ridge = std::max(0.f, 1 - 1.25f * std::abs(Noise(point)));
        sum += size * carried * ridge * ridge;
        carried = std::min(1.f, 0.25f + ridge);
        size *= 0.45f;
        point = turnAndDouble * point + 17.f;
    }
    return sum;
}

// A little unevenness everywhere, spurs on slopes, peaks on the heights.
float Relief(const Country& country, Vec2 point, float height) {
    const Vec2 world = country.InWorld(point);
    const float roughness = country.Roughness(point), slope = country.Slope(point);
    const float seaView = glm::mix(0.25f, 1.f, Smooth(600, 1100, country.FromSea(point)));
    float relief = (1.2f + 7 * roughness) * Hills(world / 150.f, 3);
    relief += (0.5f + 22 * roughness) * (Hills(world / 330.f + 11.f, 2) + 0.12f);
    relief *= seaView;
    if (slope > 0.1f)
        relief += std::min(slope, 0.8f) * 85 * Smooth(0.1f, 0.35f, slope) * Crests(world / 480.f + 7.f, 4);
    if (height > 260) {
        const float peaks =
            70 * Smooth(260, 460, height) + 230 * Smooth(420, 700, height) * (1 - country.NearSpecialRoad(point));
        relief += peaks * Crests(world / 1150.f + 3.f, 5);
    }
    return relief;
}

// Knolls of bare stone, through which a road has to be cut.
float Outcrops(const Country& country, Vec2 point) {
    const float stony = Smooth(0.28f, 0.55f, country.Roughness(point));
    if (stony == 0) return 0;
    const Vec2 world = country.InWorld(point);
    const float knoll = Hills(world / 190.f + 91.f, 3) - 0.42f + 0.14f * stony;
    const float slope = Smooth(0, 0.3f, knoll), ribs = 8 * Ridges(world / 42.f, 2) * slope * (1 - slope);
    return stony * (9 * slope + 30 * std::max(0.f, knoll) + ribs);
}

// They keep their distance from roads by their outline, so that their cliffs stay ragged there too.
float Mesas(Vec2 world, float rarity, float open) {
    struct Tier {
        float from, to, height;  // slopes of rubble and cliffs take turns
    };
    constexpr Tier Tiers[] = {{0.02f, 0.16f, 20},  {0.16f, 0.18f, 30}, {0.18f, 0.25f, 10},
                              {0.25f, 0.265f, 34}, {0.36f, 0.4f, 8},   {0.4f, 0.415f, 32}};
    float mesa = Hills(world / 820.f + 21.f, 3) - rarity;
    mesa = glm::mix(std::min(mesa, 0.f), mesa, open) + 0.05f * (Ridges(world / 95.f, 2) - 0.5f) * open;
    float height = 0;
    for (const Tier& tier : Tiers) height += tier.height * Smooth(tier.from, tier.to, mesa);
    return height;
}

// The wind lays a long slope before each crest, and lets the sand fall steeply behind it.
float Dunes(Vec2 world) {
    constexpr float Crest = 0.7f;
    const float wave = glm::fract(dot(world, Vec2(0.8f, 0.6f)) / 135 + 1.5f * Hills(world / 240.f + Vec2(3, 9), 2));
    const float side = wave < Crest ? wave / Crest : (1 - wave) / (1 - Crest);
    return side * std::sqrt(side) * (9 + 11 * Smooth(-0.3f, 0.4f, Noise(world / 330.f + 5.f)));
}

float DesertForms(const Country& country, Vec2 point, float clear) {
    const Vec2 world = country.InWorld(point);
    const float dry = 1 - country.Watered(point), foot = 38 + 30 * Noise(world / 55.f);
    const float open = Smooth(std::clamp(foot, 24.f, 66.f), RoadNet::Sight, clear) * dry;
    if (!country.BiomeAt(point).HasDunes()) return Mesas(world, 0, open * open);
    return std::max(Mesas(world, 0.22f, open * open), Dunes(world) * Smooth(8, 60, clear) * dry);
}

// Behind a strip of beach the land rises at once, and then hardly any more.
float ChalkCliffs(Vec2 world, float height) {
    return Smooth(2.2f, 2.6f, height + 0.7f * Hills(world / 120.f, 3)) * 52 * (1 - Smooth(4, 22, height));
}

float VolcanoCone(const Country& country, Vec2 point) {
    constexpr float Rim = 95, Foot = 720, Height = 250;
    const float away = FromCrater(country, point);
    if (away > Foot) return 0;
    const float flank = std::min(1.f, (Foot - away) / (Foot - Rim));
    return Height * flank * std::sqrt(flank) - 60 * (1 - Smooth(0.4f * Rim, Rim, away));
}

}  // namespace

float Ridges(Vec2 point, int octaves) { return 1 - 3.2f * std::abs(Hills(point, octaves)); }

std::optional<Vec2> CraterOf(const Country& country) {
    for (const Town& road : country.SpecialRoads())
        if (road.place->id == "Volcano") return OnMap(road.middle) + CraterFromRoad;
    return std::nullopt;
}

float FromCrater(const Country& country, Vec2 point) {
    const std::optional<Vec2> crater = CraterOf(country);
    return crater ? distance(point, *crater) : FarAway;
}

float FreeHeight(const Country& country, Vec2 point, float clear) {
    const float table = country.Height(point), inTown = country.InTown(point);
    const float outOfTown = 1 - Smooth(0, 0.1f, inTown), inland = Smooth(2, 12, table);
    const float wild = Smooth(6, 80, clear) * Smooth(0.5f, 7, table) * (1 - 0.9f * Smooth(0, 0.12f, inTown));
    float height = table + (wild > 0 ? wild * (Relief(country, point, table) + VolcanoCone(country, point)) : 0);
    if (outOfTown == 0 || table < 0) return height;

    const Biome& biome = country.BiomeAt(point);
    if (biome.HasChalkCliffs())
        height += outOfTown * Smooth(45, 75, clear) * ChalkCliffs(country.InWorld(point), table);
    const float forms =
        biome.IsDesert() ? DesertForms(country, point, clear)
                         : Smooth(4, 12, clear) * Smooth(600, 1000, country.FromSea(point)) * Outcrops(country, point);
    return height + outOfTown * inland * forms;
}

float WithBenches(const Country& country, Vec2 point, float height) {
    constexpr float Bench = 11;
    for (const Town& road : country.SpecialRoads()) {
        const float dug = 1 - Smooth(0.9f, 1.1f, road.Outskirts(point));
        if (dug == 0 || (road.place->id != "Marble" && !road.place->id.ends_with("Mine"))) continue;
        const float benches = height / Bench, cut = std::floor(benches) + Smooth(0.4f, 0.6f, glm::fract(benches));
        return glm::mix(height, cut * Bench, dug);
    }
    return height;
}

}  // namespace content::world
