// What the triggers of a cell tell the sensor that touches them.
#pragma once

#include "engine/object/Object.h"
#include "game/core/PayloadEnums.h"
#include "records/catalogue/Places.h"

namespace game {

/// Lies across a road that leaves the cell, on the edge that it names: +x, -x, +z or -z.
class GridLoadCollider final : public Component {
public:
    /// As (x, z); (0, 0) if it names none.
    glm::ivec2 Direction() const { return up || down ? glm::ivec2(0, up - down) : glm::ivec2(right - left, 0); }

    bool right = false, left = false, up = false, down = false;
    FIELDS(GridLoadCollider, right, left, up, down)
};

/// The volume of a place; one of the three is set.
class CityCollider final : public Component {
public:
    CityType cityType = CityType::None;
    VillageType villageType = VillageType::None;
    SpecialRoadType specialRoadType = SpecialRoadType::None;
    FIELDS(CityCollider, cityType, villageType, specialRoadType)
};

/// A box that decides which of the cell's part scenes is loaded.
class ScenePartCollider final : public Component {
public:
    /// Once in five seconds.
    void ScenePartColliderTrigger();
    /// Reserved: not used yet.
    int GetPartNumber() const { return scenePartNumber; }

    int scenePartNumber = 0;
    ScenePartColliderType scenePartColliderType = ScenePartColliderType::Enter;
    FIELDS(ScenePartCollider, scenePartNumber, scenePartColliderType)

private:
    void Started() override;

    bool isTriggered = false;
};

/// A zone below a street lamp.
class SpotLights final : public Component {
public:
    NESTED_ENUM(SpotType, SingleLight, DoubleLight, DoubleLightsecond);

    SpotType spotType = SpotType::SingleLight;  // which of the three shared lights comes here
    Ref<Object> groundMesh;                     // the patch of light that is seen from afar
    Ref<Object> lightFar;                       // the light that takes its place near by
    FIELDS(SpotLights, spotType, groundMesh, lightFar)
};

}  // namespace game
