// Small components with which a scene can tell that a vehicle or trailer stands in a certain place.
#pragma once

#include "engine/physics/Collider.h"
#include "game/records/Record.h"

namespace game {

class TrailerBreakPoint;

/// One of the two gates of a TrailerBreakPoint.
class TrailerBreakChecker final : public Component {
public:
    bool once = true;  // no vehicle stands in it
    std::vector<Ref<Object>> walls;
    FIELDS(TrailerBreakChecker, walls)

private:
    void Enabled() override;
    void Enter(const OtherCollider& other) { Change(other, false); }
    void Leave(const OtherCollider& other) { Change(other, true); }
    void Change(const OtherCollider& other, bool isFree);
};

class TrailerBreakPoint final : public Component {
public:
    void CheckWallCount() { m_breakable = m_ControlCount == 2; }

    int m_ControlCount = 0;
    bool m_breakable = false;  // a vehicle stands in both gates
    std::vector<Ref<TrailerBreakChecker>> breakerWall;
    Color m_color;
    Ref<Object> Projector;
    FIELDS(TrailerBreakPoint, m_color, Projector)

private:
    void Started() override;
};

/// Gives every collider below it one material.
class TrailerColliderSetter final : public Component {
public:
    std::string newMaterial;
    FIELDS(TrailerColliderSetter, newMaterial)

private:
    void Started() override;
};

namespace Rigway::ScriptsTruck::Events {

/// For each probing object, whether a trailer is there.
struct ProbeResults {
    bool& operator[](Object& probe);

    std::vector<std::pair<Ref<Object>, bool>> entries;
};

class CargoAreaTrigger final : public Component {
public:
    ProbeResults ColliderCheck;
    std::vector<Ref<Object>> TriggerCheckPoints;
    FIELDS(CargoAreaTrigger, TriggerCheckPoints)

private:
    void Enabled() override { Restart(probing, Probe()); }
    void Disabled() override { probing.Stop(); }
    Routine Probe();

    RoutineHandle probing;
};

class AnimalPickTriggerChecker final : public Component {
public:
    ProbeResults ColliderCheck;
};

/// Stands below a checker.
class AnimalPickTrigger final : public Component {
public:
    bool CarCollided = false;

private:
    void Started() override { Start(Probe()); }
    Routine Probe();
};

}  // namespace Rigway::ScriptsTruck::Events

namespace Rigway::ScriptsTruck::TruckUtils {

/// After so many real milliseconds.
void WaitAndExecute(std::function<void()> action, int wait);

}  // namespace Rigway::ScriptsTruck::TruckUtils

}  // namespace game
