#include "content/fleet/Badges.h"
#include "content/fleet/Items.h"
#include "content/fleet/Materials.h"
#include "content/fleet/sets/Sets.h"
#include "content/fleet/trucks/Truck.h"
#include "engine/render/Surroundings.h"

namespace content {
namespace {

constexpr const char* OfferedTrucks[] = {"truck_scania_r620_000", "truck_volvo_vnl_007"};

// The halls as paint mirrors them: rings of light overhead, strips on dark walls, a grey floor.
ImageData HallReflection() {
    ImageData probe(256, 256);
    probe.Paint([](Vec2 uv) {
        const Vec3 way = ReflectionDirection(uv);
        if (way.y < 0) return ReflectionPixel(glm::mix(Vec3(0.1f, 0.11f, 0.12f), Vec3(0.3f), Smooth(0, 0.5f, -way.y)));
        const float out = glm::length(Vec2(way.x, way.z)) / std::max(way.y, 0.01f) * 6;
        const float rings = out < 12.5f ? 1 - Smooth(0.2f, 0.5f, std::abs(Repeat(out - 2.25f, 3.5f) - 1.75f)) : 0;
        const float strips =
            Smooth(0.8f, 0.95f, std::cos(std::atan2(way.x, way.z) * 20)) * (1 - Smooth(0.2f, 0.26f, way.y));
        return ReflectionPixel(Vec3(0.14f, 0.18f, 0.21f) + Vec3(0.3f * way.y) +
                               Vec3(1, 0.96f, 0.9f) * (rings * 7 + strips * 3));
    });
    return probe;
}

void AddSet(Baking& baking, const Model& model, Vec3 position) {
    TemplateObject set = Describe(baking, model.name, model);
    set.position = position;
    set.FindBelow("PlanarFloor")->Add("MirrorFloor");
    if (TemplateObject* camera = set.FindBelow("Camera"))
        camera->Add("Camera").Set("fieldOfView", 34).Set("farClip", 80);
    baking.Add(model.name, Template(set));
}

void BakeHalls(Baking& baking) {
    AddSet(baking, BuildShowroom(), {0, -100, 0});
    AddSet(baking, BuildWorkshop(), {0, 1000, 0});
    Model stage = BuildOfferStage();
    for (const char* id : OfferedTrucks) {
        const TruckModels truck = BuildTruck(TruckShapeOf(id));
        Model& shown = stage.AddMesh(truck.visual.name, truck.outside).Hidden();
        shown.mesh.Add(truck.root.mesh);
        shown.material = materials::BodyOf(id);
        shown.Move(At({0, 0, 2}));
    }
    AddSet(baking, stage, {0, -200, 0});
    baking.Add("ShowroomProbe", HallReflection());
    for (const std::string& maker : Makers())
        AddModel(baking,
                 {.name = maker, .mesh = BuildMakerSign(maker), .material = materials::Building, .castsShadow = false});
}

RECIPE({.pack = "showrooms",
        .sources = FleetSources({"sets", "trucks", "Badges.cpp", "parts/BodyKits.cpp"}),
        .bake = BakeHalls});
RECIPE({.pack = "menu-yard", .sources = FleetSources({"sets"}), .bake = [](Baking& baking) {
            AddSet(baking, BuildMenuYard(), {});
        }});

}  // namespace
}  // namespace content
