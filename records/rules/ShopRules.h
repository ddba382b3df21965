// What the shop sells to whom, and at what price. Screens ask here before they send, and the backend before it acts.
#pragma once

#include <chrono>

#include "records/calls/Wire.h"
#include "records/catalogue/ContentRules.h"
#include "records/player/Profile.h"

namespace records {

/// Within this time a second request for the same level is taken for a double tap, and does nothing.
constexpr std::chrono::seconds DoubleTap{1};

constexpr int TenthsOfVipLevel = 10;

/// What it costs to fill up from one tenth to another. In steps or at once, the whole level costs the same.
VantCurrency PriceOfTenths(const VIPRuleData& level, int from, int to);

constexpr int StartingLevel(TalentType talent) { return talent == TalentType::RawMaterial ? 1 : 0; }

/// Whoever buys, as the rules below see them.
class Customer {
public:
    /// Null for an unknown id.
    virtual const wire::CatalogItem* FindGoods(std::string_view itemId) const = 0;
    /// The item ids of what they own of a class.
    virtual std::vector<std::string_view> Owned(std::string_view itemClass) const = 0;
    virtual const ProfileTalent& Talents() const = 0;

protected:
    ~Customer() = default;
};

/// They have this one-of-a-kind thing.
bool HasAlready(const Customer& customer, const wire::CatalogItem& item);
/// Or one that is in this bundle.
bool WouldOwnTwice(const Customer& customer, const wire::CatalogItem& goods);
bool IsFreeOfAds(const Customer& customer);
/// The shop sells nothing that would change nothing.
bool IsOfUse(const Customer& customer, const wire::CatalogItem& goods);

}  // namespace records
