#include "game/vehicle/trailer/AreaProbes.h"

#include "content/tables/Layers.h"
#include "engine/physics/Physics.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"

namespace game {

REGISTER_COMPONENT(TrailerBreakChecker);
REGISTER_COMPONENT(TrailerBreakPoint);
REGISTER_COMPONENT(TrailerColliderSetter);

void TrailerBreakChecker::Enabled() {
    Collider& gate = *Owner().Get<Collider>();
    Listen<&TrailerBreakChecker::Enter>(gate.onTriggerEnter);
    Listen<&TrailerBreakChecker::Leave>(gate.onTriggerExit);
}

void TrailerBreakChecker::Change(const OtherCollider& other, bool isFree) {
    if (once == isFree || !other.collider || !other.collider->Owner().GetInParents<MTC_CarControllerV3>()) return;
    once = isFree;
    TrailerBreakPoint& point = *Owner().GetInParents<TrailerBreakPoint>();
    point.m_ControlCount += isFree ? -1 : 1;
    point.CheckWallCount();
}

void TrailerBreakPoint::Started() {
    for (const Object* child : Owner().Children()) breakerWall.push_back(child->Get<TrailerBreakChecker>());
}

void TrailerColliderSetter::Started() {
    Owner().ForEachInChildren<Collider>([this](Collider& collider) { collider.material = newMaterial; }, Among::All);
}

namespace Rigway::ScriptsTruck::Events {

REGISTER_COMPONENT(CargoAreaTrigger);
REGISTER_COMPONENT(AnimalPickTriggerChecker);
REGISTER_COMPONENT(AnimalPickTrigger);

namespace {

constexpr float ProbeInterval = 0.5f;

/// None if nothing at all is there on the trailers' layer.
std::optional<bool> FindsTrailer(Vec3 origin, Vec3 direction) {
    const std::vector<RayHit> hits = SphereCastAll(origin, 1, direction, 1, MaskOf(content::Layer::Trailer));
    if (hits.empty()) return std::nullopt;
    return std::ranges::any_of(hits, [](const RayHit& hit) { return hit.HitObject().tag == "Trailer"; });
}

}  // namespace

bool& ProbeResults::operator[](Object& probe) {
    for (auto& [object, found] : entries)
        if (object == &probe) return found;
    return entries.emplace_back(probe, false).second;
}

Routine CargoAreaTrigger::Probe() {
    for (const Ref<Object>& point : TriggerCheckPoints) ColliderCheck[*point] = false;
    while (true) {
        co_await Seconds(ProbeInterval);
        for (const Ref<Object>& point : TriggerCheckPoints)
            ColliderCheck[*point] = FindsTrailer(point->Position(), Owner().Forward()).value_or(false);
    }
}

Routine AnimalPickTrigger::Probe() {
    const Ref<AnimalPickTriggerChecker> checker = Owner().GetInParents<AnimalPickTriggerChecker>();
    while (checker) {
        checker->ColliderCheck[Owner()] = CarCollided;
        co_await Seconds(ProbeInterval);
        CarCollided = FindsTrailer(Owner().Position(), Owner().Forward()).value_or(CarCollided);
    }
}

}  // namespace Rigway::ScriptsTruck::Events

void Rigway::ScriptsTruck::TruckUtils::WaitAndExecute(std::function<void()> action, int wait) {
    if (action) StartTimer({.seconds = float(wait) / 1000, .realTime = true}, std::move(action));
}

}  // namespace game
