// The map during a drive: the minimap follows truck or driver, and the full map holds the rig while it is open.
#pragma once

#include "engine/object/Object.h"
#include "game/core/PayloadEnums.h"
#include "game/map/StopsAhead.h"
#include "game/vehicle/records/Pools.h"

namespace game {

class SceneMap;
struct MultiplayerTruckPool;

/// Another player's truck, and its marker.
struct MapTransformTruck {
    std::string PlayFabId;
    Ref<Object> MapTransform, TruckTransform;
};

class DriveMap final : public Component {
public:
    explicit DriveMap(SceneMap& sceneMap) : map(sceneMap) {}

    /// Once a frame: puts the markers, and on the minimap the camera.
    void Follow();
    /// Leaves a large map for the screen from which it was opened.
    void ContinueButton();
    /// On the miniature world; none until there is a truck or a driver.
    std::optional<Vec3> PlayerPlace() const;
    /// Those that the driver looks for now, the nearest first; none while no need is pressing.
    std::span<const StopAhead> StopsFor(size_t most);

    std::vector<MapTransformTruck> mapTransformTrucks;
    Ref<Object> dropArea;  // a scene may name one; then the full map marks it

    // The latest that the driving screen has told of each.
    Vec3 mapDirection{0}, mapZoom{0};
    int mapInputTouchCount = 0;
    int randomHichikerValue = 0;

private:
    void Enabled() override;
    void Disabled() override;

    void GameTruckSpawned(Shared<TruckPool> tp);
    void GameTruckSpawnedMultiplayer(Shared<MultiplayerTruckPool> mtp);
    void GameDropPointSpawned(Ref<Object> dropArea);
    Routine ShowFirstScreen();
    void ShowDrivingScreen() const;
    const Object* Followed() const;
    void FollowOthers();
    float GlidingHeight();

    void ShowMiniMapPanel(bool gameplay);
    void MinimapCameraChanged(VantMiniMapCameraType mode);
    void MiniMapPerspective();
    void MiniMapOrthographic();
    void FastTravelExit();
    void InitMapGamePlay();
    bool IsOnMinimap() const;

    SceneMap& map;  // on the same object
    Ref<Object> truck, trailer;
    Shared<CharacterPool> character;
    bool enteredTruck = false;
    bool onGamepPlay = true;  // the large map was not opened from the pause
    float heightBeforeTilt = 0, minimapHeight = 0;
    std::optional<std::vector<DriverNeed>> soughtFor;  // none when the way has changed
    std::vector<StopAhead> stops;
};

}  // namespace game
