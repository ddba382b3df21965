#include "content/backdrops/Roadside.h"

#include "content/kit/Kit.h"
#include "content/world/models/country/Trees.h"
#include "engine/render/Shapes.h"

namespace content {
namespace {

using world::Detail;

constexpr float middle = -1.8f;  // of the road, from the lane
constexpr float halfWidth = 4.4f;

struct Scatter {
    int count;
    float nearest, furthest;  // from the edge of the road
    float from, to;           // along it
    float smallest, largest;
};

void Strew(Mesh& plants, const Mesh& plant, const Scatter& scatter, uint32_t seed) {
    for (int i = 0; i < scatter.count; ++i, seed += 7) {
        const float side = i % 2 == 0 ? 1 : -1;
        const float x = middle + side * (halfWidth + Lerp(scatter.nearest, scatter.furthest, Chance(seed)));
        const Vec3 foot(x, -0.05f, Lerp(scatter.from, scatter.to, Chance(seed + 1)));
        Mesh one = plant;
        for (MeshPoint& point : one.vertices) point.color *= 0.75f + 0.5f * Chance(seed + 2);
        plants.Add(one, At(foot, 360 * Chance(seed + 3)) *
                            Scaled(Vec3(Lerp(scatter.smallest, scatter.largest, Chance(seed + 4)))));
    }
}

Mesh Woods() {
    Mesh plants;
    Strew(plants, world::FirTree(Detail::Near), {26, 14, 34, -150, -40, 0.8f, 1.2f}, 100);
    Strew(plants, world::LeafTree(Detail::Near), {44, 12, 70, -260, -70, 0.8f, 1.2f}, 2000);
    Strew(plants, world::LeafTree(Detail::Middle), {300, 10, 220, -700, -240, 0.9f, 1.5f}, 4000);
    Strew(plants, world::Bush(Detail::Near), {70, 4, 14, -140, -8, 0.5f, 1.1f}, 9000);
    Strew(plants, world::Tuft(Greenery::Grass, {1, 0.55f}, Hex(0x74843E)), {5000, 0.3f, 12, -60, 12, 0.3f, 0.7f},
          20000);
    // These frame the picture at its right.
    plants.Add(world::LeafTree(Detail::Near), At({-14.5f, 0, -15}, 40));
    plants.Add(world::BirchTree(Detail::Near), At({-15, 0, -38}, 200));
    return plants;
}

Mesh Palms() {
    Mesh plants;
    Strew(plants, world::PalmTree(Detail::Near), {34, 6, 50, -260, -16, 0.8f, 1.2f}, 100);
    Strew(plants, world::Bush(Detail::Near), {50, 3, 40, -160, 0, 0.3f, 0.6f}, 9000);
    return plants;
}

Mesh Posts() {
    const Mesh post = world::PropNamed("post").At(Detail::Near).mesh;
    Mesh posts;
    for (float z = 2; z > -300; z -= 25)
        for (const float side : {-1.0f, 1.0f}) posts.Add(post, At({middle + side * (halfWidth + 0.9f), 0, z}));
    return posts;
}

}  // namespace

void PlantRoadside(Object& lane, bool dry) {
    AddShape(&lane, ToMeshData(dry ? Palms() : Woods()), Vec3(0), "Plant");
    AddShape(&lane, ToMeshData(Posts()));
}

}  // namespace content
