// The camera director: owns the real cameras and the fades, and chooses which camera of a truck's rig is live.
//
// game/cameras decides what is seen, and how well:
//
//   CameraManager      this class. Its own file holds rigs and kinds; CabView.cpp, MenuViews.cpp, MapCameras.cpp,
//                      ClearSight.cpp and PictureQuality.cpp the rest, and DirectorSetUp.cpp the objects it owns
//   CameraProperties   a rig; RigLayout.cpp says where each of its cameras stands
//   MTC_Camera         the chase camera
//   MenuShots.h        what paces the menu's slow tracking shots
//   RotationCamera.h   the look about inside a showroom truck
//   QualityManager     device classes and the graphics quality
//
// The director works by events. A scene needs only `Add<CameraManager>().Init()`, Spawn.GameTruckSpawned and
// GamePlay.EnteredTruck. While the driver is on foot the rig rests, and any other virtual camera is live.
#pragma once

#include "engine/render/Camera.h"
#include "game/cameras/CameraProperties.h"
#include "game/core/Manager.h"
#include "game/core/PayloadEnums.h"
#include "game/vehicle/records/Pools.h"

namespace engine {
class CameraBlender;
class PostEffects;
class UIGroup;
}  // namespace engine

namespace game {

class MTC_Camera;

/// The truck that the cameras look at.
struct CameraTruck {
    std::string ItemId;
    Ref<Object> gameObject;
    bool TrailerConnected = false;
    Ref<TruckProperties> truckProperties;
};

/// The rig of one model of truck, and the view that it was left in.
struct CameraPool {
    void Reset() { *this = {}; }

    std::string ItemId;
    VantCameraType vantCameraType = VantCameraType::Free;
    Ref<CameraProperties> cameraProperties;
    Ref<DollyCamera> trackedTruckDolly, trackedTrailerDolly;
};

struct CameraMiniMap {
    VantMiniMapCameraType vantMiniMapCameraType = VantMiniMapCameraType::MiniMapGamePlay;
};

class CameraManager final : public ManagerOf<CameraManager> {
public:
    NESTED_ENUM(CompanySubPanel, NONE, EMPTY, PAINT, ACCESSORY, WINDOW, HORN, VINYL, BODYKIT, YELLOW, BAR, RIM);

    void Init() override;
    void SceneLoadCompleted(VantSceneType scene);

    VantCameraType ActiveCameraType() const { return currentCameraPool->vantCameraType; }
    /// The next view of the drive.
    void ChangeCamera();
    void InteriorCameraReset();
    /// Lifts the fade under which a drive is set up, and then saves the drive.
    void FadeWaitUntilLoad();
    void OpenTutorialFade() { tutorialFade->SetActive(true); }
    void ActivateOrbitForMenu(bool deactivate);
    void CustomizeSubPanelChange(CompanySubPanel csp);
    /// By a finger, for the category that is shown doesn't choose the view itself.
    bool CanTurnTruck() const;
    /// In the cab: towards that point and closer, or ahead again.
    void TurnHeadTo(const Object* point);
    void GameTrailerPositionFixed();
    void ZoomFree(float increment);
    /// In metres, from the line between the eye and what it follows; in the cab, from the eye.
    float DistanceToSight(Vec3 point) const;

    static inline bool firstSpawned = false;  // the showroom has framed a truck since the main menu was shown
    static inline bool showroom = false;      // the free look circles the showroom's stage instead of the truck

    // The far camera, on the main camera's first child, draws what lies beyond the main camera's reach.
    Ref<Camera> mainCamera, farCamera;
    Ref<Camera> connectorCamera, miniMapCamera, minimapWorldCamera;
    AssetKey<RenderTexture> miniWorldMapRenderTexture{"Cameras/MiniWorldMap"};
    AssetKey<RenderTexture> worldMapRenderTexture{"Cameras/WorldMap"};
    AssetKey<RenderTexture> trailerConnectorRenderTexture{"Cameras/TrailerConnector"};

    Ref<UIGroup> FadePanel, onAMission;
    Ref<Object> loadingPanel, gridLoadingPanel, tutorialFade, GameStartFade;  // each carries a UIGroup

    float angleRightMirror = 5;       // degrees beyond which the driver counts as looking right
    float forwardValueMinimap = 100;  // metres that the minimap looks ahead
    Vec3 gt{90, 0, 0};                // added to the followed object's angles, for the minimap camera
    Vec3 connectorCameraRot{90, 0, 0};

    VantSceneType currentSceneType = VantSceneType::Initialize;
    std::optional<CameraTruck> cameraTruck;
    CameraMiniMap cameraMiniMap;
    Shared<CameraPool> currentCameraPool = New<CameraPool>();  // never null; without a rig before the first truck
    Shared<CameraPool> lastCameraPool = currentCameraPool;
    bool enteredTruck = false;

private:
    void Created() override;
    void Enabled() override;
    void FrameEnd() override;

    // DirectorSetUp.cpp
    void AddMainCamera();
    void AddTextureCameras();
    void AddOverlays();

