// The offices tab: those that the company has and those on offer, and its four pop-ups.
#pragma once

#include "game/company/CompanyPieces.h"

namespace game {

using OfficeOffer = Shared<EconomyItem<EconomyCompanyOffice>>;

/// A row. It holds an office or an offer.
class CompanyOfficesSelectionButton final : public Widget {
public:
    void Set(const Company::Office& owned);
    void Set(const OfficeOffer& entry);
    void Announce() const;

private:
    void Arrange(std::string_view itemId, std::string_view nameKey);

    Ref<Object> lockedImage, arrowImage, getProField;
    Ref<Text> cityText, levelText, truckCountText, driverCountText;
    FIELDS(CompanyOfficesSelectionButton, lockedImage, arrowImage, getProField, cityText, levelText, truckCountText,
           driverCountText)

    Company::Office office;
    OfficeOffer offer;
};

class CompanyOfficesPanel final : public CompanyTab {
public:
    /// True where the player holds no ticket for the city's region.
    static bool CheckProPackAvailable(CityType city);

private:
    void Enabled() override;
    void SetCompanyOfficesPanel();
    void SelectOffice(const Company::Office& office);
    void SelectOffer(const OfficeOffer& offer);
    void ShowCard(std::string_view itemId, const Ref<Button>& action);

    Ref<RowList> companyOfficesContentParent;
    Ref<Button> buyButton, detailsButton, getProButton;
    Ref<PriceTag> buyPriceText;
    Ref<Object> whileChosen, whileNone;
    Ref<Image> cardImage;
    Ref<Text> cardNameText, cardNoteText;
    Ref<UIGroup> CompanyOfficesBuyConfirmationPanel, CompanyOfficesUpgradeConfirmatationPanel,
        CompanyOfficesDetailsPanel, CompanyOfficesAssignTruckPanel;
    MORE_FIELDS(CompanyOfficesPanel, CompanyTab, companyOfficesContentParent, buyButton, detailsButton, getProButton,
                buyPriceText, whileChosen, whileNone, cardImage, cardNameText, cardNoteText,
                CompanyOfficesBuyConfirmationPanel, CompanyOfficesUpgradeConfirmatationPanel,
                CompanyOfficesDetailsPanel, CompanyOfficesAssignTruckPanel)

    Company::Office chosenOffice;
    OfficeOffer chosenOffer;
};

class CompanyOfficesBuyConfirmationPanel final : public PaidQuestion {
    void Enabled() override;
    void ShowBuyConfirmationPanel(const OfficeOffer& entry);
    bool Confirm(const VantCurrency& price) override;
    void Cancel() override;

    Ref<Text> officeNameText;
    Ref<Image> picture;
    MORE_FIELDS(CompanyOfficesBuyConfirmationPanel, PaidQuestion, officeNameText, picture)

    OfficeOffer offer;
};

class CompanyOfficesUpgradeConfirmationPanel final : public PaidQuestion {
    void Enabled() override;
    void ShowMyOfficesUpgradeConfirmationPanel(const Company::Office& shown);
    bool Confirm(const VantCurrency& price) override;
    void Cancel() override;

    Ref<Text> officeNameText, previousLevelText, nextLevelText;
    Ref<Image> picture;
    MORE_FIELDS(CompanyOfficesUpgradeConfirmationPanel, PaidQuestion, officeNameText, previousLevelText, nextLevelText,
                picture)

    Company::Office office;
};

class CompanyOfficesDetailsPanel final : public VantPanel {
    void Enabled() override;
    void ShowCompanyOfficesDetailsPanel(const Company::Office& shown);
    void UseSlot(int place);

    Ref<Button> closeButton, upgradeButton, confirmButton;
    Ref<Text> officeNameText, officeTruckCountText, driverCountText;
    Ref<Object> fullUpgradedField;
    Ref<RowList> truckSlotParent;
    FIELDS(CompanyOfficesDetailsPanel, closeButton, upgradeButton, confirmButton, officeNameText, officeTruckCountText,
           driverCountText, fullUpgradedField, truckSlotParent)

    Company::Office office;
    std::vector<Company::Truck> trucks;  // as the slots show them
};

/// Offers the trucks that no office holds, and that are built for this one's region.
class CompanyOfficesAssignTruckPanel final : public VantPanel {
    void Enabled() override;
    void ShowCompanyOfficesAssignTruckPanel(const Company::Office& shown);
    void CompanyOfficeAssignSelectedTruckChange(const Company::Office& target, const std::string& truckInstanceId);

    Ref<Button> closeButton, confirmButton;
    Ref<Text> officeNameText;
    Ref<ListView> candidates;
    FIELDS(CompanyOfficesAssignTruckPanel, closeButton, confirmButton, officeNameText, candidates)

    Company::Office office;
    std::string chosenTruckId;
};

}  // namespace game
