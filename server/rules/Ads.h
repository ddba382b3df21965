// Rewarded ads: their placements, one payment for each view, and the waits of the ladder and the wheel.
#pragma once

#include "records/calls/AdClaim.h"
#include "records/calls/ProfileCalls.h"
#include "server/rules/Call.h"

namespace server {

/// A ladder whose time has passed starts again.
void FollowLadder(Call& call);
/// Refuses unless an ad was watched for leaving a mission.
void SpendLeaveMissionView(Call& call);

wire::PlacementsReply GetAdPlacements(Call& call, const wire::PlacementsRequest& request);
wire::Nothing ReportAdActivity(Call& call, const wire::AdRequest& request);
wire::AdRewardReply RewardAdActivity(Call& call, const wire::AdClaim& claim);
ProfileAdDataResponse GetAdState(Call& call, const ProfileAdDataRequest& request);

}  // namespace server
