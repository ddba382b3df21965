#include "game/economy/PF_Content.h"

#include "game/backend/wire/StoredData.h"
#include "records/calls/Calls.h"

namespace game {

void PF_Content::ForEachKey(const auto& visit) {
    visit("TruckUpgradeRule", truckUpgradeRule);
    visit("CompanyOfficeRule", companyOfficeRule);
    visit("ExperienceRule", experienceRule);
    visit("Talent", contentTalent);
    visit("CompanyDriverRule", companyDriverRule);
    visit("Achievement", contentAchievement);
    visit("GameRule", nullptr);
    visit("TimeData", contentTimeData);
    visit("VillageDistanceData", nullptr);
    visit("VillageCityData", nullptr);
    visit("AllCityData", contentAllCity);
    visit("AllVillageData", contentAllVillage);
    visit("TrailerData", contentTrailer);
    visit("VipData", contentVip);
    visit("SocialMediaFollow", contentSocialMediaFollow);
    visit("TruckSpec", contentTruckSpec);
    visit("GamePlayData", contentGamePlay);
    visit("VersionData", contentVersion);
    visit("DailyLogin", contentDailyLogin);
    visit("AdRule", contentAdRule);
    visit("LuckyWheelReward", contentLuckyWheelReward);
    visit("MissionRuleData", contentMissionRule);
    visit("CityData", contentCityData);
    visit("ExploredMapRule", contentExploredMapRule);
    visit("ViolationData", contentViolationData);
}

void PF_Content::GetTitleData() {
    wire::DataRequest request;
    ForEachKey([&](const char* key, const auto&) { request.Keys.push_back(key); });
    Backend().Call<wire::DataReply>(calls::GetTitleData, AskedBy::Game, request, [this](wire::DataReply& reply) {
        MapTitleData(reply.Data);
        initialized = true;
    });
}

void PF_Content::MapTitleData(const Map<String>& data) {
    ForEachKey([&]<class Cache>(const char* key, const Cache& record) {
        if constexpr (!std::is_null_pointer_v<Cache>) ReadKey(data, key, record);
    });
}

void PF_Content::GetTitleNews() { Backend().Call(calls::GetTitleNews, AskedBy::Game, wire::Nothing()); }

}  // namespace game
