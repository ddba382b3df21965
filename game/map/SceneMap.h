// The map of one scene: what all its views share, and the order of their work in a frame.
//
// game/map films a miniature of the world from above:
//
//   MapPanel                  a view in a screen (<map-view>), and what each screen asks it to show
//   MiniMapPanel              the small view of a drive (<minimap>), with distance, limit, fuel and weather
//   DriveMap                  follows the truck; opens and closes the full map
//   MapWorld, MapLabels       land, icons, markers and names; MapLayout has the formulas, MapObjects what can be tapped
//   MapScrollAndPinch         moves the camera: by fingers, or to frame a route
//   MinimapCamera             taps
//   MinimapCameraController   lets the camera draw only what somebody sees
//   PlayerOnMap               where the player is, and may go
//   StopsAhead                where a driver meets the needs that press
//   NavigationManager         the route; RouteEnds and RouteSearch work for it, KMFinderHelper measures
//
// Camera and route line outlive scenes. All else goes with this object.
#pragma once

#include "game/core/PayloadEnums.h"
#include "game/map/MapWorld.h"

namespace game {

class DriveMap;
class MapPanel;
class MapScrollAndPinch;
class MinimapCameraController;

class SceneMap final : public Component {
public:
    static inline InstanceRef<SceneMap> Instance;

    /// After the managers, and before the scene's screens.
    explicit SceneMap(VantSceneType kind) : scene(kind) {}

    /// Made at the first call.
    MapWorld& World();
    /// Veils the regions without an office.
    void RegionLockCheck();

    /// Views call these in each frame in which they are in sight.
    void ShowIn(const Ref<MapPanel>& panel) { wantedBy = panel; }
    void ShowOnMinimap() { isMinimapWanted = true; }
    /// The view that the camera draws for; null while that is the minimap, or nobody.
    MapPanel* ShownPanel() const { return shownPanel.Get(); }

    const VantSceneType scene;
    VantMiniMapCameraType _tmpvantMiniMapCameraType = VantMiniMapCameraType::None;
    CityType firstGarageCity = CityType::None;
    Ref<Camera> minimapWorldCamera;
    Ref<MapScrollAndPinch> scrollAndPinch;
    Ref<MinimapCameraController> controller;
    Ref<DriveMap> drive;  // only in the game scene

private:
    void Created() override { Instance.LastWins(this); }
    void Enabled() override;
    void FrameEnd() override;
    void AddParts();
    Routine FetchTemplates();
    void Draw(MapPanel* panel);

    Ref<MapWorld> world;
    AnyHandle landTemplate, locksTemplate;
    Ref<MapPanel> wantedBy, shownPanel;
    bool isMinimapWanted = false;
};

}  // namespace game
