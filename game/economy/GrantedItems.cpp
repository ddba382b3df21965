#include "game/economy/GrantedItems.h"

#include "engine/assets/Texts.h"
#include "game/backend/caches/DriverNeeds.h"
#include "game/cloudfunctions/PF_Azure.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UIMenu.h"

namespace game {

using namespace Vant::Events;

namespace {

using FollowUp = void (*)(const std::string& itemInstanceId, const std::string& itemId);

void WelcomeTruck(const std::string& itemInstanceId, const std::string& itemId, const Map<String>& values) {
    PF_Azure::SetTruckDataDefault(itemInstanceId, itemId);
    PF_Azure::ProfileNews("news_purchase_truck_title", "news_purchase_truck_message", "news_purchase_truck_sender",
                          values);
}

void WelcomeBoughtTruck(const std::string& itemInstanceId, const std::string& itemId) {
    WelcomeTruck(itemInstanceId, itemId, {{itemId, Service<Texts>().Get(itemId).value_or("")}});
}

void WelcomeWonTruck(const std::string& itemInstanceId, const std::string& itemId) {
    WelcomeTruck(itemInstanceId, itemId, nullptr);
}

void FillTank(const std::string& itemInstanceId, const std::string&) { PF_Azure::FuelFull(itemInstanceId); }

constexpr struct {
    std::string_view itemClass;
    FollowUp afterPurchase;
    FollowUp afterAd;
} followUps[] = {
    {"Truck", WelcomeBoughtTruck, WelcomeWonTruck},
    {"CompanyDriver", PF_Azure::SetCompanyDriverDataDefault, PF_Azure::SetCompanyDriverDataMax},
    {"CompanyOffice", PF_Azure::SetCompanyOfficeDataDefault, PF_Azure::SetCompanyOfficeDataDefault},
    {"CompanyTruck", PF_Azure::SetCompanyTruckDataDefault, PF_Azure::SetCompanyTruckDataDefault},
    {"BoostXP", PF_Azure::SetBoostXPDefault, PF_Azure::SetBoostXPDefault},
    {"BoostCurrency", PF_Azure::SetBoostCurrencyDefault, PF_Azure::SetBoostCurrencyDefault},
    {"ExperiencePoint", PF_Azure::SetExperiencePointDefault, PF_Azure::SetExperiencePointDefault},
    {"BoostResetTalent", PF_Azure::SetBoostResetTalentDefault, PF_Azure::SetBoostResetTalentDefault},
    {"LuckyWheelSpin", PF_Azure::SetLuckySpinDefault, nullptr},
    {"ProPack", PF_Azure::ProPackDefault, nullptr},
    {"RegionTicket", PF_Azure::SetRegionTicketDefault, nullptr},
    {"Fuel", nullptr, FillTank},
};

}  // namespace

void SetDefaultCustomData(const List<wire::ItemInstance>& items, GrantSource source) {
    for (const wire::ItemInstance& item : items) {
        for (const auto& row : followUps) {
            const FollowUp followUp = source == GrantSource::Purchase ? row.afterPurchase : row.afterAd;
            if (item.ItemClass == row.itemClass && followUp) followUp(item.ItemInstanceId, item.ItemId);
        }
    }
}

void OnInventoryChanged(const List<wire::ItemInstance>& items, GrantSource source) {
    const char* caller = source == GrantSource::Purchase ? "PF_Economy" : "PF_AD";
    for (const wire::ItemInstance& item : items) {
        if (item.ItemClass == "Truck") PlayFab::OnShowroomInventoryChanged.Raise();
        if (item.ItemClass == "CompanyTruck") UIMenu::ShowConnectTruckToGaragePopUpPanel.Raise(item.ItemInstanceId);
        for (const DriverNeed need : ValuesOf<DriverNeed>())
            if (item.ItemClass == NameOf(need))
                Satisfy(need, Concat(caller, ".OnInventoryChanged -> ", RowOf(need).itemReason));
    }
}

}  // namespace game
