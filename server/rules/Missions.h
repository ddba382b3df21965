// The mission that the player drives, from its start to its pay.
#pragma once

#include "server/rules/Call.h"

namespace server {

/// Notes the start or the end of a drive, after the client has written its game profile.
void FollowDrive(Call& call);

MissionCompletedDataResponse CompleteMission(Call& call, const MissionCompletedDataRequest& request);
CancelMissionDataResponse CancelMission(Call& call, const CancelMissionDataRequest& request);

}  // namespace server
