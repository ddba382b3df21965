// Boulders, crags and what wind and rain leave of a hill. They take the first colour.
#include "content/world/models/Rock.h"
#include "content/world/models/country/Families.h"

namespace content::world {

namespace {

Vec3 HeartOf(const RockShape& shape) { return Vec3(shape.lean, 1, 0) * 0.4f * shape.rings.back().y; }

// What lay beyond a crack has fallen off. The last two slope down from a ridge.
Vec3 Split(Vec3 point, const RockShape& shape, int seed) {
    constexpr int Cracks = 7;
    const float radius = shape.rings[0].x, top = shape.rings.back().y;
    const Vec3 heart = HeartOf(shape);
    for (int crack = 0; crack < Cracks; crack++) {
        Dice dice("crack", seed, crack);
        const bool above = crack >= Cracks - 2;
        const float yaw =
            (above ? 180.f : 72.f) * float(crack) + (above ? 60 * float(seed) : 0) + dice.Between(-22, 22);
        const Vec3 away =
            normalize(AtHeight(Heading(yaw) * (above ? 0.62f : 1.f), above ? 1 : dice.Between(-0.1f, 0.7f)));
        const float depth = (above ? 0.6f * top : radius) * (1 - shape.split * dice.Between(above ? 0 : 0.3f, 1));
        point -= away * std::max(dot(point - heart, away) - depth, 0.f);
    }
    return point;
}

}  // namespace

void AddRock(Prop& prop, const RockShape& shape, const Mat4& place, int seed, const Look& look) {
    const float worn = shape.split > 0 ? 0.3f : 0.8f;  // 0 leaves flat faces, 1 a pebble
    const int around = std::max(5, shape.around - 2 * int(prop.detail)), last = int(shape.rings.size()) - 1;
    std::vector<Vec3> points, normals(last * around + 1);
    for (int ring = 0; ring <= last; ring++) {
        for (int column = 0; column < (ring == last ? 1 : around); column++) {
            Dice dice("rock", seed * 64 + column, ring);
            const Vec2 size = shape.rings[ring];
            const float rib = 1 + shape.ragged * (2 * Chance(uint32_t(seed * 64 + column)) - 1);
            const Vec2 out = Heading((float(column) + dice.Between(-0.25f, 0.25f)) * 360 / float(around)) * size.x *
                             rib * (1 + shape.ragged * dice.Between(-0.6f, 0.6f));
            const float height = size.y + size.x * shape.ragged * dice.Between(-0.5f, 0.5f);
            const Vec3 whole = AtHeight(out + Vec2(shape.lean * height, 0), height);
            points.push_back(Placed(place, shape.split > 0 ? Split(whole, shape, seed) : whole));
        }
    }

    const float grain = shape.split > 0 ? 0.16f : 0.06f;
    struct Facet {
        std::array<int, 3> corners;
        Vec3 normal;
        float shade;
    };
    std::vector<Facet> facets;
    for (int ring = 0; ring < last; ring++) {
        const Vec3 heart =
            Placed(place, shape.split > 0 ? HeartOf(shape) : Vec3(shape.lean, 1, 0) * shape.rings[ring].y - Up * 0.01f);
        const float layer = (ring == 0 ? 0.76f : 0.82f) + 0.12f * Chance(uint32_t(seed + 7 * ring));
        const auto add = [&](int a, int b, int c) {
            Vec3 normal = cross(points[b] - points[a], points[c] - points[a]);
            if (dot(normal, points[a] + points[b] + points[c] - 3.f * heart) < 0) normal = -normal;
            for (int corner : {a, b, c}) normals[corner] += normal;
            facets.push_back({{a, b, c}, engine::Normalise(normal), layer + grain * Chance(uint32_t(ring * 17 + a))});
        };
        for (int column = 0; column < around; column++) {
            const int here = ring * around + column, beside = ring * around + (column + 1) % around;
            if (ring + 1 == last) {
                add(here, beside, last * around);
                continue;
            }
            add(here, beside, beside + around);
            add(here, beside + around, here + around);
        }
    }
    for (const Facet& facet : facets) {
        const auto first = uint32_t(prop.mesh.Mark());
        for (int corner : facet.corners)
            prop.mesh.Point(points[corner],
                            engine::Normalise(mix(facet.normal, engine::Normalise(normals[corner]), worn)),
                            {look.color * facet.shade, look.made});
        prop.mesh.Triangle(first, first + 1, first + 2);
    }
}

namespace {

void Boulders(Prop& prop) {
    AddRock(prop, Boulder, Scaled({2.1f, 2.2f, 1.6f}), 1);
    AddRock(prop, Boulder, At({2.4f, 0, 1}, 70) * Scaled({1.2f, 1.1f, 0.9f}), 2);
    if (prop.IsNear()) AddRock(prop, Boulder, At({-1.6f, 0, 1.9f}, 200) * Scaled(Vec3(0.6f)), 3);
    prop.Obstacle({0, 0, 0}, {2, 1.6f, 1.6f});
    prop.mesh.BakeLight(0.6f);
}

// Ribs that break out of a slope.
void Crag(Prop& prop) {
    const RockShape rib{{{3.2f, -5}, {2.8f, 1.5f}, {1.6f, 3.6f}, {0, 4.9f}}, 6, 0.3f, 0.12f, 0.3f};
    AddRock(prop, rib, Scaled({1.2f, 1, 0.8f}), 4);
    if (!prop.IsFar()) AddRock(prop, rib, At({3.2f, -1, 1}, 20) * Scaled(Vec3(0.7f)), 5);
}

void Butte(Prop& prop) {
    const RockShape butte{
        {{30, -6}, {17, 9}, {13.5f, 12}, {13, 22}, {11.5f, 23}, {11.5f, 34}, {12.3f, 35}, {11.5f, 40}, {0, 41}},
        13,
        0.17f};
    const RockShape needle{{{13, -6}, {5, 8}, {3.4f, 18}, {3.8f, 20}, {2.6f, 30}, {0, 31}}, 8, 0.2f};
    AddRock(prop, butte, Scaled({1.5f, 0.9f, 0.95f}), 6);
    AddRock(prop, needle, At({29, 0, 3}), 7);
    prop.Obstacle({0, 0, 0}, {44, 10, 30});
}

// Soft stone that a hard cap has kept from the rain.
void Chimneys(Prop& prop) {
    const RockShape cone{{{4.6f, -2}, {3, 4}, {2, 9}, {1.1f, 13}, {0, 13.2f}}, 9, 0.12f};
    const RockShape cap{{{0.8f, 12.6f}, {2.2f, 13}, {1.1f, 14.8f}, {0, 15.6f}}, 7, 0.15f};
    int seed = 8;
    for (Vec3 one : {Vec3(0, 1.2f, 0), Vec3(8, 0.85f, 3), Vec3(-7, 0.65f, 5)}) {
        const Mat4 place = At({one.x, 0, one.z}) * Scaled(Vec3(one.y));
        AddRock(prop, cone, place, seed++);
        const size_t first = prop.mesh.Mark();
        AddRock(prop, cap, place, seed++);
        for (MeshPoint& point : std::span(prop.mesh.vertices).subspan(first)) point.color *= 0.4f;
        prop.Obstacle({one.x, 0, one.z}, Vec3(5 * one.y));
    }
}

void TermiteHill(Prop& prop) {
    const RockShape spire{{{0.95f, -0.3f}, {0.7f, 0.8f}, {0.52f, 1.9f}, {0.26f, 2.8f}, {0, 3}}, 5, 0.22f};
    const RockShape stump{{{0.95f, -0.3f}, {0.62f, 1.6f}, {0.3f, 2.7f}, {0, 3}}, 5, 0.22f};
    AddRock(prop, spire, Mat4(1), 15);
    for (Vec3 one : {Vec3(0.65f, 0.62f, 0.25f), Vec3(-0.6f, 0.45f, 0.35f)})
        if (prop.IsNear()) AddRock(prop, stump, At({one.x, 0, one.z}) * Scaled(Vec3(0.8f, one.y, 0.8f)), 16);
}

}  // namespace

Mesh LooseStone(Detail) {
    Prop stone;
    AddRock(stone, {{{1, -0.2f}, {0.72f, 0.5f}, {0, 0.68f}}, 6, 0.3f, 0.3f}, Scaled({0.7f, 0.7f, 0.5f}), 0,
            {Vec3(1), Made::Matt});
    return stone.mesh;
}

PropRecipes RockProps() {
    return {{"boulders", 1, Boulders},
            {"crag", 2, Crag},
            {"butte", 4, Butte},
            {"rock chimneys", 3, Chimneys},
            {"termite hill", 1, TermiteHill}};
}

}  // namespace content::world
