#include "game/vehicle/trailer/DropArea.h"

#include "engine/physics/Physics.h"
#include "game/vehicle/trailer/TrailerTruck.h"

namespace game {

REGISTER_COMPONENT(DropArea);
REGISTER_COMPONENT(DropAreaTrigger);

namespace {

struct ZoneKind {
    std::string_view tag;
    bool TrailerTruck::* flag;
    bool hasHighlight;
};

constexpr ZoneKind ZoneKinds[] = {
    {"dropTriggerYes1", &TrailerTruck::dropTriggerYes1, false},
    {"dropTriggerYes2", &TrailerTruck::dropTriggerYes2, false},
    {"dropTriggerNo1", &TrailerTruck::dropTriggerNo1, true},
    {"dropTriggerNo2", &TrailerTruck::dropTriggerNo2, true},
};

}  // namespace

void DropArea::Started() {
    After(10, [this] { PlaceObject(); });
}

void DropArea::Accept() {
    SetPassiveArrow();
    for (Object* zone : Owner().Children())
        if (const auto* kind = std::ranges::find(ZoneKinds, zone->tag, &ZoneKind::tag);
            kind != std::end(ZoneKinds) && kind->hasHighlight)
            zone->Child(0)->SetActive(false);
}

void DropArea::PlaceObject() {
    // From a little above: begun on the road that it already stands on, the ray would find the land below that.
    constexpr float Above = 0.25f, Reach = 10;
    if (const auto ground = Raycast(Owner().Position() + Axis::Up * Above, Axis::Down, Above + Reach))
        Owner().SetPosition(ground->point);
}

void DropAreaTrigger::Enabled() {
    tt = Owner().GetInParents<TrailerTruck>();
    Collider& sensor = *Owner().Get<Collider>();
    Listen<&DropAreaTrigger::Enter>(sensor.onTriggerEnter);
    Listen<&DropAreaTrigger::Leave>(sensor.onTriggerExit);
}

void DropAreaTrigger::Disabled() {
    touched = {};
    for (const ZoneKind& kind : ZoneKinds)
        if (tt) tt.Get()->*kind.flag = false;
}

void DropAreaTrigger::Count(const OtherCollider& zone, int change) {
    const auto kind = std::ranges::find(ZoneKinds, zone.tag, &ZoneKind::tag);
    if (kind == std::end(ZoneKinds)) return;
    int& count = touched[kind - ZoneKinds];
    count = std::max(count + change, 0);
    tt.Get()->*kind->flag = count > 0;

    Object* highlight = kind->hasHighlight && zone.collider ? zone.collider->Owner().Child(0) : nullptr;
    if (highlight) highlight->SetActive(change > 0);
}

}  // namespace game
