#include "content/world/templates/Templates.h"

#include "content/kit/ModelAssets.h"
#include "content/people/Names.h"
#include "content/sky/Keys.h"
#include "engine/render/Light.h"

namespace content::world {
namespace {

// The garage by itself, at no hour of the day. Its key light shines through the roof.
SceneFile SceneWithGarage() {
    TemplateObject scene;
    TemplateObject& garage = scene.AddChild("Garage_LVL1");
    garage.basedOn = "Garage_LVL1";
    garage.position = Vec3(0, -0.016f, 0);  // its floor lies on a yard's layers elsewhere, and here below the tyres
    garage.AddChild("Building").Add("MeshRenderer").Set("shadows", ShadowCasting::Off);
    TemplateObject& room = scene.AddChild("Room", {0, -1, 0});
    room.Add("ClosedRoom")
        .Set("size", Vec3(60, 20, 60))
        .SetKey<ImageData>("reflection", std::string(ReflectionKey::Garage));
    room.AddChild("KeyLight", {}, LookRotation({0.62f, -1, -0.32f}))
        .Add("Light")
        .Set("kind", LightKind::Directional)
        .Set("color", Color::Hex(0xFFE8C8))
        .Set("intensity", 5);
    scene.AddChild("GarageYard").basedOn = "GarageYard";
    return SceneFile(scene);
}

}  // namespace

Model NewTemplate(std::string_view key) {
    Model model;
    model.name = key;
    model.material = "world/buildings";
    return model;
}

Model& AddZone(Model& parent, std::string_view name, std::string_view tag, Vec3 foot, Vec3 size) {
    Model& zone = parent.Add(name, foot);
    zone.collider = Bounds{size * Vec3(-0.5f, 0, -0.5f), size * Vec3(0.5f, 1, 0.5f)};
    zone.trigger = true;
    zone.layer = "Zone";
    zone.tag = tag;
    return zone;
}

Model& AddProp(Model& parent, std::string_view name, const Prop& prop, const Mat4& pivot) {
    Model& model = parent.AddMesh(name, prop.mesh, pivot);
    for (const Prop::Solid& solid : prop.solids)
        model.AddBox("Solid",
                     {solid.foot + solid.size * Vec3(-0.5f, 0, -0.5f), solid.foot + solid.size * Vec3(0.5f, 1, 0.5f)});
    for (const Prop::Lamp& lamp : prop.lamps)
        model.Add("Lamp", lamp.position).lamp = LampSettings{.color = lamp.colour, .intensity = 4, .range = lamp.range};
    return model;
}

static void AddTemplate(Baking& baking, const Model& model) {
    TemplateObject root = Describe(baking, model.name, model);
    AddComponents(root);
    if (model.name == "AnimalPen") root.FindBelow("Animal")->basedOn = "Animals/Cow";
    if (model.name == "Barriers/policeDoor") root.FindBelow("inPoliceOffice")->basedOn = "PoliceDepartmentInterior";
    if (model.name == "RoadWorks") {
        root.FindBelow("Digging")->basedOn = people::RoadWorkerKey(1);
        root.FindBelow("Talking")->basedOn = people::RoadWorkerKey(2);
    }
    baking.Add(model.name, Template(root));
}

void BakeTemplates(Baking& baking) {
    for (auto family : {AreaTemplates, GarageTemplates, RoadTemplates, HarbourTemplates})
        for (const Model& model : family()) AddTemplate(baking, model);
    BakeEffects(baking);
    BakeLights(baking);
    for (const char* key : {"TutorialScene", "MainGarage"}) baking.Add(key, SceneWithGarage());
}

}  // namespace content::world
