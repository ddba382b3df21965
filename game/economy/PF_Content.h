// The game's rules and tables, the same for every player: read once from the backend's title data.
#pragma once

#include "game/backend/PlayFabManager.h"
#include "records/catalogue/ContentRules.h"
#include "records/catalogue/ContentWorld.h"
#include "records/catalogue/ViolationData.h"

namespace game {

class PF_Content final : public BackendService {
public:
    void Init() { GetTitleData(); }
    /// A key that is missing or unreadable leaves its record at the defaults.
    void MapTitleData(const Map<String>& data);
    void GetTitleNews();

    const Shared<TruckUpgradeRule> truckUpgradeRule = New<TruckUpgradeRule>();
    const Shared<CompanyOfficeRule> companyOfficeRule = New<CompanyOfficeRule>();
    const Shared<ExperienceRule> experienceRule = New<ExperienceRule>();
    const Shared<ContentTalent> contentTalent = New<ContentTalent>();
    const Shared<CompanyDriverRule> companyDriverRule = New<CompanyDriverRule>();
    const Shared<ContentAchievement> contentAchievement = New<ContentAchievement>();
    const Shared<ContentTimeData> contentTimeData = New<ContentTimeData>();
    const Shared<ContentVillageDistanceOld> contentVillageDistance = New<ContentVillageDistanceOld>();
    const Shared<ContentVillageCityOld> contentVillage = New<ContentVillageCityOld>();
    const Shared<ContentAllCity> contentAllCity = New<ContentAllCity>();
    const Shared<ContentAllVillage> contentAllVillage = New<ContentAllVillage>();
    const Shared<ContentTrailer> contentTrailer = New<ContentTrailer>();
    const Shared<ContentVIP> contentVip = New<ContentVIP>();
    const Shared<ContentSocialMediaFollow> contentSocialMediaFollow = New<ContentSocialMediaFollow>();
    const Shared<ContentTruckSpec> contentTruckSpec = New<ContentTruckSpec>();
    const Shared<ContentGamePlay> contentGamePlay = New<ContentGamePlay>();
    const Shared<ContentVersion> contentVersion = New<ContentVersion>();
    const Shared<ContentDailyLogin> contentDailyLogin = New<ContentDailyLogin>();
    const Shared<ContentAdRule> contentAdRule = New<ContentAdRule>();
    const Shared<ContentLuckyWheelReward> contentLuckyWheelReward = New<ContentLuckyWheelReward>();
    const Shared<ContentMissionRule> contentMissionRule = New<ContentMissionRule>();
    const Shared<ContentCityData> contentCityData = New<ContentCityData>();
    const Shared<ContentExploredMapRule> contentExploredMapRule = New<ContentExploredMapRule>();
    const Shared<ContentViolationData> contentViolationData = New<ContentViolationData>();

private:
    void GetTitleData();
    void ForEachKey(const auto& visit);
};

}  // namespace game
