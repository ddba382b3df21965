// The smaller screens that work on the current room.
#pragma once

#include "engine/ui/widgets/TextField.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/online/screens/RoomWidgets.h"
#include "game/ui/VantPanel.h"

namespace game {

/// The room that has been joined. The others are ready, so its button starts the route.
class ReadyPanel final : public VantPanel {
    void Enabled() override;
    void OnJoinedRoom();
    void SetReady(bool ready);

    Ref<Button> backButton, readyButton, cancelButton;
    Ref<Text> roomDetailsText;
    Ref<RoomTruck> truckChoice;
    Ref<RoomJob> job;
    Ref<RoomWeather> weather;
    FIELDS(ReadyPanel, backButton, readyButton, cancelButton, roomDetailsText, truckChoice, job, weather)
};

class PasswordPanel final : public VantPanel {
    void Enabled() override;
    void JoinRoomPassword(const Shared<PUN_RoomRuntimeData>& room);
    void Confirm();

    Ref<Button> backButton, confirmButton;
    Ref<Text> roomNameText, jobNameText;
    Ref<TextField> passwordField;
    FIELDS(PasswordPanel, backButton, confirmButton, roomNameText, jobNameText, passwordField)

    Shared<PUN_RoomRuntimeData> tmpPunRoomData;
};

/// Changes nothing until UIMenu.ShowOnlineRoomSettingsPanel has bound it to the lobby's choices.
class RoomSettingsPanel final : public VantPanel {
    void Enabled() override;
    template <class Value>
    void Choose(const Ref<Toggle>& toggle, Value PUN_RoomSettings::* setting, Value value);

    Ref<TextField> passwordInputField;
    Ref<Button> confirmButton;
    Ref<Toggle> weatherSunnyTG, weatherCloudTG, weatherRainyTG, dayTG, nightTG;
    FIELDS(RoomSettingsPanel, passwordInputField, confirmButton, weatherSunnyTG, weatherCloudTG, weatherRainyTG, dayTG,
           nightTG)

    Shared<PUN_RoomData> punRoomData;
};

/// The owned trucks as pages, filled on UIMenu.ShowOnlineSelectTruckPanel.
class SelectTruckPanel : public VantPanel {
protected:
    void Enabled() override;

    Ref<RowList> onlineTruckContentParent;
    Ref<Button> backButton;
    FIELDS(SelectTruckPanel, onlineTruckContentParent, backButton)
};

class SelectTruckPanelinJoinPanel final : public SelectTruckPanel {
    void Enabled() override;

    Shared<PUN_PlayerData> punPlayerData;
};

}  // namespace game
