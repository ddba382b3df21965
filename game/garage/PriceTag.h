// A catalogue entry's price in the colour of its currency; those are pale, so it stands on something dark.
#pragma once

#include "game/ui/widgets/Money.h"
#include "records/catalogue/EconomyRecord.h"

namespace game {

class PriceTag final : public PriceLine {
public:
    /// What costs nothing says so.
    void Show(const StoreEntry& entry);
    void Show(const VantCurrency& price, std::string_view purchaseItemId = {});
};

}  // namespace game
