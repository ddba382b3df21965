// Sets a room up, shows it filling, and offers the start once it is full and ready.
#pragma once

#include "engine/ui/widgets/Dropdown.h"
#include "engine/ui/widgets/TextField.h"
#include "game/online/screens/RoomWidgets.h"
#include "game/ui/VantPanel.h"
#include "game/ui/widgets/Pages.h"

namespace game {

class ContinueMissionPopUpPanel;
class MapPanel;

/// It writes the player's choices straight into the lobby. Once the room exists they are locked.
class CreateRoutePanel final : public VantPanel {
    void Enabled() override;
    void ListenToForm();

    void ShowCreateRoutePanel();
    void SelectOnlineMission(const Shared<MissionData>& mission);
    void SetOnlineWeather(int page);
    void ShowOnlineSelectJobPanel(bool shown);
    void CreateRoomButton();
    void OnCreatedRoom();
    void CheckReady();
    void SetPanelElementsState(bool locked);
    void Back();

    Ref<Button> backButton, selectJobButton, createRoomButton, startRouteButton;
    Ref<MapPanel> mapPanel;
    Ref<Text> onlineText, roomDetailsText;
    Ref<TextField> roomNameInputField, passwordInputField;
    Ref<Dropdown> maximumPlayerCountDropdown;
    Ref<ToggleGroup> dayNightChoice;
    Ref<RoomTruck> truckChoice;
    Ref<RoomJob> jobDetailsField;
    Ref<Object> selectJobDefaultText, noPlayersText;
    std::vector<Ref<UIGroup>> lockedAreas;
    Ref<UIGroup> SelectJobPanel;
    Ref<ContinueMissionPopUpPanel> continueMissionPopUpPanel;
    FIELDS(CreateRoutePanel, backButton, selectJobButton, createRoomButton, startRouteButton, mapPanel, onlineText,
           roomDetailsText, roomNameInputField, passwordInputField, maximumPlayerCountDropdown, dayNightChoice,
           truckChoice, jobDetailsField, selectJobDefaultText, noPlayersText, lockedAreas, SelectJobPanel,
           continueMissionPopUpPanel)

    Shared<MissionData> selectedMissionData;
};

class OnlineMissionSelectionButton final : public Widget {
public:
    void Set(const MissionData& mission);

    std::string MissionId;

private:
    Ref<Image> trailerImage;
    Ref<Text> jobLocationText, trailerTypeText, distanceText;
    Ref<RoomPay> prize;
    FIELDS(OnlineMissionSelectionButton, trailerImage, jobLocationText, trailerTypeText, distanceText, prize)
};

/// The player's career offers as the jobs of a room.
class SelectJobPanel final : public VantPanel {
    void Enabled() override;
    void SetOnlineSelectJobPanel();

    Ref<Button> closeButton, selectButton;
    Ref<ListView> jobList;
    FIELDS(SelectJobPanel, closeButton, selectButton, jobList)

    List<Shared<MissionData>> onlineMissionList;
    Shared<MissionData> chosen;
};

}  // namespace game
