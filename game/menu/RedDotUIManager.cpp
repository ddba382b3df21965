#include "game/menu/RedDotUIManager.h"

#include "engine/object/Tween.h"
#include "game/backend/caches/PF_Company.h"
#include "game/backend/caches/PF_Profile.h"
#include "game/economy/PF_Content.h"
#include "game/profile/Standing.h"
#include "game/store/rewards/LuckyWheelPanel.h"
#include "game/store/rewards/WatchToEarnPanel.h"
#include "records/rules/CompanyRules.h"

namespace game {

REGISTER_COMPONENT(RedDotUIManager);
REGISTER_COMPONENT(RedDotAnimation);

namespace {

bool HasTalentPoint() { return FreeSkillPoints() > 0; }

bool HasFinishedJob() {
    return std::ranges::any_of(GetPfCompany().companyDriverList, [](const Shared<InventoryCompanyDriver>& driver) {
        return IsBack(*driver->inventoryCompanyDriverData, Time::Utc());
    });
}

bool HasUnreadMail() {
    return std::ranges::any_of(GetPfProfile().profileNews->newsList,
                               [](const Shared<VantNews>& news) { return news->NewsState == NewsState::Unread; });
}

bool HasFreeSpin() { return UntilAdSpin().count() < 0; }

bool HasDailyReward() { return GetPfProfile().profileDailyLogin->IsPrizeDue(Time::Utc()); }

bool HasAdsToWatch() { return UntilLadderBeginsAnew().count() <= 0; }

constexpr std::pair<std::string_view, bool (*)()> rules[] = {
    {RedDotKey::TalentPoint, HasTalentPoint}, {RedDotKey::Company, HasFinishedJob},
    {RedDotKey::Mail, HasUnreadMail},         {RedDotKey::LuckyWheel, HasFreeSpin},
    {RedDotKey::DailyLogin, HasDailyReward},  {RedDotKey::WatchToEarn, HasAdsToWatch}};

}  // namespace

bool RedDotUIManager::GetRedDotStatus(std::string_view key) {
    for (const auto& [known, isLit] : rules)
        if (known == key) return isLit();
    return false;
}

Routine RedDotAnimation::Pulse() {
    while (true) {
        co_await Seconds(restartTime);
        co_await ScaleTo(*dotImage, Vec3(scaleValue), scaleDuration);
        co_await ScaleTo(*dotImage, Vec3(1), scaleDuration);
    }
}

}  // namespace game
