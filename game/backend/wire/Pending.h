// What the backend has to hear of, and has not answered yet. It lies on the device, so that no lost call and no sudden
// end of the game can swallow a delivery's pay or spare the player a fine.
#pragma once

#include "records/calls/DriveCalls.h"
#include "records/calls/MissionCalls.h"
#include "records/calls/Ordered.h"

namespace game {

/// Of the player who is logged in, oldest first.
template <class Message>
struct Pending {
    static List<Message> All();
    static bool HasAny() { return !All().empty(); }
    static bool Has(std::string_view id);
    /// The first word under an id stands.
    static void Keep(const Message& message);
    /// False if it was forgotten before.
    static bool Forget(std::string_view id);
};

/// By their missions.
using PendingDelivery = Pending<MissionCompletedDataRequest>;

using ViolationCheck = wire::Ordered<ViolationCheckDataRequest>;
using PendingFines = Pending<ViolationCheck>;

}  // namespace game
