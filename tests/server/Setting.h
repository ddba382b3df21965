// What the backend's tests share: the real content, a database file that can be looked into, and a player.
#pragma once

#include "records/calls/CustomizeCalls.h"
#include "records/calls/OnlineCalls.h"
#include "records/player/Settings.h"
#include "server/script/Profiles.h"
#include "server/storage/Database.h"
#include "tests/support/TestEngine.h"

namespace server {

using namespace std::chrono;
using namespace std::chrono_literals;

/// A Wednesday, in the third week of a calendar.
constexpr DateTime TestStart = DateTime(sys_days(2026y / March / 18)) + 9h;

Options TestOptions(std::string databasePath = "", uint64_t seed = 1);

/// Where the players of a test are stored.
struct Folder : engine::TemporaryFolder {
    std::string File() const { return path / "players.db"; }
};

/// Every row of every table, as text.
std::string Dump(const std::string& databasePath);
/// What is wrong with the stored players: balances against the ledger, links, offices. Empty if nothing is.
std::vector<std::string> Audit(const std::string& databasePath);

class BackendTest : public testing::Test {
protected:
    void Play(std::string_view profile) { PlayProfile(player, profile, "device"); }

    /// The word with which a function or a call is refused; empty if it isn't.
    template <class Parameter>
    std::string Refused(const std::string& function, const Parameter& parameter) {
        return player.ErrorIn(
            player.Ask("ExecuteFunction", ToJson(wire::FunctionCall<Parameter>{function, parameter})));
    }
    std::string RefusedCall(const std::string& call, const auto& body) {
        return player.ErrorIn(player.Ask(call, ToJson(body)));
    }

    std::string IdOf(std::string_view itemId);
    InventoryTruckData Truck();
    MissionData CareerOffer(size_t slot = 0) {
        return *player.Missions().profileCareerMission->careerMissionList.at(slot);
    }

    Folder folder;
    ScriptedPlayer player{TestOptions(folder.File())};
};

}  // namespace server
