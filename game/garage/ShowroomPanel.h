// The showroom's screen: every truck of the catalogue, to be looked at and bought for oneself or for a driver.
#pragma once

#include "engine/ui/widgets/RowList.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/garage/PriceTag.h"
#include "game/ui/VantPanel.h"
#include "game/ui/widgets/Confetti.h"
#include "records/catalogue/Catalogue.h"

namespace game {

bool HasGarageInNorthAmerica();
/// The item id of the truck that the tutorial has the player buy.
std::string TutorialTruck();

class ShowroomTruckSelectionButton final : public Widget {
public:
    void Set(const std::string& itemId, bool isOwned);
    void ChangeButtonActivity(bool active) { OwnElement().Set(state::on, active); }

    std::string ItemId;

private:
    Ref<Image> truckImage;
    Ref<Text> nameText;
    Ref<Object> ownedMark;
    FIELDS(ShowroomTruckSelectionButton, truckImage, nameText, ownedMark)
};

/// Shows a price, and asks for the pop-up that confirms it.
class TruckBuyButton : public Component {
public:
    /// Only while it has something to sell.
    void Show(bool shown) { Owner().SetActive(shown && !ItemId.empty()); }

protected:
    void Offer(const std::string& itemId, const Shared<StoreEntry>& entry);

    std::string ItemId;
    Ref<Button> button;
    Ref<PriceTag> priceText;
    FIELDS(TruckBuyButton, button, priceText)
};

class ShowroomTruckBuyButton final : public TruckBuyButton {
public:
    void Set(const std::string& itemId);

private:
    void Enabled() override;
};

class ShowroomCompanyTruckBuyButton final : public TruckBuyButton {
public:
    void Set(const std::string& companyTruckId);

private:
    void Enabled() override;
};

class ShowroomPanel final : public VantPanel {
public:
    static inline InstanceRef<ShowroomPanel> Instance;

    /// Leaves as the back button does.
    void GoBackTutorial() { Restart(leaving, ShowroomBack()); }

private:
    void Created() override;
    void Enabled() override;
    void ListenToPopUps();

    void ShowShowroomPanel();
    void ShowShowroomPanelFromError();
    void OnShowroomInventoryChanged();
    void ShowWhatIsOwned();
    void SetShowroomPanel();
    void FillList();
    void ShowShowroomTruck(const std::string& itemId);
    void SetShowroomTruck(const std::string& itemId);
    void SetButtonActivity();
    void SetOwnedStatus(bool owned);
    void ShowAvailability(const EconomyTruck& model);
    void ShowBuyButton();

    void ShowInterior(bool inside);
    Routine HintAtLookingRound();
    void ShowPanel(const Ref<UIGroup>& popUp);
    void HideAllPanels();

    void Back();
    void BacktoMainMenu();
    Routine ShowroomBack();

    Ref<Button> backButton, showTruckInteriorButton, showTruckExteriorButton, getProBtn;
    Ref<ShowroomTruckBuyButton> truckBuyButton;
    Ref<ShowroomCompanyTruckBuyButton> companyTruckBuyButton;
    Ref<Toggle> yourselfButton, driverButton;
    Ref<Object> yourselfActiveText, yourselfBoughtText, ownedImage, selectionField, dailyLoginField,
        truckNotAvailableParent, notAvailableAmerica, notAvailableEurope, bottomPanel, touchArea;
    Ref<Element> truckAvailableParent;
    Ref<Icon> availableSymbol;
    Ref<Text> availableText;
    Ref<UIGroup> basePopUpPanel, buyTruckForMePopUpPanel, buyTruckForDriverPopUpPanel, connectTruckToGaragePopUpPanel,
        truckPropertiesPanel, truckSpecsPanel, insideJoystick;
    Ref<Text> prizeText;
    Ref<RowList> showroomContentParent;
    Ref<ScrollView> shelf;
    Ref<Confetti> confetti;
    FIELDS(ShowroomPanel, backButton, showTruckInteriorButton, showTruckExteriorButton, getProBtn, truckBuyButton,
           companyTruckBuyButton, yourselfButton, driverButton, yourselfActiveText, yourselfBoughtText, ownedImage,
           selectionField, dailyLoginField, truckAvailableParent, availableSymbol, availableText,
           truckNotAvailableParent, notAvailableAmerica, notAvailableEurope, bottomPanel, touchArea, basePopUpPanel,
           buyTruckForMePopUpPanel, buyTruckForDriverPopUpPanel, connectTruckToGaragePopUpPanel, truckPropertiesPanel,
           truckSpecsPanel, insideJoystick, prizeText, showroomContentParent, shelf, confetti)

    std::string lastShowedTruckId;
    bool isOpen = false;             // trucks also come from the shop and from ads
    bool isComingFromError = false;  // the player was sent here for a driver's truck
    bool hasBeenInside = false;
    Ref<UIGroup> openPopUp;
    RoutineHandle hinting, leaving;
};

}  // namespace game
