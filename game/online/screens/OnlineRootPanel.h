// The way into a room: create one, or join one. Of those two screens only one is ever switched on.
#pragma once

#include "game/ui/VantPanel.h"

namespace game {

class OnlineRootPanel final : public VantPanel {
    void Enabled() override;
    void Open(const Ref<UIGroup>& screen, Event<>& show);
    void SelectFormerTruck();

    Ref<Button> createRouteButton, joinRouteButton, backButton;
    FIELDS(OnlineRootPanel, createRouteButton, joinRouteButton, backButton)

    std::string formerTruck;  // the one that stands in the hub
};

/// The row of a friend. No screen lists friends, and there is nobody to invite.
class OnlineFriendButton final : public Widget {
public:
    void Set(std::string playFabId) { PlayFabId = std::move(playFabId); }

    std::string PlayFabId;
    Ref<Text> playerNameText, playerNameStatus;
    Ref<Button> inviteButton;
    FIELDS(OnlineFriendButton, playerNameText, playerNameStatus, inviteButton)
};

/// The stations that a scene may offer as starts, and the one that the player chose last.
class OnlineStations final : public Component {
public:
    static inline InstanceRef<OnlineStations> Instance;

    NESTED_ENUM(Stations, LasVegas, DeathValley, LosAngeles, Sacramento, MountYosemite, SanFrancisco, Malibu,
                TechValley);

    struct StationDetail {
        int stationID = 0, targetID = 0, passengerCount = 0, price = 0;
        std::vector<Ref<Object>> spawnPoint, targetPoint, shipPaths;
        Stations _spawnStations{}, _targetStations{};
    };

    std::vector<StationDetail> _StationEvent;
    int stationChild = 0;

private:
    void Created() override;
};

}  // namespace game
