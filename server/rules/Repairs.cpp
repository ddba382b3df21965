#include "server/rules/Repairs.h"

#include "server/rules/Clock.h"
#include "server/rules/Grants.h"
#include "server/rules/Profile.h"

namespace server {
namespace {

// They come back with a catalogue that knows them again.
void PassOverUnknownItems(Call& call) {
    std::vector<const Owned*> unknown;
    for (const Owned& item : call.player.Items())
        if (!call.content.FindGoods(item.ItemId())) unknown.push_back(&item);
    for (const Owned* item : unknown) {
        LOG_ERROR("The catalogue has no ", item->ItemId(), ": the item is passed over.");
        call.player.PassOver(*item);
    }
}

void DropUnknownLoads(Call& call) {
    Player& player = call.player;
    const auto isUnknown = [&](const String& trailer) {
        return !trailer.IsNullOrEmpty() && !FirstWhere(call.Title().TrailerData.trailerItemList,
                                                       [&](const TrailerItem& each) { return each.ItemId == trailer; });
    };
    const auto isGone = [&](const Shared<MissionData>& offer) { return offer && isUnknown(offer->TrailerItemId); };
    player.offers.RemoveIf([&](auto&, const Offer& offer) { return isGone(offer.mission) || isGone(offer.replaced); });
    if (isGone(player.CurrentDrive().offer)) player.EditDrive() = {};
    if (player.game->ProfileGameState != ProfileGameState::None && isUnknown(player.game->TrailerItemId))
        player.game.Edit().ProfileGameState = ProfileGameState::None;
}

/// The oldest office is the one that the company was founded with.
void RemakeLostNotes(Call& call) {
    Player& player = call.player;
    const std::vector<Owned*> offices = player.Items(ItemClass::CompanyOffice);
    if (player.HasProfile() || player.general->ProfileState < ProfileState::Tutorial || offices.empty()) return;
    Notes& notes = player.notes.Edit();
    notes.homeCity = call.content.CityOfOffice(offices.front()->ItemId()).city;
    notes.deliveries = player.Statistic(Stat::QuickMissionCount) + player.Statistic(Stat::CareerMissionCount);
}

/// No game starts without these three. Spent talent points come back, since only their sum is counted.
void RemakeUnreadableRecords(Call& call) {
    Player& player = call.player;
    const Place* home = call.content.FindCity(player.notes->homeCity);
    if (!home) return;
    const auto remake = [](auto& kept, auto record) {
        if (kept.CanEdit()) return;
        kept.StartOver();
        kept.Edit() = std::move(record);
    };
    remake(player.general, ProfileGeneral{.ProfileState = ProfileState::Done,
                                          .TutorialState = TutorialState::Done,
                                          .FavoriteTuckId = call.content.StarterTruck(home->region).id,
                                          .CompanyName = player.company->CompanyName});
    ProfileGame atHome;
    atHome.CurrentCity = atHome.CurrentGarage = home->city;
    atHome.CurrentPart = home->cell;
    *atHome.spawnPointData->truckLastPoint->spawnPointPosition = {home->garage.x, 0, home->garage.y};
    remake(player.game, std::move(atHome));
    remake(player.talents, StartingTalents(call.Title()));
}

/// One that the player has; else what a new player would get.
void ReplaceMissing(Call& call, String ProfileGeneral::* chosen, ItemClass itemClass, std::string_view firstItemId) {
    if (call.player.Find((*call.player.general).*chosen, itemClass)) return;
    const std::vector<Owned*> owned = call.player.Items(itemClass);
    const Owned& other = owned.empty() ? GrantItem(call, call.content.GoodsOf(firstItemId)) : *owned.front();
    call.player.general.Edit().*chosen = other.Id();
}

void KeepAbleToDrive(Call& call) {
    Player& player = call.player;
    const Place* home = call.content.FindCity(player.notes->homeCity);
    if (!home) return;
    const auto firstIn = [&](const char* store) { return Found(call.content.FindStore(store)).Items.at(0).ItemId; };
    ReplaceMissing(call, &ProfileGeneral::SelectedTruckInstanceId, ItemClass::Truck,
                   call.content.StarterTruck(home->region).id);
    ReplaceMissing(call, &ProfileGeneral::CharacterId, ItemClass::Character, firstIn("store_create_character"));
    ReplaceMissing(call, &ProfileGeneral::CompanyLogoId, ItemClass::CompanyLogo, firstIn("store_company_logo"));
    if (player.Items(ItemClass::CompanyOffice).empty()) GrantItem(call, call.content.OfficeIn(home->city));
    const Goods& ticket = call.content.TicketFor(home->region);
    if (!player.FindItem(ticket.ItemId)) GrantItem(call, ticket);
}

}  // namespace

void Repair(Call& call) {
    const std::optional<DateTime> lastCall = std::exchange(call.player.lastCall, call.now);
    if (!lastCall) {
        PassOverUnknownItems(call);
        DropUnknownLoads(call);
        RemakeLostNotes(call);
        RemakeUnreadableRecords(call);
        KeepAbleToDrive(call);
    }
    if (!lastCall || call.now < *lastCall) FollowClockBack(call);
}

}  // namespace server
