#include "game/world/traffic/CarModels.h"

#include "content/fleet/Names.h"
#include "engine/assets/Template.h"
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Shapes.h"

namespace game {
namespace {

// As on any road, most are white, grey or black.
constexpr uint32_t Paints[] = {0xE8E8E4, 0xE8E8E4, 0xB4B9BE, 0xB4B9BE, 0x70767C, 0x3A3F45, 0x1C1E22, 0x24567A,
                               0x1D4F9C, 0x5F8FB4, 0xB3261C, 0x7A1F1F, 0x2F4A3B, 0xC9B893, 0xD9741A, 0xE3A512};
constexpr uint32_t VanPaints[] = {0xE8E8E4, 0x24567A, 0xE3A512}, BusPaints[] = {0x1F8FA6, 0xB3261C, 0xF0E8D2};

struct Kind {
    std::string_view key;
    int share;
    float mass;
    std::span<const uint32_t> paints = Paints;
};

constexpr Kind Kinds[] = {
    {"traffic_saloon", 20, 1450},         {"traffic_estate", 14, 1500},    {"traffic_hatchback", 20, 1150},
    {"traffic_coupe", 6, 1400},           {"traffic_offroader", 12, 2000}, {"traffic_pickup", 6, 2200},
    {"traffic_van", 8, 2500, VanPaints},  {"traffic_taxi", 3, 1450, {}},   {"traffic_police", 1, 1600, {}},
    {"traffic_bus", 3, 11000, BusPaints}, {"traffic_lorry", 7, 6000},
};
static_assert(std::ranges::equal(Kinds, content::names::TrafficKeys, {}, &Kind::key));

CarModel Read(const Kind& kind, Object& car) {
    const auto place = [&](std::string_view group, int child) {
        return car.Find(group)->Child(child)->PositionWithin(car);
    };
    const MeshRenderer& body = *car.Find("Body")->Get<MeshRenderer>();
    const Vec3 middle = place("Colliders", 0), half = car.GetInChildren<BoxCollider>(Among::All)->size / 2.0f;
    return {.body = body.mesh,
            .livery = body.SharedMaterial()->GetColor(Property::Color),
            .paints = kind.paints,
            .share = kind.share,
            .mass = kind.mass,
            .box = {middle - half, middle + half},
            .frontHub = place("Wheels", 0),
            .rearHub = place("Wheels", 2),
            .headLamp = place("FrontLights", 0),
            .tailLamp = place("BrakeLights", 0),
            .frontIndicator = place("SignalLights", 0),
            .rearIndicator = place("SignalLights", 2)};
}

CarModels::Wheel WheelOf(Object& car) {
    const MeshRenderer& wheel = *car.Find("Wheels/FrontLeft")->Get<MeshRenderer>();
    return {wheel.mesh, wheel.Owner().PositionWithin(car).y};
}

void TakeSharedParts(CarModels& models, Object& car, Object& lorry) {
    models.wheel = WheelOf(car);
    models.heavyWheel = WheelOf(lorry);
    models.wheelMaterial = car.Find("Wheels/FrontLeft")->Get<MeshRenderer>()->materials.front();
    MeshRenderer& body = *car.Find("Body")->Get<MeshRenderer>();
    body.OwnMaterial().SetColor(Property::Color, {});
    models.bodyMaterial = body.materials.front();
}

}  // namespace

Task<Shared<CarModels>> CarModels::Load(Ref<Object> parent) {
    const auto models = New<CarModels>();
    models->groundLight = MakeMesh(QuadMesh(Vec2(1)));
    models->beam = Handle<Material>("fleet/white-beam");
    models->brakeGlow = Handle<Material>("fleet/red-glow");
    std::vector<Handle<Template>> templates;
    for (const Kind& kind : Kinds) templates.emplace_back(kind.key);
    for (Handle<Template>& loading : templates)
        if (!co_await loading) co_return nullptr;

    Object& shed = Object::CreateInactive("Shed", parent.Get());
    for (const Kind& kind : Kinds) models->kinds.push_back(Read(kind, *InstantiateNow(kind.key, {.parent = shed})));
    TakeSharedParts(*models, *shed.Child(0), *shed.Child(int(std::size(Kinds)) - 1));
    Destroy(shed);
    co_return models;
}

const CarModel& CarModels::Draw(Random& dice, std::span<const CarModel* const> others) const {
    const auto shareOf = [&](const CarModel& kind) { return std::ranges::count(others, &kind) > 0 ? 0 : kind.share; };
    int total = 0;
    for (const CarModel& kind : kinds) total += shareOf(kind);
    const CarModel* kind = kinds.data();
    for (int lot = dice.Range(0, total); lot >= shareOf(*kind); ++kind) lot -= shareOf(*kind);
    return *kind;
}

Color CarModels::PaintFor(const CarModel& model, float luck) {
    if (model.paints.empty()) return model.livery;
    return Color::Hex(model.paints[std::min(size_t(luck * float(model.paints.size())), model.paints.size() - 1)]);
}

}  // namespace game
