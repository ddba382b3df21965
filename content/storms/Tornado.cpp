// Bakes the tornado: its springs, forces and dust, the things that it throws about, and a tower that sways.
#include "content/kit/Kit.h"
#include "content/kit/ModelAssets.h"
#include "content/storms/Names.h"
#include "engine/render/Noise.h"
#include "engine/render/effects/ParticleSystem.h"

namespace content {
namespace {

constexpr float Height = 210, TopRadius = 58;  // metres
constexpr float DebrisMass = 30;               // kg: the forces are made for it
const std::string PuffKey = "Tornado/Puff", WispKey = "Tornado/Wisp", ShredKey = "Tornado/Shred",
                  CloudKey(StormKey::Cloud);

const Look Rust{Hex(0x8A4428), Made::Plastic}, Tin{Hex(0xA2A8AE), Made::Metal}, Timber{Hex(0x8A6C4C), Made::Matt};

/// A ragged ball of dust with light and dark billows.
Vec4 Puff(Vec2 uv) {
    const Vec3 at(uv, 0);
    const float billows = 0.5f * TiledCells(at, 4, 3) + 0.3f * TiledNoise(at, 9, 5) + 0.2f * TiledNoise(at, 21, 7);
    const float inside = Clamp01(1 - 2 * glm::distance(uv, Vec2(0.5f)));
    return {Vec3(0.55f + 0.6f * billows), glm::smoothstep(0.05f, 0.45f, inside * (0.25f + billows))};
}

/// The same, drawn out into level streaks by the spin.
Vec4 Wisp(Vec2 uv) {
    const Vec3 at(uv.x * 0.22f, uv.y + 0.1f * uv.x, 0);
    const float streaks = 0.6f * TiledNoise(at, 7, 2) + 0.4f * TiledNoise(at, 19, 9);
    const float inside = Clamp01(1 - 2 * glm::distance(uv, Vec2(0.5f)));
    return {Vec3(0.25f + 1.1f * streaks), glm::smoothstep(0.05f, 0.5f, inside * (0.1f + 1.3f * streaks))};
}

Vec4 Shred(Vec2 uv) {
    const Vec2 aside = glm::abs(uv - 0.5f);
    return {Vec3(1), aside.x < 0.46f && aside.y < 0.04f + 0.24f * TiledNoise({uv, 0}, 5, 11)};
}

void AddSprite(Baking& baking, const std::string& key, int pixels, Vec4 (*paint)(Vec2)) {
    ImageData picture(pixels, pixels);
    picture.Paint(paint);
    baking.Add(key + "Picture", picture);
    baking.Add(key, MaterialData{key, "Particle"}.SetTexture("_MainTex", key + "Picture"));
}

struct Dust {
    const char* name;
    const char* component;
    const std::string& sprite;
    Vec2 born;  // between these heights above its object
    float rate, lifetime;
    Vec2 climb, size;
    Color young, old;
    float spin;
};

/// Particles are born in a wide box, so that they come to the axis from all sides.
TemplateComponent& AddDust(TemplateObject& tornado, const Dust& dust) {
    constexpr float Wide = 600;
    TemplateObject& object = tornado.AddChild(dust.name);
    object.AddChild("Particles", {0, (dust.born.x + dust.born.y) / 2, 0}, Euler(-90, 0, 0))
        .Add("ParticleSystem")
        .SetKey<Material>("materials", dust.sprite)
        .Set("shadows", ShadowCasting::Off)
        .Set("shape", EmitterShape::Box)
        .Set("shapeSize", Vec3(Wide, Wide, dust.born.y - dust.born.x))
        .Set("rate", dust.rate)
        .Set("maxParticles", int(dust.rate * dust.lifetime))
        .Set("lifetime", Vec2(0.6f, 1) * dust.lifetime)
        .Set("speed", dust.climb)
        .Set("size", dust.size)
        .Set("color", Color{1, 1, 1, dust.young.a})
        .Set("colorOverLife", Gradient{{{0, dust.young}, {1, dust.old}}, {{0, 0}, {0.2f, 1}, {0.7f, 1}, {1, 0}}})
        .Set("spinSpeed", dust.spin);
    return object.Add(dust.component).Set("groundPSObj", "Particles");
}

TemplateComponent& AddSkeleton(TemplateObject& root, const char* component) {
    root.AddChild("Chase");
    root.AddChild("Circling", {300, 0, 0});
    root.AddChild("Target", {0, 0, 400});
    // The weak spring at its foot lets that circle about 30 m off the top.
    return root.Add(component)
        .Set("skeletonCylinder", "Cylinder")
        .Set("chaseObj", "Chase")
        .Set("chaseRotateObj", "Circling")
        .Set("targetObj", "Target")
        .Set("tornadoSpeed", 7)
        .Set("tornadoRotSpeed", 0.2f)
        .Set("tornadoHeight", Height)
        .Set("pieces", 10)
        .Set("m", 1)
        .Set("k", 30)
        .Set("c", 3.2f)
        .Set("chaseFactor", 0.035f);
}

void AddAllDust(TemplateObject& root) {
    const Color soil = Color::Hex(0x5C5040, 0.3f), slate = Color::Hex(0x2C3236, 0.7f), splinter = Color::Hex(0x1E1A16);
    AddDust(root, {"FunnelDust",
                   "TornadoDust",
                   WispKey,
                   {-25, Height},
                   380,
                   4,
                   {8, 20},
                   {10, 10},
                   Color::Hex(0x3E4446, 0.7f),
                   Color::Hex(0x1A1D20),
                   0});
    AddDust(root, {"Junk", "TornadoDust", ShredKey, {0, 30}, 60, 7, {3, 22}, {0.7f, 3.4f}, splinter, splinter, 420})
        .Set("isJunk", true);
    AddDust(root,
            {"GroundDust", "GroundDust", PuffKey, {-2, 8}, 150, 4, {1, 13}, {14, 38}, soil, Color::Hex(0x34322E), 60})
        .Set("bottomRadius", 56)
        .Set("height", 58)
        .Set("dustShape", Curve{{{0, 0.2f}, {0.3f, 0.62f}, {1, 1}}});
    AddDust(root,
            {"Cloud", "TornadoDustTop", PuffKey, {-16, 20}, 26, 9, {3, 7}, {45, 45}, slate, Color::Hex(0x384044), 12})
        .Set("topRadius", 190)
        .Set("height", 75)
        .Set("dustShape", Curve{{{0, 0}, {0.4f, 0.24f}, {0.75f, 0.62f}, {1, 1}}});
}

void AddTornado(Baking& baking) {
    TemplateObject root{std::string(StormKey::Tornado), "Tornado"};
    root.AddChild("Cylinder").active = false;
    AddSkeleton(root, "Tornado")
        .Set("tornadoPSObj", "FunnelDust")
        .Set("groundPSObj", "GroundDust")
        .Set("tornadoTopPSObj", "Cloud")
        .Set("junkPSObj", "Junk")
        .Set("tornadoShape", Curve{{{0, 0.14f}, {0.25f, 0.2f}, {0.55f, 0.33f}, {0.8f, 0.56f}, {1, 1}}})
        .Set("tornadoSpinSpeed", 110)
        .Set("topRadius", TopRadius);
    AddAllDust(root);

    const float weight = DebrisMass * 9.81f;
    root.Add("TornadoData")
        .Set("suctionForce", 5 * weight)
        .Set("liftForce", 1.9f * weight)
        .Set("rotationForce", 1.5f * weight)
        .Set("forceCurve", Curve{{{0, 1, true}, {0.3f, 0.85f}, {0.65f, 0.4f}, {1, 0, true}}})
        .Set("forceLiftCurve", Curve{{{0, 0.5f, true}, {1, 2, true}}});
    baking.Add(root.name, Template(root));
}

void AddTuningAids(Baking& baking) {
    Mesh cylinder, sphere;
    cylinder.Tube(Rust, {{0, 0, -1}, {0, 0, 1}}, 2, 12);
    sphere.Ball(Rust, vec3(0), vec3(1.5f));

    Model skeleton{.name = std::string(StormKey::TornadoDebug), .material = "world/buildings"};
    skeleton.AddMesh("Cylinder", cylinder).Hidden();
    TemplateObject root = Describe(baking, skeleton.name, skeleton);
    AddSkeleton(root, "TornadoDebug");
    baking.Add(skeleton.name, Template(root));

    Model orbit{.name = std::string(StormKey::TestSpin), .material = "world/buildings"};
    orbit.AddMesh("Sphere", sphere);
    root = Describe(baking, orbit.name, orbit);
    root.Add("TestSpin").Set("spinSpehere", "Sphere");
    baking.Add(orbit.name, Template(root));
}

void AddCamera(Baking& baking) {
    baking.Add(CloudKey, MaterialData{CloudKey, "StormCloud"});
    TemplateObject camera{"Camera", "MainCamera"};
    camera.Add("Camera");
    camera.Add("GlobalShaderVariables");
    camera.Add("FullScreenRender").SetKey<Material>("material", CloudKey).Set("width", 480).Set("height", 270);
    baking.Add(StormKey::Camera, Template(camera));
}

std::array<Mesh, std::size(StormKey::Debris)> DebrisMeshes() {
    Mesh boards, barrel, sheet, bale;
    for (int i = -2; i <= 2; ++i) boards.Box(Timber, {0.3f * float(i), 0, 0.15f * float(i % 2)}, {0.24f, 0.05f, 2.6f});
    for (const float z : {-0.8f, 0.8f}) boards.Box(Timber, {0, -0.06f, z}, {1.7f, 0.08f, 0.12f});
    barrel.Lathe(Rust, {{0.44f, 0}, {0.44f, 0.3f}, {-0.44f, 0.3f}, {-0.44f, 0}}, 12);
    Line2 waves;
    for (int i = -8; i <= 8; ++i) waves.emplace_back(0.1f * float(i), 0.05f * float(i & 1));
    sheet.Sheet(Tin, waves, -1.6f, 1.6f, 0.02f);
    bale.Box({Hex(0xB89C54), Made::Matt}, vec3(0), {1.3f, 0.6f, 0.8f}, 0.1f);
    return {boards, barrel, sheet, bale};
}

void AddDebris(Baking& baking) {
    TemplateObject scatter{"Scatter"};
    const auto meshes = DebrisMeshes();
    for (size_t kind = 0; kind < meshes.size(); ++kind) {
        const Bounds extent = meshes[kind].Extent();
        const Model model{.name = std::string(StormKey::Debris[kind]),
                          .mesh = meshes[kind],
                          .material = "world/buildings",
                          .collider = Bounds{glm::min(extent.min, -0.1f), glm::max(extent.max, 0.1f)}};
        TemplateObject root = Describe(baking, model.name, model);
        root.Add("Body").Set("mass", DebrisMass).Set("drag", 0.6f).Set("interpolate", true);
        root.Add("Debris");
        baking.Add(model.name, Template(root));

        TemplateObject& spawner = scatter.AddChild(Concat("Kind", kind));
        TemplateObject& original = spawner.AddChild("Original", {0, 0.5f, 0});
        original.basedOn = model.name;
        original.active = false;
        spawner.Add("SpawnDebris").Set("sphereDebris", "Original");
    }
    baking.Add(StormKey::Scatter, Template(scatter));
}

/// A grain silo of steel rings.
void AddTower(Baking& baking) {
    constexpr int Floors = 6;
    constexpr float Storey = 3, Radius = 3.6f;
    Model tower{.name = std::string(StormKey::Tower), .material = "world/buildings"};
    Mesh slab;
    slab.Box({Hex(0x8E8C86), Made::Wall}, {0, 0, 0}, {10, 0.6f, 10}, 0.05f);
    tower.AddMesh("Ground", slab).tag = "Ground";

    Model& silo = tower.Add("Silo");
    std::vector<std::string> floors;
    for (int floor = 0; floor < Floors; ++floor) {
        const mat4 upright = OnAxis({0, Storey * float(floor), 0}, {0, 1, 0}, {0, 0, 1});
        Mesh ring;
        ring.Lathe(Tin, {{floor + 1 == Floors ? Storey + 2.2f : Storey, 0}, {Storey, Radius}, {0, Radius}}, 20,
                   upright);
        ring.Lathe(Rust, {{0.3f, Radius}, {0.3f, Radius + 0.15f}, {0, Radius + 0.15f}, {0, 0}}, 20, upright);
        silo.AddMesh(floors.emplace_back(Concat("Floor", floor)), ring, At({0, Storey * float(floor), 0}));
    }
    TemplateObject root = Describe(baking, tower.name, tower);
    root.FindBelow("Ground")->Add("Gusts");
    root.FindBelow("Silo")->Add("BuildingShaker").Set("floorArray", floors).Set("m", 1000);
    baking.Add(tower.name, Template(root));
}

void BakeTornado(Baking& baking) {
    AddSprite(baking, PuffKey, 128, Puff);
    AddSprite(baking, WispKey, 128, Wisp);
    AddSprite(baking, ShredKey, 32, Shred);
    for (const auto add : {AddTornado, AddTuningAids, AddCamera, AddDebris, AddTower}) add(baking);
}

RECIPE({.pack = "tornado",
        .sources = WithKitSources({"content/storms", "engine/render/Noise.cpp"}),
        .bake = BakeTornado});

}  // namespace
}  // namespace content
