// The list of rooms: one is made up for each of the player's career offers, with all seats but one taken.
#pragma once

#include "game/online/screens/RoomWidgets.h"
#include "game/ui/ScreenRoot.h"
#include "game/ui/widgets/Pages.h"

namespace game {

class ContinueMissionPopUpPanel;
class MapPanel;

class RouteSelectionButton final : public Widget {
public:
    void Set(const Shared<PUN_RoomRuntimeData>& room, const Shared<MissionData>& mission);

    Shared<PUN_RoomRuntimeData> tmPunRoomData;
    Shared<MissionData> selectedMissionData;
    bool passwordRequired = false;

private:
    Ref<Text> roomNameText, routeText, playersCountText;
    Ref<RoomPay> price;
    Ref<RoomWeather> weather;
    Ref<Object> lockImage;
    FIELDS(RouteSelectionButton, roomNameText, routeText, playersCountText, price, weather, lockImage)
};

/// Switches between the list, the password and the room that has been joined.
class JoinRoutePanel final : public ScreenRoot {
    void Enabled() override;
    void ShowJoinRoutePanel();
    void JoinPanelOnRoomSelected(const Shared<PUN_RoomRuntimeData>& room, const Shared<MissionData>& mission);
    void JoinButton();
    void Back();

    Ref<Button> backButton, joinButton;
    Ref<MapPanel> mapPanel;
    Ref<ListView> roomList;
    Ref<UIGroup> BasePanel, PasswordPanel, ReadyPanel;
    Ref<ContinueMissionPopUpPanel> continueMissionPopUpPanel;
    FIELDS(JoinRoutePanel, backButton, joinButton, mapPanel, roomList, BasePanel, PasswordPanel, ReadyPanel,
           continueMissionPopUpPanel)

    Shared<PUN_RoomRuntimeData> chosenRoom;
    Shared<MissionData> currentMissionData;
};

}  // namespace game
