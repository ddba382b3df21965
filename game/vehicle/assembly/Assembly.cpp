#include "game/vehicle/assembly/Assembly.h"

#include "content/fleet/Names.h"
#include "engine/assets/Template.h"
#include "engine/render/Light.h"
#include "game/vehicle/assembly/Parts.h"
#include "game/vehicle/records/TruckProperties.h"

namespace game {
namespace {

constexpr std::string_view StockFrontRim = "rim_front_line_000", StockRearRim = "rim_back_line_000";

void FitStockParts(const TruckPool& truck, std::string_view kit) {
    if (Object* skirts = InstantiateNow(kit, {.parent = truck.Root()}))
        skirts->SetParent(truck.TruckProperties->bodyKit.Get());
    for (Object* wheel : assembly::Part(*truck.Root(), "Wheels").Children()) {
        Object* rim =
            InstantiateNow(wheel->name.starts_with("Front") ? StockFrontRim : StockRearRim, {.parent = wheel});
        if (rim) rim->SetLocalEuler({0, wheel->LocalPosition().x < 0 ? 0 : 180, 0});
    }
}

template <class Pool>
Shared<Pool> TryToAssemble(Object& model, const std::function<Shared<Pool>()>& assemble) {
    try {
        return assemble();
    } catch (const InputError& error) {
        LOG_ERROR(error.what());
        Destroy(model);
        return nullptr;
    }
}

template <class Rows>
const typename Rows::value_type* KnownRow(const Rows& rows, std::string_view itemId) {
    const auto* row = content::FindRow(rows, itemId);
    if (!row) LOG_ERROR("There is no vehicle \"", itemId, "\"");
    return row;
}

}  // namespace

Task<Shared<TruckPool>> SpawnTruck(std::string itemId, Vec3 position, Quat rotation, TruckDriver driver) {
    const content::TruckRow* row = KnownRow(content::TruckRows, itemId);
    if (!row) co_return nullptr;
    Handle<Template> visible(Concat(itemId, content::names::VisualSuffix));
    Handle<Template> stock[] = {Handle<Template>(Concat(itemId, content::names::StockKitSuffix)),
                                Handle<Template>(StockFrontRim), Handle<Template>(StockRearRim)};
    for (Handle<Template>& part : stock) co_await part;
    co_await visible;
    const Ref<Object> model = visible ? co_await Instantiate(itemId, position, rotation) : nullptr;
    if (!model) co_return nullptr;

    co_return TryToAssemble<TruckPool>(*model, [&] {
        const Shared<TruckPool> truck = AssembleTruck(*model, *row, driver);
        FitStockParts(*truck, stock[0].Key());
        DressTruck(*truck, *InstantiateNow(visible.Key(), {.parent = model}));
        return truck;
    });
}

Task<Shared<TrailerPool>> SpawnTrailer(std::string itemId, Vec3 ground, Quat rotation) {
    const content::TrailerRow* row = KnownRow(content::TrailerRows, itemId);
    if (!row) co_return nullptr;
    const Vec3 kingPin = ground + rotation * Axis::Up * content::CouplingHeight;
    const Ref<Object> model = co_await Instantiate(itemId, kingPin, rotation);
    if (!model) co_return nullptr;
    co_return TryToAssemble<TrailerPool>(*model, [&] { return AssembleTrailer(*model, *row); });
}

void FindPartsByName(RecordView record, const Object& model) {
    for (const Field& field : record.table->fields) {
        Object* part = field.kind->IsNull(record.At(field)) || field.kind == &KindOf<std::vector<Ref<Object>>>()
                           ? model.FindBelow(field.name)
                           : nullptr;
        if (!part) continue;
        if (field.kind == &KindOf<Ref<Object>>()) {
            *static_cast<Ref<Object>*>(record.At(field)) = part;
        } else if (field.kind == &KindOf<Ref<Light>>()) {
            *static_cast<Ref<Light>*>(record.At(field)) = part->GetInChildren<Light>(Among::All);
        } else if (field.kind == &KindOf<std::vector<Ref<Object>>>()) {
            auto& list = *static_cast<std::vector<Ref<Object>>*>(record.At(field));
            if (list.empty()) list.assign(part->Children().begin(), part->Children().end());
        }
    }
}

Object& assembly::Part(const Object& model, std::string_view name) {
    Object* part = model.FindBelow(name);
    if (!part) throw InputError("The model \"", model.name, "\" lacks \"", name, "\"");
    return *part;
}

Wheel& assembly::AddWheel(Object& mount, Vec3 hub, float load, float sideGrip) {
    Wheel& wheel = mount.Add<Wheel>();
    wheel.radius = content::WheelRadius;
    wheel.suspensionDistance = Suspension;
    wheel.center = hub + Axis::Up * (Suspension / 2);
    wheel.spring = SuspensionSpring::Carrying(load, Suspension / 2);
    wheel.sidewaysFriction.stiffness = sideGrip;
    return wheel;
}

}  // namespace game
