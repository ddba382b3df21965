// A player's first evening, from the first start to the second truck. It raises the events that the screens raise,
// reads the caches that they read, and moves the clock instead of driving.

#include "engine/assets/SceneLoader.h"
#include "engine/object/Session.h"
#include "game/backend/caches/PF_Inventory.h"
#include "game/backend/caches/PF_Profile.h"
#include "game/backend/wire/EmbeddedTransport.h"
#include "game/core/StartUpWait.h"
#include "game/core/events/GamePlay.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UICommon.h"
#include "game/core/events/UIGamePlay.h"
#include "game/core/events/UIMenu.h"
#include "game/economy/PF_Content.h"
#include "game/economy/PF_Economy.h"
#include "game/root/GameManager.h"
#include "records/calls/Calls.h"
#include "records/rules/MapScale.h"
#include "samples/signup/ScriptedSignUp.h"

namespace samples {
namespace {

using namespace game;
using namespace std::chrono_literals;
namespace Events = Vant::Events;
using Hours = std::chrono::duration<double, std::chrono::hours::period>;

constexpr float CruisingSpeed = FromKmh(70);
constexpr auto AtTheYards = 3min;  // menus, coupling and parking
constexpr auto BetweenFines = 40min;
constexpr int MostDeliveries = 30;

/// The engine's clock, plus all that the story has skipped.
struct MovedClock {
    UtcTime Now() const { return Time::Utc() + skipped; }

    std::chrono::milliseconds skipped{0};
};

class BackendStory final : public Playable {
    Routine Build() override {
        server::Options options = EmbeddedTransport::UsualOptions();
        options.databasePath.clear();
        options.clock = [clock = clock] { return clock->Now(); };
        Backend().Use(std::make_unique<EmbeddedTransport>(options));
        Listen<&BackendStory::CountError>(Events::PlayFab::OnPlayFabError);
        Listen<&BackendStory::CountError>(Events::PlayFab::OnPlayFabFunctionError);
        Listen<&BackendStory::CountError>(Events::PlayFab::OnPlayFabFunctionContextError);

        began = clock->Now();
        Owner().Add<ScriptedSignUp>().home = CityType::Amsterdam;
        co_await Service<SceneLoader>().Load("Initialize", LoadMode::Single);
        const double end = Time::RealNow() + MaintenanceSeconds;
        co_await Until([&] { return IsInMenu() || Time::RealNow() > end; });
    }

    Routine Trials() override {
        Judge(IsInMenu(), "a new player reaches the menu");
        if (!IsInMenu()) co_return;
        Milestone("profile-created");
        co_await FirstSteps();

        const auto wanted = SecondTruck();
        int deliveries = 0;
        while (!Money().CanAfford(*wanted->SalePrice) && deliveries++ < MostDeliveries) {
            co_await CareerMission();
            if (deliveries == 1) Milestone("first-career-delivery");
        }
        Events::UIGamePlay::BackMenuScene.Raise();
        co_await Until(IsInMenu);
        Events::UIMenu::ShowroomTruckPurchase.Raise(wanted->PurchaseItemId, wanted->SalePrice);
        co_await Answers();
        Milestone("second-truck");
        Report("career-deliveries", deliveries, "");

        Judge(errors == 0, "the backend refuses nothing that an honest player does");
        Judge(GetPfInventory().SelectedTruck()->ItemId == wanted->PurchaseItemId,
              "the second truck is owned and selected");
        Judge(Played() > 1h && Played() < 3h, "it takes one evening: between one and three hours");
        co_await CompareWithBackend();
    }

    Routine Tour() override { return {}; }

    Routine FirstSteps() {
        const Shared<MissionData> first = GetPfProfile().profileQuickMission->quickMissionList.at(0);
        Events::UIMenu::SelectQuickMission.Raise(first);
        Events::UIMenu::StartQuickMission.Raise();
        co_await Deliver(first);
        Milestone("first-delivery");

        co_await LearnTalents();
        Events::UICommon::DailyLoginRewardClaim.Raise();
        GetPfProfile().FinishTutorial();
        co_await Answers();
        Milestone("daily-prize");

        Events::UIMenu::MyTrucksGearboxUpgrade.Raise();
        co_await Answers();
        Milestone("first-upgrade");
    }

