#include "game/world/weather/BuildingShaker.h"

#include "engine/object/Scene.h"

namespace game {

REGISTER_COMPONENT(Gusts);
REGISTER_COMPONENT(BuildingShaker);

void Gusts::Physics() { Owner().SetLocalPosition(Axis::Right * reach * float(std::sin(Time::Now() * beat))); }

void BuildingShaker::Started() {
    groundObj = FindTagged("Ground");
    if (!groundObj || !CanSway(int(floorArray.size()))) return;
    startPos = Owner().Position() - groundObj->Position();
    RestAt(floorArray);
    k = 2 * m;
    c = k / 10;
}

void BuildingShaker::Physics() {
    if (!groundObj) return;
    Owner().SetPosition(groundObj->Position() + startPos);
    Sway(floorArray);
}

Vec3 BuildingShaker::ForceOn(size_t floor) const {
    const Vec3 fromBelow = PullOn(floor, floor == 0 ? Owner().Position() : posOld[floor - 1]);
    return floor + 1 < posOld.size() ? fromBelow + PullOn(floor, posOld[floor + 1]) : fromBelow;
}

}  // namespace game