    // CameraManager.cpp
    CameraProperties* Rig() const { return currentCameraPool->cameraProperties.Get(); }
    /// Null once it is gone.
    TruckProperties* Truck() const;
    /// The truck that is driven, or the driver on foot.
    const Object* Followed() const;
    void SceneLoadStarted();
    void CameraCullingMaskChanged(bool disable);
    bool InstantiateTruckCamera(Shared<TruckPool> tp);
    void SetCamera();
    void HideOtherCamera();
    void SwitchTo(VantCameraType kind);
    void DeactivateCurrentCameraProperties();
    void ActivateCurrentCameraProperties();
    void ActivateChaseCamera();
    void AnnounceView();
    void SetSurroundings(bool inside);
    void GameTruckSpawned(Shared<TruckPool> tp);
    void EnteredTruck();
    void ExitedTruck();
    void TrailerConnected();
    void TrailerBraked();
    Routine LeaveTrailerBehind();
    void RoroSetExitCamera() { SwitchTo(VantCameraType::Inside); }
    void TouchedArea(Vec2 v, bool touched);
    void ZoomByPinch();
    /// By two fingers, of which none steers or gives gas.
    static bool IsPinched();
    void ZoomOrbit(float increment);
    void ZoomFPS(float increment);
    void UpdateDisplaySettings();
    void LiftFade(float delay = 0, std::function<void()> onDone = {});
    void ShowGameStartFade(float seconds);

    // CabView.cpp
    void SetInteriorCamera();
    void LeaveInterior();
    void FollowDriversEyes();
    void InteriorCameraRotated(Vec2 v);
    void EnableDisableMirrorCameras();
    static void SwitchMirrors(const TruckProperties* truck, bool left, bool right);
    void PutAwayRightMirrorPanel();
    Routine KeepRightMirrorOff();

    // ClearSight.cpp
    void KeepViewsOutOfWalls();
    void GameCharacterSpawned(Shared<CharacterPool> character);
    void UpdateGameCamera(bool isNew = false);
    void GoBehindBelowRoofs(bool isNew = false);
    /// The middle of what the eye follows; none in the cab.
    std::optional<Vec3> Subject() const;
    void KeepTreesAside() const;
    /// Degrees that the menu's shot has to go on round the truck to see it: 0, unless a wall is in the way.
    float TurnToClearSight(const VirtualCamera& shot) const;

    // MenuViews.cpp
    void ListenToMenu();
    static bool IsInTutorialGarage();
    void KeepShotsAtTruck();
    void MenuTruckSpawned(Shared<TruckPool> tp);
    Routine CloseLoadingPanel();
    void ShowroomTruckSpawned(Shared<TruckPool> tp);
    void MyTrucksTruckSpawned(Shared<TruckPool> tp);
    Routine MyTrucksTruckCustomizeSpawned(Shared<TruckPool> tp);
    void ResetLastFreeLook();
    void SetCustomizationCamera();
    void SetAccessoriesCamera();
    /// Beside the shop's panels, whatever shape the screen takes meanwhile.
    void KeepTruckWhole();
    void CameraOffsetAnimation(Vec3 offset);
    void ShowMainMenuPanel();
    void ShowCompanyPanel();
    void ShowSelectMissionPanel();
    void ShowShowroomTruckInterior();
    void ShowShowroomTruckExterior();
    void BlendMenuStartFade();
    void BlendMenuFade();
    void FadeOpenClose(float duration);

    // MapCameras.cpp
    void ListenToMaps();
    void ShowGamePlayPanel();
    void ShowMapPanel();
    void MinimapCameraChanged();
    void MiniMapPerspective();
    void MiniMapOrthographic();
    void UpdateMinimapCamera();
    void FollowOnMinimap();
    void LookAlongTheRoad(const Object& truck);
    void GameTrailerSpawned(Shared<TrailerPool> trailer);
    void PlaceConnectorCamera(const TrailerPool& trailer);

    // PictureQuality.cpp
    void SetQuality();
    void CheckPostEffects();
    void MatchFarCamera();

    Ref<CameraBlender> blender;
    Ref<MTC_Camera> chaseCamera;
    Ref<PostEffects> postEffects;  // only on devices of the highest class
    float farDistancef = 600;

    Shared<CharacterPool> characterPool = New<CharacterPool>();
    std::vector<Shared<CameraPool>> cameraPoolList;
    bool touchedArea = false;
    float hiddenSeconds = 0;         // in which a wall has stood between the truck and the view beside the road
    Ref<VirtualCamera> clearedShot;  // the menu's, for which this turn was chosen
    float shotTurn = 0;              // degrees

    Ref<Object> lookAroundParent, steerMoveParent;
    bool isInCab = false;
    RoutineHandle rightMirrorRoutine, leavingTrailer;

    Vec2 firstFreeLookPosition{0};
    CompanySubPanel companySubPanel = CompanySubPanel::NONE;
    float framedAspect = 0;  // of the screen for which the truck was framed last
    bool isCustomize = false;
    Ref<Object> interiorCamera;

    bool onceOrto = false;
};

}  // namespace game
