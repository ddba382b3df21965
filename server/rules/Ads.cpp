#include "server/rules/Ads.h"

#include "server/rules/Company.h"
#include "server/rules/Driving.h"
#include "server/rules/Grants.h"
#include "server/rules/Rewards.h"

namespace server {

using namespace std::chrono;

namespace {

/// The game claims until it is answered, and the wire may be down for long.
constexpr hours ViewLifetime{24};
constexpr minutes LongestWayToAnAd{2};

std::string IdOf(const AdPlacement& placement) { return "placement_" + placement.name; }

const AdPlacement& PlacementWithId(const Call& call, const String& id) {
    return Found(FindIf(call.content.economy.placements, [&](const AdPlacement& each) { return id == IdOf(each); }));
}

/// The wheel's is drawn when it is first asked for, and kept until it is paid, or until the wheel has it no more.
std::string RewardOf(Call& call, const AdPlacement& placement) {
    if (placement.type != AdType::LuckyWheel) return placement.reward;
    const auto isDrawn = [&](const WheelSector& sector) { return sector.itemId == call.player.notes->wheelPrize; };
    if (std::ranges::none_of(call.content.economy.wheel, isDrawn))
        call.player.notes.Edit().wheelPrize = DrawWheelSector(call);
    return WheelPrize(call, call.player.notes->wheelPrize).ItemId;
}

minutes LadderWait(const Call& call) { return minutes(call.Title().AdRule.WatchToEarnRuleData->AdResetMinute); }

/// The ladder may begin anew before the ad of its next step is paid. Its steps stand in a row.
bool WasNextWhenOpened(const Call& call, const AdPlacement& higherStep, const AdView& view) {
    return call.player.ads->profileWatchToEarn->LastRewardedPlacementName == std::prev(&higherStep)->name &&
           view.opened < call.player.notes->ladderPaid + LadderWait(call) + LongestWayToAnAd;
}

void ClimbLadder(Call& call, const AdPlacement& placement, const AdView& view) {
    FollowLadder(call);
    const auto isLowerStep = [&](const AdPlacement& each) {
        return each.type == AdType::WatchToEarn && &each < &placement;
    };
    const int step = int(std::ranges::count_if(call.content.economy.placements, isLowerStep));
    Require(step == call.player.ads->profileWatchToEarn->AvailableIndex ||
                (step > 0 && WasNextWhenOpened(call, placement, view)),
            Why::State);
    call.player.ads.Edit().profileWatchToEarn =
        New<ProfileWatchToEarn>(step + 1, placement.name, VantTimeData::From(call.now));
    call.player.notes.Edit().ladderPaid = call.now;
}

void TurnWheel(Call& call) {
    Require(call.now >= call.player.notes->wheelPaid + minutes(call.Title().AdRule.LuckyWheelRuleData->AdResetMinute),
            Why::Time);
    call.player.ads.Edit().profileLuckyWheel->LastRewardedTime = VantTimeData::From(call.now);
    call.player.notes.Edit().wheelPaid = call.now;
    call.player.notes.Edit().wheelPrize.clear();
    call.player.Count(Stat::LuckyWheelSpinCount);
}

std::string PauseKey(const AdPlacement& placement) { return "ad " + placement.name; }

bool IsPausing(Call& call, const AdPlacement& placement) {
    return call.Recent(PauseKey(placement), minutes(call.Title().AdRule.LuckyWheelRuleData->AdResetMinute));
}

/// For the placements that have no limit of their own.
void KeepPause(Call& call, const AdPlacement& placement) {
    Require(!IsPausing(call, placement), Why::Time);
    call.NoteDone(PauseKey(placement));
}

/// The slip is shown after each delivery, and its ad pays once for it.
void SpendDelivery(Call& call) {
    const std::string key = Concat("ad after delivery ", call.player.notes->deliveries);
    Require(call.player.notes->deliveries > 0 && !call.player.receipts.Find(key), Why::State);
    call.NoteDone(key);
}

List<wire::AdItem> GrantFromAd(Call& call, const Goods& goods, const String& truck) {
    const std::vector<Owned*> granted = Grant(call, goods);
    if (granted.empty()) return {{goods.ItemId, "", goods.DisplayName}};
    for (Owned* item : granted) item->Edit().marks.fromAd = true;
    List<wire::AdItem> items;
    for (const wire::ItemInstance& item : HandOver(call, granted)) {
        items.push_back({item.ItemId, item.ItemInstanceId, item.DisplayName, item.Expiration});
        if (item.ItemClass == NameOf(ItemClass::CompanyDriver)) RaiseDriverToTop(call, {item.ItemInstanceId});
        if (item.ItemClass == NameOf(ItemClass::Fuel)) UseFuelItem(call, {item.ItemInstanceId, truck});
    }
    return items;
}

}  // namespace

void FollowLadder(Call& call) {
    if (call.player.ads->profileWatchToEarn->AvailableIndex > 0 &&
        call.now >= call.player.notes->ladderPaid + LadderWait(call))
        call.player.ads.Edit().profileWatchToEarn->AvailableIndex = 0;
}

void SpendLeaveMissionView(Call& call) {
    const auto isForLeaving = [](const AdPlacement& each) { return each.type == AdType::LeaveMission; };
    const std::string& name = Found(FindIf(call.content.economy.placements, isForLeaving)).name;
    const AdView& view = Found(call.player.adViews.Find(name), Why::State);
    Require(view.paid && !view.spent, Why::State);
    call.player.adViews.Edit(name).spent = true;
}

wire::PlacementsReply GetAdPlacements(Call& call, const wire::PlacementsRequest& request) {
    Require(request.AppId == wire::PlacementsRequest().AppId, Why::Unknown);
    wire::PlacementsReply reply;
    for (const AdPlacement& placement : call.content.economy.placements) {
        if (!request.Name.IsNullOrEmpty() && request.Name != placement.name) continue;
        if (IsPausing(call, placement)) continue;  // no screen is to offer an ad that pays nothing
        const std::string reward = RewardOf(call, placement);
        reply.Placements.push_back({placement.name, IdOf(placement), "reward_" + reward, reward});
    }
    return reply;
}

wire::Nothing ReportAdActivity(Call& call, const wire::AdRequest& request) {
    const AdPlacement& placement = PlacementWithId(call, request.PlacementId);
    if (request.Activity == wire::AdActivity::Opened) call.player.adViews.Edit(placement.name) = {call.now};
    return {};
}

wire::AdRewardReply RewardAdActivity(Call& call, const wire::AdClaim& claim) {
    const AdPlacement& placement = PlacementWithId(call, claim.PlacementId);
    const AdView& view = Found(call.player.adViews.Find(placement.name), Why::State);
    Require(!view.paid && call.now - view.opened <= ViewLifetime, Why::State);
    call.player.adViews.Edit(placement.name).paid = true;

    const std::string reward = RewardOf(call, placement);
    if (placement.type == AdType::WatchToEarn) ClimbLadder(call, placement, view);
    if (placement.type == AdType::LuckyWheel) TurnWheel(call);
    if (placement.type == AdType::MissionComplete) SpendDelivery(call);
    if (placement.type == AdType::ProPack || placement.type == AdType::DailyLoginReward) KeepPause(call, placement);

    wire::AdRewardReply reply;
    if (placement.money.Amount > 0) {
        call.player.Credit(placement.money);
        reply.Currencies[NameOf(placement.money.CurrencyCode)] = int(placement.money.Amount);
    } else if (placement.type != AdType::LeaveMission) {
        const bool isNamed = call.player.Find(claim.TruckInstanceId, ItemClass::Truck) != nullptr;
        reply.Items = GrantFromAd(call, call.content.GoodsOf(reward),
                                  isNamed ? claim.TruckInstanceId : call.player.general->SelectedTruckInstanceId);
    }
    return reply;
}

ProfileAdDataResponse GetAdState(Call& call, const ProfileAdDataRequest&) {
    FollowLadder(call);
    return {{}, Share(*call.player.ads)};
}

}  // namespace server