    /// A middling offer, a meal, and now and then a fine.
    Routine CareerMission() {
        List<Shared<MissionData>> offers = GetPfProfile().profileCareerMission->careerMissionList;
        std::ranges::sort(offers, {}, &MissionData::DistanceMeter);
        const Shared<MissionData> chosen = offers.at(offers.size() / 2);
        Events::UICommon::SelectCareerMission.Raise(chosen);
        Events::UICommon::StartCareerMission.Raise(ProfileMissionStartType::Normal);
        if (Played() > nextFine) {
            nextFine += BetweenFines;
            Events::GamePlay::ViolationCheck.Raise(New<ViolationCount>(),
                                                   New<ViolationCount>(ViolationCount{.HighSpeedViolationCount = 1}));
        }
        co_await Deliver(chosen);

        const auto meal = GetPfEconomy().foodList.back();
        if (GetPfProfile().profileGame->HungerRate > 60)
            Events::UIGamePlay::BuyUseFood.Raise(meal->PurchaseItemId, meal->SalePrice);
        Events::UIGamePlay::BuyUseFuel.Raise(100, New<VantCurrency>(CurrencyCode::CM));
        Events::UICommon::RefreshMissionData.Raise();
        co_await LearnTalents();
    }

    Routine Deliver(Shared<MissionData> mission) {
        // Long enough for the profile to take the next start for a new one.
        co_await RealSeconds(2.1f);
        const float metres = DrivenMetres(float(mission->DistanceMeter));
        const auto took = std::chrono::seconds(int(metres / CruisingSpeed)) + AtTheYards;
        clock->skipped += took;

        ProfileGame& drive = *GetPfProfile().profileGame;
        drive.ProfileGameState = ProfileGameState::InGame;
        drive.Distance = metres;
        drive.HungerRate += float(took / 1min) * GetPfContent().contentGamePlay->HungerRatePerMinute;
        if (drive.MissionType != MissionType::QuickMission) Events::GamePlay::FuelCheck.Raise(metres);
        Events::GamePlay::AutoSaveGame.Raise();
        Events::GamePlay::MissionCompleted.Raise(TrailerDeliveryType::Close);
        co_await Answers();
    }

    Routine LearnTalents() {
        for (; talentsLearnt < GetPfProfile().profileStatistics->SkillPoint; ++talentsLearnt)
            Events::UIMenu::TalentLevelUp.Raise(TalentType(1 + talentsLearnt % 6));
        co_await Answers();
    }

    /// The caches were only ever patched; they must have ended where the backend has.
    Routine CompareWithBackend() {
        Backend().Call<wire::ItemsReply>(
            calls::GetInventory, AskedBy::Game, wire::Nothing(), [](wire::ItemsReply& stored) {
                const auto isTruck = [](const wire::ItemInstance& item) { return item.ItemClass == "Truck"; };
                Judge(stored.inventoryVirtualCurrency.Get("CM") == Money().CashCount &&
                          stored.inventoryVirtualCurrency.Get("DM") == Money().DiamondCount &&
                          std::ranges::count_if(stored.Items, isTruck) == std::ssize(GetPfInventory().truckList),
                      "client and backend agree on money and trucks");
            });
        Backend().Call<wire::StatisticsReply>(
            calls::GetStatistics, AskedBy::Game, wire::StatisticsRequest{{"Experience"}},
            [](wire::StatisticsReply& stored) {
                Judge(stored.Statistics.at(0).Value == GetPfProfile().profileStatistics->Experience,
                      "client and backend agree on experience");
            });
        co_await Answers();
    }

    void Milestone(std::string_view name) {
        const std::string prefix = Concat(++milestones, "-", name);
        Report(prefix + ".time", Played() / 1min, "min");
        Report(prefix + ".cash", Money().CashCount, "CM");
        Report(prefix + ".level",
               ExpLevelCalculate(GetPfProfile().profileStatistics->Experience, *GetPfContent().experienceRule), "");
    }

    /// The cheapest for these roads that the player hasn't got.
    static Shared<EconomyItem<EconomyTruck>> SecondTruck() {
        return FirstWhere(GetPfEconomy().truckList, [](const EconomyItem<EconomyTruck>& entry) {
            return entry.PurchaseItemId != GetPfInventory().SelectedTruck()->ItemId &&
                   std::ranges::count(entry.First()->economyTruckData->RegionTypeList, RegionType::Europe) > 0;
        });
    }

    static Routine Answers() {
        co_await Until([] { return Backend().IsIdle(); });
    }
    static bool IsInMenu() { return GameManager::Instance->currentVantSceneType == VantSceneType::MenuScene; }
    static const InventoryVirtualCurrency& Money() { return *GetPfInventory().virtualCurrency; }
    Hours Played() const { return clock->Now() - began; }
    void CountError() { ++errors; }

    const Shared<MovedClock> clock = New<MovedClock>();
    UtcTime began;
    int talentsLearnt = 1;
    Hours nextFine = BetweenFines;
    int milestones = 0;
    int errors = 0;
};

}  // namespace

PLAYABLE(BackendStory, "backend-story", "From the first start to the second truck, against the real backend");

}  // namespace samples
