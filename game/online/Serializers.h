// On the truck, the trailer and the driver of a player in a room: each says whose it is.
#pragma once

#include "engine/object/Object.h"
#include "game/room/RoomRecords.h"

namespace game {

class TrailerTruck;

/// Shows the owner's name over every truck but the local player's.
class TruckSerializer final : public Component {
public:
    /// Before its first frame.
    void SetPlayerRuntimeData(Shared<PUN_PlayerRuntimeData> prd);
    void SetDisplayName();

    Shared<PUN_PlayerRuntimeData> punPlayerRuntimeData;
    Shared<PUN_RoomRuntimeData> punRoomRuntimeData;

private:
    void Started() override;
};

/// Tells a bot's trailer which truck to wait for.
class TrailerSerializer final : public Component {
public:
    void SetCurrentTruck();

    Shared<PUN_PlayerRuntimeData> punPlayerRuntimeData;

private:
    void Created() override;
    void Frame() override { SetCurrentTruck(); }

    Ref<TrailerTruck> trailerTruck;
};

/// Shows a walking player's name. Hands a bot's truck to its driver, and takes the walker away.
class CharacterSerializer final : public Component {
public:
    void TruckEnterAI(const std::string& playfabID);

    Shared<PUN_PlayerRuntimeData> punPlayerRuntimeData;  // none on the copy that sits in the cab

private:
    void Enabled() override;
    void Started() override;

    Ref<Object> nameLabel;
};

}  // namespace game
