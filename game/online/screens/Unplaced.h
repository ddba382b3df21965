// What the menu of the online rooms doesn't have yet. It waits here for the screen or scene that names it.
#pragma once

#include "engine/ui/Ui.h"

namespace game {

using namespace engine;

/// The row of a friend.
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
