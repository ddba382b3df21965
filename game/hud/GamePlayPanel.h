// The driving screen. It turns presses into events and shows the truck's state; it never moves the truck.
//
// game/hud is what the player sees during a drive:
//
//   GamePlayPanel, DashboardFullPanel   this screen and its instruments; its controls: vehicle/input/DriveControls.h
//   CruiseControl, SidePanels           cruise; the drawers above the dash: cab settings and radio
//   Notices, NeedGauges, TargetMarker   banners, hints and warning lamps; hunger, sleep and toilet; the pin
//   CharacterMovePanel, PausePanel      on foot; the pause and its pages
//   FuelLoadPanel, FuelStation          buying fuel, and the rescue without it; the pump
//   Stops, MarketPanel                  rest, toilet and hitch-hikers; food
//   Fines, Police                       banner and ticket; speed checks and stations
//   RoroPanel, Barriers, Markers        the ferry; gates; labels in the world
//   Announcements                       the banner of a town, and the ferry's crossing
//   UIManagerGamePlay, DriveScreens.h   which of them is shown; what several of them need
//
// All of them stay enabled for the whole drive: hiding one only fades its group.
#pragma once

#include "engine/ui/widgets/Slider.h"
#include "game/cameras/DrivingScreens.h"
#include "game/vehicle/records/Pools.h"

namespace game {

class GamePlayPanel final : public MirrorScreen {
public:
    static inline InstanceRef<GamePlayPanel> Instance;

    void DriverStatusPanel(const Ref<UIGroup>& group);
    void RestartTruck();
    /// The driver sits in the cab, and something else would take the finger that reaches for the pedal.
    bool IsBrakeCovered() const;

    bool IsMiniPanelOpen = false;  // the dash is folded
    bool onFuelEmpty = false;

private:
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Frame() override;

    void ListenToControls();
    void ListenToDrive();
    void CheckSavedSettingsPanel();
    void FoldDash(bool folded);
    void ChangedGearStatus(float value);
    void ShowEmptyTank(bool empty);
    void OfferRescue();
    void ShowGears();
    void ShowRedDots() const;
    void TrailerDistancePlayer(bool near);
    void SaveTruckPositionSoon();
    Routine RestartUnderFade();
    void LiftRestartFade();
    void OnMissionCompleted();

    Ref<UIGroup> driving, securityCamera, ManualGear, restartFade;
    Ref<UIGroup> trailerConnectorImg, _zeroFuelPanelPopup;
    Ref<Image> connectorPicture;
    Ref<Element> dash, brakeBtn;
    Ref<Object> steeringImg, arrowsImg, tiltImg, towServiceButtonRedDot, settingsButtonRedDot, foldedRedDot,
        restartButtonRedDot;
    std::vector<Ref<Object>> corner;  // what the button size scales
    Ref<Button> hideBtnBottomPanel, miniMapBtn, pauseButton, restartButton;
    Ref<Slider> GearSlider;
    Ref<Text> manualGearText;
    MORE_FIELDS(GamePlayPanel, MirrorScreen, driving, securityCamera, ManualGear, restartFade, dash, brakeBtn,
                trailerConnectorImg, _zeroFuelPanelPopup, connectorPicture, steeringImg, arrowsImg, tiltImg,
                towServiceButtonRedDot, settingsButtonRedDot, foldedRedDot, restartButtonRedDot, corner,
                hideBtnBottomPanel, miniMapBtn, pauseButton, restartButton, GearSlider, manualGearText)

    RoutineHandle restarting;
    bool isAtPump = false;
};

}  // namespace game
