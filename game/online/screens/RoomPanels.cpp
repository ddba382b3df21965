#include "game/online/screens/RoomPanels.h"

#include "game/core/events/Photon.h"
#include "game/core/events/UIMenu.h"
#include "game/room/PhotonManager.h"
#include "game/world/cells/CellsAhead.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(ReadyPanel);
REGISTER_COMPONENT(PasswordPanel);
REGISTER_COMPONENT(RoomSettingsPanel);
REGISTER_COMPONENT(SelectTruckPanel);
REGISTER_COMPONENT(SelectTruckPanelinJoinPanel);

void ReadyPanel::Enabled() {
    Listen<&ReadyPanel::OnJoinedRoom>(Photon::OnJoinedRoom);
    Listen(backButton->onClick, [] {
        UIMenu::ShowJoinRoutePanel.Raise();
        UIMenu::JoinReadyCancel.Raise();
        UIMenu::CancelMultiplayerJoinPanel.Raise();
    });
    Listen(truckChoice->checked, [this](bool mayStart) { readyButton->SetInteractable(mayStart); });
    Listen(readyButton->onClick, [this] {
        if (Lobby().punPlayerData->TruckInstanceId.empty()) return UIMenu::ShowErrorMustBeSelectTruck.Raise();
        SetOutFor(CurrentRoom().FromCityType, [this] {
            SetReady(true);
            UIMenu::StartRoute.Raise();
        });
    });
    Listen(cancelButton->onClick, [this] {
        SetReady(false);
        UIMenu::JoinReadyCancel.Raise();
    });
}

void ReadyPanel::OnJoinedRoom() {
    const PUN_RoomRuntimeData& room = CurrentRoom();
    roomDetailsText->SetText(RoomWords::Details(room.RoomName, room.MaximumPlayerCount));
    truckChoice->Fill();
    truckChoice->SetJob(MissionOf(room));
    job->Show(*MissionOf(room));
    weather->Show(room.punRoomSettings);
    SetReady(false);
}

void ReadyPanel::SetReady(bool ready) {
    readyButton->Owner().SetActive(!ready);
    cancelButton->Owner().SetActive(ready);
    if (const Shared<PUN_PlayerRuntimeData> player = CurrentRoom().LocalPlayer()) {
        player->Ready = ready;
        Lobby().OnPlayerAIPropertiesUpdateMaster(player);
    }
}

void PasswordPanel::Enabled() {
    Listen(UIMenu::JoinRoomPassword, [this](const Shared<PUN_RoomRuntimeData>& room, bool) { JoinRoomPassword(room); });
    Listen<&PasswordPanel::Confirm>(confirmButton->onClick);
    Listen(backButton->onClick, [] { UIMenu::ShowJoinRoutePanel.Raise(); });
}

void PasswordPanel::JoinRoomPassword(const Shared<PUN_RoomRuntimeData>& room) {
    tmpPunRoomData = room;
    roomNameText->SetText(room->RoomName);
    jobNameText->SetText(RoomWords::Route(room->FromCityType, room->TargetCityType));
    passwordField->SetSilently("");
}

void PasswordPanel::Confirm() {
    if (passwordField->Value() != tmpPunRoomData->punRoomSettings.Password)
        return UIMenu::ShowErrorPasswordWrong.Raise();
    const Shared<MissionData> mission = MissionOf(*tmpPunRoomData);
    mission->MissionId = Lobby().punRoomData->SelectedMissionId;
    UIMenu::JoinRoom.Raise(tmpPunRoomData, mission);
}

template <class Value>
void RoomSettingsPanel::Choose(const Ref<Toggle>& toggle, Value PUN_RoomSettings::* setting, Value value) {
    Listen(toggle->changed, [=, this](bool on) {
        if (on && punRoomData) punRoomData->punRoomSettings.*setting = value;
    });
}

void RoomSettingsPanel::Enabled() {
    Listen(UIMenu::ShowOnlineRoomSettingsPanel, [this] { punRoomData = Lobby().punRoomData; });
    Choose(weatherSunnyTG, &PUN_RoomSettings::weatherCondition, WeatherCondition::Sunny);
    Choose(weatherCloudTG, &PUN_RoomSettings::weatherCondition, WeatherCondition::Cloudy);
    Choose(weatherRainyTG, &PUN_RoomSettings::weatherCondition, WeatherCondition::Rainy);
    Choose(dayTG, &PUN_RoomSettings::dayNight, DayNight::Day);
    Choose(nightTG, &PUN_RoomSettings::dayNight, DayNight::Night);
    Listen(confirmButton->onClick, [this] {
        if (punRoomData) punRoomData->punRoomSettings.Password = passwordInputField->Value();
    });
}

void SelectTruckPanel::Enabled() {
    Listen(UIMenu::ShowOnlineSelectTruckPanel, [this] { OnlineTruckSelectionButton::Fill(*onlineTruckContentParent); });
}

void SelectTruckPanelinJoinPanel::Enabled() {
    SelectTruckPanel::Enabled();
    Listen(UIMenu::ShowOnlineSelectTruckPanel, [this] { punPlayerData = Lobby().punPlayerData; });
    Listen(UIMenu::SelectOnlineTruck, [this](const std::string& truck) {
        if (punPlayerData) punPlayerData->TruckInstanceId = truck;
    });
    Listen(backButton->onClick, [] { UIMenu::TruckSelectReturned.Raise(); });
}

}  // namespace game
