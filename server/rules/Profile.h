// The profile from its creation to its deletion: talents, character, logo, mail and follow prizes.
#pragma once

#include "records/calls/ProfileCalls.h"
#include "server/rules/Call.h"

namespace server {

ProfileTalent StartingTalents(const TitleData& title);
void CreateSeededPlayer(Call& call, const SeededPlayer& seeded);

OnLoginDataResponse OnLogin(Call& call, const OnLoginDataRequest& request);
ProfileDataResponse CreateProfile(Call& call, const ProfileDataDefaultRequest& request);
ProfileDataResponse AddNews(Call& call, const NewsDataRequest& request);
ProfileDataResponse ReadNews(Call& call, const NewsDataReadRequest& request);
FollowUsDataResponse FollowUs(Call& call, const FollowUsDataRequest& request);
ProfileTalentResponse RaiseTalent(Call& call, const ProfileTalentLevelUpgradeRequest& request);
ProfileTalentResponse SelectCharacter(Call& call, const ProfileTalentLevelUpgradeRequest& request);
ProfileCompanyLogoSelectResponse SelectLogo(Call& call, const ProfileCompanyLogoSelectRequest& request);
ProfileDailyLoginDataResponse GetDailyLogin(Call& call, const DailyLoginDataRequest& request);
DeleteAccountDataResponse DeleteAccount(Call& call, const DeleteAccountDataRequest& request);

}  // namespace server
