// Gives the templates the game's components. Each field names an object below the root, or the children of one.
#include "content/world/templates/Templates.h"
#include "engine/assets/Template.h"

namespace content::world {
namespace {

using namespace engine;

struct Marking {
    std::string_view key;
    const char* component;
    std::vector<std::pair<const char*, const char*>> fields;  // and the names of their objects
};

const Marking Markings[] = {
    {"DropArea", "DropArea", {{"dropAreaArrow", "dropAreaArrow"}}},
    {"FuelStationArea", "FuelStation", {{"fuelGiveTransform", "fuelGiveTransform"}, {"gasIcon", "Icon"}}},
    {"FuelPumpArea", "FuelPumpArea", {{"fuelPump", "fuelPump"}}},
    {"HitchhikerArea", "HitchHikerArea", {{"personTransform", "StandPoint"}}},
    {"RestArea", "RestAreaIcon", {{"restIcon", "RestAreaIcon"}}},
    {"WashArea", "TruckWashStation", {{"moveTransform", "moveTransform"}}},
    {"RoroShip", "RoroShip", {{"shipAnimation", "shipAnimation"}, {"insideTrigger", "insideTrigger"}}},
};

TemplateObject& Below(TemplateObject& root, std::string_view name) {
    TemplateObject* found = root.FindBelow(name);
    if (!found) throw InputError(root.name, " lacks ", name);
    return *found;
}

// Numbers the children of a group, so that each has a path of its own, and lists them in the field of the group's name.
std::list<TemplateObject>& ListChildren(TemplateObject& root, const char* group, TemplateComponent& component) {
    std::list<TemplateObject>& children = Below(root, group).children;
    std::vector<std::string> paths;
    for (TemplateObject& child : children) {
        child.name = Concat(child.name, ' ', paths.size() + 1);
        paths.push_back(Concat(group, '/', child.name));
    }
    component.Set(group, paths);
    return children;
}

void AddLogoSign(TemplateObject& sign, float metres) {
    sign.Add("SpriteRenderer").Set("size", Vec2(metres, 0)).enabled = false;
}

// On a board of 5 m by 3 m: logo and name, and below them a line for each figure.
void FillStatsBoard(TemplateObject& board) {
    constexpr std::pair<const char*, const char*> Figures[] = {
        {"_currentLevelText", "LEVEL"},  {"_totalXpText", "TOTAL XP"},     {"_companyValueText", "COMPANY VALUE"},
        {"_officeCountText", "OFFICES"}, {"_currentOfficeText", "OFFICE"}, {"_currentTruckText", "TRUCK"}};
    TemplateComponent& controller = board.Add("GarageUiController");
    const auto write = [&board](const char* name, Vec2 at, float pivot, float height, uint32_t colour) -> auto& {
        return board.AddChild(name, {at, 0})
            .Add("WorldText")
            .Set("height", height)
            .Set("maxWidth", 12 * height + 0.4f)
            .Set("pivot", Vec2(pivot, 0.5f))
            .Set("color", Color::Hex(colour));
    };
    AddLogoSign(board.AddChild("_companyLogoImg", {-1.9f, 1.02f, 0}), 0.7f);
    write("_companyNameText", {-1.4f, 1.02f}, 0, 0.26f, 0xFFB22E);
    for (const char* field : {"_companyLogoImg", "_companyNameText"}) controller.Set(field, field);
    for (float y = 0.42f; const auto& [field, caption] : Figures) {
        write(caption, {-2.25f, y}, 0, 0.13f, 0x9DB4B8).Set("text", caption);
        write(field, {2.25f, y}, 1, 0.16f, 0xFBF6EA);
        controller.Set(field, field);
        y -= 0.33f;
    }
}

void MarkGarage(TemplateObject& root) {
    constexpr Vec3 Lift{0, 0.2f, -6};
    const std::string level = Concat("Level", root.name.back());
    TemplateComponent& garage = root.Add("GarageController").Set("_levelGarage", level);
    for (const char* field : {"garageLightPrefab", "garageLightPosition", "tutorialCompanyLogo"})
        garage.Set(field, Below(root, field).name);
    for (const char* list : {"characterSpawnPointList", "truckSpawnPointList", "lightGroundTransform"})
        ListChildren(root, list, garage);
    garage.Set("GarageMaterialsForNight", "world/buildings");

    for (TemplateObject& door : ListChildren(root, "frontDoors", garage))
        door.Add("GarageDoor")
            .Set("left", door.name.starts_with("left"))
            .Set("garageLevel", level)
            .Set("konum", std::vector{*door.position, *door.position + Lift});
    for (TemplateObject& sign : ListChildren(root, "insideCompanyName", garage))
        sign.Add("WorldText").Set("height", 0.7f).Set("maxWidth", 8.5f).Set("color", Color::Hex(0x14323F));
    for (TemplateObject& sign : ListChildren(root, "insideCompanyLogo", garage)) AddLogoSign(sign, 2.6f);
    for (TemplateObject& sign : ListChildren(root, "outsideCompanyLogo", garage)) AddLogoSign(sign, 1.2f);
    AddLogoSign(Below(root, "tutorialCompanyLogo"), 3);
    FillStatsBoard(Below(root, "StatsBoard"));
}

TemplateComponent& MarkTrafficLight(TemplateObject& root) {
    TemplateComponent& light = root.Add("TrafficLight");
    for (const char* field : {"redTransform", "yellowTransform", "greenTransform", "renderCamera"})
        light.Set(field, Below(root, field).name);
    Below(root, "renderCamera").Add("Camera").Set("fieldOfView", 36).enabled = false;
    return light;
}

void MarkLevelCrossing(TemplateObject& root) {
    TemplateComponent& crossing = root.Add("TrainManager");
    for (const char* field : {"trainTransform", "blockTransform"}) crossing.Set(field, Below(root, field).name);
    std::vector<std::string> arms;
    for (TemplateObject& light : ListChildren(root, "trafficLight", crossing)) {
        MarkTrafficLight(light).Set("trainLight", true);
        arms.push_back(Concat("trafficLight/", light.name, "/Arm"));
    }
    crossing.Set("barriersTransform", arms);
}

void MarkAnimalPen(TemplateObject& root) {
    TemplateObject& cow = Below(root, "Animal");
    cow.Add("WalkingBody").Set("radius", 0.6f).Set("height", 1.5f).Set("center", Vec3(0, 0.75f, 0));
    // Any faster, and it would circle a way point for ever.
    TemplateComponent& animal = cow.Add("AnimalCharacter").Set("AnimalSpeed", 1).Set("charController", ".");
    for (const char* field : {"OriginOne", "OriginTwo", "doorPoint", "returnTestObject"})
        animal.Set(field, "../" + Below(root, field).name);
}

void MarkRoadWorks(TemplateObject& root) {
    for (const std::string_view work : {"Digging", "Talking"})
        Below(root, work)
            .Add("RoadWorker")
            .Set("digging", work == "Digging")
            .Set("shovel", "RightHand/RightFist/shovel");
}

// Its key ends in the name of its kind.
void MarkBarrier(TemplateObject& root) {
    const std::string kind = root.name.substr(root.name.find('/') + 1);
    for (TemplateObject& pivot : root.children) {
        if (pivot.name != "Pivot") continue;
        TemplateComponent& barrier = Below(pivot, "Barrier").Add("CargoLoadBarrier");
        barrier.Set("doorType", kind).Set("left", true);
        if (kind == "policeDoor") barrier.Set("inPoliceOffice", "../../inPoliceOffice");
    }
    if (kind != "policeDoor") return;
    root.Add("PoliceDepartmentTriggerArea");
    Below(root, "inPoliceOffice").Add("PoliceDepartmentInManager").Set("canvas", "canvas");
}

void MarkSpeedCheck(TemplateObject& root) {
    constexpr float TenthsOfLimit = 900;  // as the plate before it says
    Below(root, "virtualCamera").Add("Camera");
    root.Add("PoliceCarViolation").Set("violationMaxSpeed", TenthsOfLimit).Set("camera", "virtualCamera");
}

}  // namespace

void AddComponents(TemplateObject& root) {
    for (const char* sign : {"Icon", "RestAreaIcon"})
        if (TemplateObject* icon = root.FindBelow(sign)) icon->Add("HangingSign");
    for (const Marking& marking : Markings) {
        if (marking.key != root.name) continue;
        TemplateComponent& component = root.Add(marking.component);
        for (const auto& [field, object] : marking.fields) component.Set(field, Below(root, object).name);
    }
    if (root.name.starts_with("Garage_LVL")) MarkGarage(root);
    if (root.name.starts_with("TrafficLight")) MarkTrafficLight(root);
    if (root.name == "LevelCrossing") MarkLevelCrossing(root);
    if (root.name == "AnimalPen") MarkAnimalPen(root);
    if (root.name.starts_with("Barriers/")) MarkBarrier(root);
    if (root.name == "SpeedCheck") MarkSpeedCheck(root);
    if (root.name == "RoadWorks") MarkRoadWorks(root);
    if (root.name == "BreakableCrate") {
        root.tag = "destructibleProp";
        root.Add("DestructibleProp").SetKey<Template>("objectToInstantiate", "BreakableCrate_Broken");
    }
}

}  // namespace content::world
