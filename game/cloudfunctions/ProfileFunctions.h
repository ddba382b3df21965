// Cloud functions of the profile: its creation, missions on offer, talents, looks, follows, ads and the inbox.
#pragma once

#include "game/cloudfunctions/Wrapper.h"
#include "records/catalogue/ContentRules.h"
#include "records/catalogue/Places.h"

namespace game {

namespace Azure_Profile {

/// Creates the profile from the choices that the screens have put into the cache.
WRAPPER(ProfileDefaultData);
WRAPPER(ProfileMissionDataClass, SpecialRoadType roadType);
WRAPPER(ProfileTalentLevelUpData, TalentType talentType);
WRAPPER(SelectCharacterData, const std::string& characterInstanceId);
WRAPPER(ProfileCompanyLogoSelectData, const std::string& itemId);
WRAPPER(ProfileSocialMediaFollowData, SocialMediaType socialMediaType);
/// Sends nothing for an ad that was not rewarded.
WRAPPER(ProfileAdData, const Shared<AdPlacementData>& adPlacementData);
/// Posts a message to the inbox: three text keys, and the values for its body.
WRAPPER(ProfileNewsData, const std::string& titleId, const std::string& messageId, const std::string& senderId,
        const Map<String>& customData);
WRAPPER(ProfileNewsReadData, const List<String>& readList);
WRAPPER(ProfileDailyLoginData);

}  // namespace Azure_Profile

}  // namespace game
