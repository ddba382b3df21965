// The missions on offer, when the player wants other ones.
#pragma once

namespace game::Azure_Profile {

/// PF_Azure::ProfileMissionData is the same for the game itself, which asks until it has an answer.
void RefreshMissions();

}  // namespace game::Azure_Profile
