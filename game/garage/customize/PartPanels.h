// The nine categories of the parts shop: one list, and what each adds to it.
#pragma once

#include "engine/ui/widgets/RowList.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/garage/customize/PartRows.h"
#include "game/ui/VantPanel.h"

namespace game {

/// The parts of one slot for the selected truck. It changes nothing itself: the cart collects what its rows raise.
class PartListPanel : public VantPanel {
protected:
    /// A class with an Enabled of its own calls this one first.
    void Enabled() override;
    /// With no row picked. Of paints, only those of that finish.
    void List(PartSlot slot, PaintType finish = PaintType::None);
    /// For the three that show themselves and the cart, and list at an event of their own.
    void OpenOn(Event<>& show, Event<>& listing, PartSlot slot);
    /// By its id, unless a category counts otherwise. `row` counts from 0.
    virtual int NumberOf(const ShopPart& part, int row, int ownedCount) const;

    Ref<RowList> contentParent;
    Ref<ScrollView> listView;
    FIELDS(PartListPanel, contentParent, listView)

private:
    Ref<PartRow> lastSelectedButton;
};

class MyTrucksCustomizePaintPanel final : public PartListPanel {
    void Enabled() override;

    Ref<Toggle> solidPaintButton, mattePaintButton, metallicPaintButton;
    MORE_FIELDS(MyTrucksCustomizePaintPanel, PartListPanel, solidPaintButton, mattePaintButton, metallicPaintButton)
};

class MyTrucksCustomizeHornPanel final : public PartListPanel {
    void Enabled() override;
    int NumberOf(const ShopPart& part, int row, int ownedCount) const override;
};

/// Six kinds: first the choice between them, then the list of one.
class MyTrucksCustomizeAccessoryPanel final : public PartListPanel {
public:
    void ShowChooser();
    bool accessoryInstantiated() const { return accessoryContentParent->IsActiveSelf(); }

private:
    void Enabled() override;
    int NumberOf(const ShopPart& part, int row, int ownedCount) const override;

    Ref<UIGroup> basePanel;
    Ref<Object> accessoryContentParent;
    Ref<Button> accessoryConsoleButton, accessoryWindowButton, accessoryLeftWindowButton, accessoryWindshieldButton,
        accessoryFanButton, accessoryEmojiButton;
    MORE_FIELDS(MyTrucksCustomizeAccessoryPanel, PartListPanel, basePanel, accessoryContentParent,
                accessoryConsoleButton, accessoryWindowButton, accessoryLeftWindowButton, accessoryWindshieldButton,
                accessoryFanButton, accessoryEmojiButton)
};

/// Front rims only: those at the back follow them.
class MyTrucksCustomizeRimPanel final : public PartListPanel {
    void Enabled() override;
};

/// What was picked last. Only bull bars are listed.
ENUM(SelectedBarType, None, InventoryBull, InventoryHigh, InventoryLow, InventoryMulti, InventoryVisor, EconomyBull,
     EconomyHigh, EconomyLow, EconomyMulti, EconomyVisor);

class MyTrucksCustomizeBarPanel final : public PartListPanel {
    void Enabled() override;

    SelectedBarType selectedBarType = SelectedBarType::None;
};

class MyTrucksCustomizeBodyKitPanel final : public PartListPanel {
    void Enabled() override;
};

class MyTrucksCustomizeYellowLightPanel final : public PartListPanel {
    void Enabled() override;
};

class MyTrucksCustomizeVinylPanel final : public PartListPanel {
    void Enabled() override;
};

class MyTrucksCustomizeWindowTintPanel final : public PartListPanel {
    void Enabled() override;
};

}  // namespace game
