// Handing things to a player. Whatever is granted is whole at once: no later call has to finish it.
#pragma once

#include "records/calls/RewardCalls.h"
#include "records/rules/ShopRules.h"
#include "server/rules/Call.h"

namespace server {

class CallingPlayer final : public Customer {
public:
    explicit CallingPlayer(Call& call) : call(call) {}
    const wire::CatalogItem* FindGoods(std::string_view itemId) const override;
    std::vector<std::string_view> Owned(std::string_view itemClass) const override;
    const ProfileTalent& Talents() const override;

private:
    Call& call;
};

/// A single item with its starting data.
Owned& GrantItem(Call& call, const Goods& goods);

/// An item, or the contents of a bundle: its money, its items, and itself where it is kept as a proof. A piece that
/// the player has already is paid as `insteadOfOwned`, or granted again without that.
std::vector<Owned*> Grant(Call& call, const Goods& goods, std::optional<VantCurrency> insteadOfOwned = std::nullopt);

/// Tells of granted items, and uses up those that satisfy a need at once.
List<wire::ItemInstance> HandOver(Call& call, const std::vector<Owned*>& granted);

// How replies tell of prizes. Each leaves the reply's part alone unless the item is of its class.
void Describe(Call& call, Owned& item, GrantedTruck& part);
void Describe(Call& call, Owned& item, GrantedDriver& part);
void Describe(Call& call, Owned& item, GrantedBoostXP& part);
void Describe(Call& call, Owned& item, GrantedBoostCurrency& part);
void Describe(Call& call, Owned& item, GrantedBoostRepairKit& part);
void Describe(Call& call, Owned& item, GrantedBoostDriverDiscount& part);

void DescribeIn(Call& call, Owned& item, const auto&... parts) { (Describe(call, item, *parts), ...); }

/// Uses an item up and says so; false if that was done before.
bool UseUp(Call& call, const String& instanceId, ItemClass itemClass);
void SetSpins(Owned& stack, int spins);
/// As it was sold.
void SetRegion(Owned& ticket, const Goods& goods);
/// Counts one use; the last one removes the item.
void UseOnce(Player& player, Owned& item);
/// Boosts that have been over for a day.
void RemoveStaleBoosts(Call& call);

}  // namespace server
