// The parts shop: opens one category at a time, and knows where its back button leads.
//
//   MyTrucksCustomizePanel   this class
//   PartKinds.h              the table of slots, with their records and events
//   PartPanels.h, PartRows.h the lists of the nine categories, and their tiles
//   Pickers.h                colour, wheel and bar pickers
//   CartPanel.h              cart and checkout
//
// A tile raises an event, the cart takes the part, and game/spawn dresses the truck with the cart. So the truck always
// shows what a checkout would give.
#pragma once

#include "game/cameras/CameraManager.h"
#include "game/garage/customize/CartPanel.h"
#include "game/garage/customize/PartPanels.h"
#include "game/garage/customize/Pickers.h"

namespace game {

/// Asks once more before the checkout, for whoever raises UIMenu.ShowMyTrucksCustomizeBuyPopUp.
class MyTruckCustomizeBuyPopUp final : public VantPanel {
public:
    Ref<Button> closeButton, yesButton, noButton;
    FIELDS(MyTruckCustomizeBuyPopUp, closeButton, yesButton, noButton)
};

class MyTrucksCustomizePanel final : public VantPanel {
    using View = CameraManager::CompanySubPanel;
    enum class BackTo { MyTrucks, Base, AccessoryKinds, BarPicker };

    struct Category {
        Ref<Button> button;
        Ref<UIGroup> panel;
        Event<>* show;
        View view;
        std::string_view titleKey;
    };

    void Enabled() override;
    void WireCategories();
    void WireBuyPopUp();

    void ShowMyTrucksCustomizePanel();
    void SetMyTrucksCustomizePanel();
    void Open(const Category& category);
    void Back();
    void CloseBullBars();
    void ShowPanel(const Ref<UIGroup>& panel);
    void HideAllPanels();
    void CloseBuyPopUp();

    Ref<Text> title;
    Ref<Button> backButton, paintButton, rimButton, accessoryButton, windowTintButton, barButton, bodyKitButton,
        hornButton, vinylButton, yellowLightButton;
    Ref<UIGroup> basePanel, paintPanel, rimsPanel, barPanel, bodyKitPanel, windowTintPanel, hornPanel, vinylPanel,
        yellowLightPanel, basePopUpPanel;
    Ref<MyTrucksCustomizeAccessoryPanel> accessoryPanel;
    Ref<MyTrucksCustomizeShopListPanel> customizeShopListPanel;
    Ref<MyTruckCustomizeBuyPopUp> buyProductPopUp;
    Ref<ColorPickerPanel> colorPickerPanel;
    Ref<BarCanvas3D> barCanvas3D;
    Ref<Object> touchArea;
    FIELDS(MyTrucksCustomizePanel, title, backButton, paintButton, rimButton, accessoryButton, windowTintButton,
           barButton, bodyKitButton, hornButton, vinylButton, yellowLightButton, basePanel, paintPanel, rimsPanel,
           barPanel, bodyKitPanel, windowTintPanel, hornPanel, vinylPanel, yellowLightPanel, basePopUpPanel,
           accessoryPanel, customizeShopListPanel, buyProductPopUp, colorPickerPanel, barCanvas3D, touchArea)

    BackTo back = BackTo::MyTrucks;
};

}  // namespace game
