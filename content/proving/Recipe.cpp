// Bakes the proving ground as one template: a landscape with its colliders, and cones to knock over.
#include "content/kit/ModelAssets.h"
#include "content/proving/Course.h"
#include "content/tables/Layers.h"
#include "content/world/cells/CellColliders.h"
#include "content/world/cells/CellLandscape.h"
#include "content/world/models/Prop.h"
#include "engine/object/Jobs.h"
#include "engine/render/Material.h"

namespace content::proving {

using namespace world;

namespace {

constexpr int RootLevel = 6, Squares = GroundPatch::Squares;
constexpr float GrassBelowRoad = 0.14f;
// Must hold all the paving: roads and verges stay within 157 m in x and 247 m in z. Inside it the
// ground follows RoadHeight exactly.
constexpr vec2 HalfSite{185, 265};

/// Metres beyond the level site.
float Beyond(vec2 point) { return length(max(abs(point) - HalfSite, 0.0f)); }

// On the site both terms are zero, so the grass lies 0.14 m under the roads. Outside, rolling
// ground grows over the first 260 m and hills from 450 m on; no hollow goes more than 6 m below
// the site's grass.
float GroundHeight(vec2 point) {
    const float rolling = 9 * (Hills(point / 260.0f + 3.0f, 4) + 0.6f) * Smooth(0, 260, Beyond(point));
    const float hills = 230 * (Hills(point / 1500.0f + 7.0f) + 0.55f) * Smooth(450, 2300, Beyond(point));
    return RoadHeight(point) - GrassBelowRoad + std::max(rolling + hills, -6.0f);
}

// Above zero means woodland. Noise makes the copses, and the 0.45 raises a belt that is full from
// 40 to 90 m beyond the site and gone at 200. Survey's colours and Plant's trees both read this,
// so dark ground and trees agree.
float Woods(vec2 point) {
    return Hills(point / 330.0f + 11.0f, 3) + 0.45f * Smooth(0, 40, Beyond(point)) * Smooth(200, 90, Beyond(point)) -
           0.12f;
}

GroundPatch Survey(const Course& course, const LandscapeTile& tile) {
    const float step = tile.Size() / Squares;
    const auto pointAt = [&](int column, int row) { return tile.low + vec2(column, row) * step; };
    GroundPatch patch;
    // Coarse ground would cut through the foot of the hill's road.
    const float sunk = tile.level > 0 ? step * 0.012f : 0;
    for (int row = -1; row <= Squares + 1; row++)
        for (int column = -1; column <= Squares + 1; column++)
            patch.Height(column, row) = GroundHeight(pointAt(column, row)) - sunk;

    for (int i = 0; i < int(patch.cover.size()); i++) {
        const vec2 point = pointAt(i % GroundPatch::CoverAcross * 2, i / GroundPatch::CoverAcross * 2);
        const float wooded = Smooth(-0.03f, 0.05f, Woods(point)) * Smooth(0, 20, Beyond(point));
        const vec3 meadow = mix(Hex(0x566638), Hex(0x7A7E48), Smooth(-0.3f, 0.4f, Hills(point / 60.0f, 3)));
        // The last value is the clearance beyond the first metre, counted in steps of this tile: 7
        // m at a step of 2 gives 3. Coarser tiles thus get smaller numbers for the same place.
        patch.cover[i] = {meadow * mix(vec3(1), vec3(0.58f, 0.66f, 0.56f), wooded),
                          (1 - wooded) * Smooth(120, 200, Beyond(point)) * 0.7f, tile.level <= 1 ? 1.0f : 0.0f,
                          Clamp((course.Clearance(point) - 1) / step, -2, GroundPatch::MostClearance)};
        patch.cover[i].flora = float(tile.level <= 1 && course.Clearance(point) > 12 ? Wild::Meadow : Wild::Lawn);
    }
    return patch;
}

Bytes PartOn(Mesh mesh, const LandscapeTile& tile) {
    // A triangle goes whole to the tile in which its middle lies, so among tiles of one level just
    // one takes it. A large face would stick out over the neighbours.
    const Mesh part = Take(mesh, [&](const MeshPoint&, vec3 middle) {
        return floor((OnMap(middle) - tile.low) / tile.Size()) == vec2(0);
    });
    return part.Triangles() == 0 ? Bytes() : ToMeshData(part).Encode(1.0f / 512);
}

std::vector<LandscapeTile> LayTiles(const Course& course) {
    std::vector<LandscapeTile> tiles{{.level = RootLevel}};
    tiles[0].low = vec2(-tiles[0].Size() / 2);
    for (size_t i = 0; i < tiles.size(); i++) {
        // A copy, since push_back below may move the tiles and leave a reference dangling. The
        // loop also visits the tiles it adds, and ends because the level falls by one each time.
        const LandscapeTile parent = tiles[i];
        // A tile is divided while its middle is near the site for its size. At level 3 and, say,
        // 400 m across, it stays whole once its middle is more than 480 m beyond the site.
        if (parent.level == 0 ||
            Beyond(parent.low + parent.Size() / 2) > parent.Size() * (parent.level > 1 ? 1.2f : 0.7f))
            continue;
        // Taken before the children are added, so it is the index of the first of four that lie
        // side by side.
        tiles[i].firstChild = uint32_t(tiles.size());
        for (const vec2& corner : {vec2(0, 0), {1, 0}, {0, 1}, {1, 1}})
            tiles.push_back({.low = parent.low + corner * parent.Size() / 2.0f, .level = parent.level - 1});
    }

    Mesh paving = course.asphalt;
    paving.Add(course.gravel);
    // Needs the list of tiles to be finished: each job writes to its own tile in place, and the
    // course and the paving are only read.
    ParallelFor(int(tiles.size()), [&](int i) {
        LandscapeTile& tile = tiles[i];
        const GroundPatch patch = Survey(course, tile);
        const auto [lowest, highest] = std::ranges::minmax(patch.heights);
        tile.heightRange = {lowest, highest};
        tile.patch = patch.Pack(tile.Size());
        tile.paving = PartOn(paving, tile);
        tile.structures = PartOn(course.structures, tile);
    });
    return tiles;
}

/// A belt of woods round the site, copses beyond it, and single trees and bushes between the roads.
std::vector<PlacedPlant> Plant(const Course& course) {
    constexpr int Across = 300;
    constexpr float Pitch = 10;
    std::vector<PlacedPlant> plants;
    for (uint32_t i = 0; i < Across * Across; i++) {
        // Each cell has eight seeds to itself, so a salt must stay below 8. The same salt gives
        // the same draw again, here and in the next bake.
        const auto chance = [i](uint32_t salt) { return Chance(i * 8 + salt); };
        const vec2 point = (vec2(i % Across, i / Across) - Across / 2.0f + vec2(chance(0), chance(1))) * Pitch;
        const bool isInWood = Beyond(point) > 6 && Woods(point) > 0;
        const float likelihood = isInWood              ? Lerp(0.85f, 0.15f, Beyond(point) / 600)
                                 : Beyond(point) < 150 ? 0.2f
                                                       : 0.004f;
        if (chance(2) > likelihood || course.Clearance(point) < 5) continue;

        Tree kind = Noise(point / 120.0f) + chance(3) > 0.6f ? Tree::Fir : Tree::Leaf;
        // One draw splits three ways: below 0.55 is scrub, from there to 0.8 birch, and the rest
        // leaf.
        if (!isInWood) kind = chance(3) < 0.55f ? Tree::Scrub : chance(3) < 0.8f ? Tree::Birch : Tree::Leaf;
        const float size = Lerp(0.75f, 1.25f, chance(4)) * Lerp(1, 1.5f, Beyond(point) / 900);
        plants.push_back({int(kind), kind == Tree::Scrub ? 1 : 5, AtHeight(point, GroundHeight(point) - 0.2f), size});
    }
    return plants;
}

LandscapeData BuildLandscape(const Course& course) {
    LandscapeData landscape{.tiles = LayTiles(course), .plants = Plant(course)};
    for (const Thing& thing : course.things) {
        // Put knows only the height of roads, which does not hold outside the site, so out there a
        // thing is set on the ground instead.
        const vec3 foot = Beyond(OnMap(thing.position)) > 0
                              ? AtHeight(OnMap(thing.position), GroundHeight(OnMap(thing.position)))
                              : thing.position;
        // The model is stored as its place in AllProps, so PropNamed has to return an element of
        // that very list. AddObstacles looks it up by the same number.
        landscape.things.push_back(
            {int(&PropNamed(thing.model) - AllProps().data()), foot, thing.yaw, 1, thing.paint, thing.accent});
    }
    landscape.SortOntoTiles();
    return landscape;
}

HeightField SolidGround(const LandscapeData& landscape) {
    constexpr uint8_t GrassLayer = 1;
    std::vector<HeightTile> tiles;
    for (const LandscapeTile& tile : landscape.tiles) {
        // Leaves cover the land once. A divided tile would lay a second, coarser ground over that
        // of its children.
        if (!tile.IsLeaf()) continue;
        const GroundPatch patch = GroundPatch::Unpack(tile.patch, tile.Size());
        HeightTile& solid = tiles.emplace_back(HeightTile{tile.low, tile.Size(), Squares, {}, {}, GrassLayer});
        for (int row = 0; row <= Squares; row++)
            for (int column = 0; column <= Squares; column++) solid.heights.push_back(patch.Height(column, row));
    }
    return HeightField(std::move(tiles));
}

void AddObstacles(TemplateObject& root, const LandscapeData& landscape) {
    // A solid is given by its foot and a box collider by its centre, hence the lift by half the
    // height: a trunk 4 m tall has its centre 2 m up.
    const auto add = [&](vec3 position, float yaw, const Prop::Solid& solid) {
        root.AddChild("Obstacle", position, Euler(0, yaw, 0))
            .Add("BoxCollider")
            .Set("center", solid.foot + Up * solid.size.y / 2.0f)
            .Set("size", solid.size);
    };
    for (const PlacedThing& thing : landscape.things)
        for (const Prop::Solid& solid : AllProps()[thing.model].At(Detail::Middle).solids)
            add(thing.position, thing.yaw, solid);
    for (const PlacedPlant& plant : landscape.plants)
        if (HasTrunk(Tree(plant.kind)) && Beyond(OnMap(plant.position)) < 25)
            add(plant.position, 0, {{}, {0.5f, 4, 0.5f}});
}

void BakeCone(Baking& baking, const std::string& key) {
    Prop cone;
    cone.Block(Tyre, {}, {0.5f, 0.05f, 0.5f}, 0.01f);
    // Each column starts with the radius and height at which the one below ended, so the stripes
    // join; the last ring, of radius 0, closes the top.
    cone.Column(HouseOrange, {}, {{0.18f, 0.05f}, {0.125f, 0.36f}});
    cone.Column(Whitewash, {}, {{0.125f, 0.36f}, {0.085f, 0.58f}});
    cone.Column(HouseOrange, {}, {{0.085f, 0.58f}, {0.035f, 0.86f}, {0, 0.86f}});
    const Model model{.name = "Cone",
                      .layer = "Silent",
                      .mesh = cone.mesh,
                      .material = "proving/plain",
                      .collider = Bounds{{-0.2f, 0, -0.2f}, {0.2f, 0.86f, 0.2f}}};
    TemplateObject object = Describe(baking, key, model);
    // The centre of mass at 0.2 m lies well below half the height of 0.86 m, so a cone that is
    // only nudged tends to right itself.
    object.Add("Body")
        .Set("mass", 4)
        .Set("centerOfMass", vec3(0, 0.2f, 0))
        .Set("angularDrag", 1)
        .Set("interpolate", true);
    baking.Add("proving/plain", MaterialData{.name = "Plain"});
    baking.Add(key, Template(object));
}

void Bake(Baking& baking) {
    // Built once and used for both what is drawn and what is hit, so the two cannot drift apart.
    const Course course = LayOutCourse();
    const LandscapeData landscape = BuildLandscape(course);
    baking.Add("proving/landscape", landscape);
    baking.Add("proving/terrain", SolidGround(landscape));
    MaterialData ground{.name = "Ground", .shader = "Ground"};
    int crop = 0;
    for (const uint32_t colour : {0xA39458u, 0x667440u, 0x7A6A4Cu, 0x84884Au})
        ground.Set(Concat("_Crop", crop++), Color::Hex(colour));
    baking.Add("proving/ground", ground.Set("_SnowLine", 2000.0f));

    TemplateObject root{GroundKey};
    root.AddChild("Landscape")
        .Add("Landscape")
        .SetKey<LandscapeData>("data", "proving/landscape")
        .SetKey<LandscapeModels>("models", ModelsKey)
        .Set("materials", "proving/ground, world/buildings, world/plants");
    root.AddChild("Terrain")
        .Add("TerrainCollider")
        .SetKey<HeightField>("terrain", "proving/terrain")
        .Set("material", "Terrain");
    // Kept as two meshes so that each surface has its own physics material. The name serves as
    // child, as end of the key and as material, so changing it changes all three.
    for (const auto& [name, mesh] : {std::pair("Asphalt", &course.asphalt), {"Gravel", &course.gravel}}) {
        baking.Add(Concat("proving/", name), ToCollisionMesh(*mesh));
        root.AddChild(name)
            .Add("MeshCollider")
            .SetKey<CollisionMesh>("mesh", Concat("proving/", name))
            .Set("material", name);
    }
    AddObstacles(root.AddChild("Obstacles"), landscape);

    BakeCone(baking, "proving/cone");
    TemplateObject& cones = root.AddChild("Cones");
    // Each cone is a child based on the one template and named by how many came before it, from
    // Cone 0 to Cone 24.
    for (const vec3& place : course.cones)
        cones.AddChild(Concat("Cone ", cones.children.size()), place).basedOn = "proving/cone";
    baking.Add(GroundKey, Template(root));
}

RECIPE({.pack = "proving-ground",
        .sources = WithKitSources({"content/proving", "content/world/models", "content/world/plan/towns/HouseKits.cpp",
                                   "content/world/surfaces/Paving.cpp", "engine/render/landscape/LandscapeData.cpp",
                                   "engine/assets/Deltas.cpp", "engine/physics/CollisionMesh.cpp",
                                   "engine/physics/HeightField.cpp"}),
        .bake = Bake});

}  // namespace
}  // namespace content::proving
