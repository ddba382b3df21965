// The fifteen kinds of part that the cart takes, each with its own records and events, behind one interface.
#pragma once

#include "engine/object/Component.h"
#include "records/calls/CustomizeCarts.h"
#include "records/player/InventoryTruck.h"

namespace game {

/// One thing to choose: an owned part, or an entry of the catalogue.
struct ShopPart {
    /// The entry that stands for an empty slot, or for the truck's own body.
    bool IsNoPart() const { return owned && owned->ItemInstanceId.IsNullOrEmpty(); }

    PartSlot slot = PartSlot::Paint;
    Shared<InventoryPart> owned;  // one of these two
    Shared<StoreEntry> entry;
    std::string ItemId, nameKey;
    std::string catalogueColour;  // RRGGBB, where the kind has one
    std::string ColorHexCode;     // as the player has chosen it
    PaintType finish = PaintType::None;
    int catalogueIndex = 0;  // among those that fit the truck
};

/// Each slot holds one part at most, in one of the two records.
struct Cart {
    bool IsEmpty() const { return customizeInventoryShop->IsEmpty() && customizePurchaseShop->IsEmpty(); }

    const Shared<CustomizeInventoryShop> customizeInventoryShop = New<CustomizeInventoryShop>();
    const Shared<CustomizePurchaseShop> customizePurchaseShop = New<CustomizePurchaseShop>();
};

/// The id of the choice that takes a bull bar or roof lights off.
inline constexpr std::string_view NoPartId = "none";

class PartKind {
public:
    /// In the order of the cart's rows.
    static std::span<const std::unique_ptr<PartKind>> All();
    static const PartKind& Of(PartSlot slot);

    virtual ~PartKind() = default;

    /// No part (where that is a choice), what is owned for this truck, then the rest that fits it.
    virtual std::vector<ShopPart> Offered(const InventoryTruck& truck) const = 0;

    /// Raises its Selected or AddCart event.
    virtual void Choose(const ShopPart& part) const = 0;
    /// Raises its Removed or RemoveCart event.
    virtual void Withdraw(const ShopPart& part) const = 0;

    /// Until the listener is disabled, those four events change the cart. `onChange` learns whether it was only the
    /// colour of the part in it.
    virtual void Serve(Component& listener, Cart& cart, std::function<void(bool onlyColour)> onChange) const = 0;
    virtual std::optional<ShopPart> In(const Cart& cart) const = 0;
    virtual void TakeOut(Cart& cart) const = 0;

    struct Traits {
        PartSlot slot;
        std::string_view analyticsType;  // empty: its taps aren't counted
    };
    const Traits traits;

protected:
    explicit PartKind(Traits traits) : traits(traits) {}
};

/// Of "RRGGBB"; none for a code that is no colour.
std::optional<Color> ColourOfCode(std::string_view code);

}  // namespace game
