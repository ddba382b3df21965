// The showroom's three questions: buy for oneself, buy for a driver, and which office gets that truck.
#pragma once

#include "game/company/CompanyPieces.h"
#include "game/ui/Funds.h"
#include "game/ui/VantPanel.h"

namespace game {

// The entries that sell a truck; null if there is none, or it has no price.
Shared<StoreEntry> OfferOfTruck(std::string_view itemId);
Shared<StoreEntry> OfferOfCompanyTruck(std::string_view companyTruckId);

/// Sends the purchase. False if the player can't pay, and has been told so.
bool BuyTruckForMe(const StoreEntry& entry);

/// The showroom opens and closes it; it only fills itself and buys.
class BuyTruckPopUp : public VantPanel {
protected:
    void Enabled() override;
    /// Without an offer or a model, nothing can be confirmed.
    void Fill(Shared<StoreEntry> entry, std::string_view truckItemId);
    virtual void Confirm(const StoreEntry& entry) = 0;
    /// The key of what keeps such a truck from driving. Empty if nothing does.
    virtual std::string_view Drawback(const EconomyTruck& model) const;

    Ref<Image> truckImage;
    Ref<Text> truckNameText, uselessText, regionsText;
    Ref<Object> uselessField;
    Ref<PriceTag> priceText;
    Ref<Button> closeButton, cancelButton, confirmButton;
    FIELDS(BuyTruckPopUp, truckImage, truckNameText, uselessText, regionsText, uselessField, priceText, closeButton,
           cancelButton, confirmButton)

private:
    Shared<StoreEntry> offer;
};

class BuyTruckForMePopUp final : public BuyTruckPopUp {
    void Enabled() override;
    void Confirm(const StoreEntry& entry) override;
    std::string_view Drawback(const EconomyTruck& model) const override;
};

class BuyTruckForDriverPopUp final : public BuyTruckPopUp {
    void Enabled() override;
    void Confirm(const StoreEntry& entry) override;
};

class ConnectTruckToGaragePopUp final : public VantPanel {
    void Enabled() override;
    void ShowConnectTruckToGaragePopUpPanel(const std::string& companyTruckInstanceId);
    void OnCompanyCaughtUp();
    void Confirm();

    Ref<Image> truckImage;
    Ref<Text> truckNameText;
    Ref<OfficeChoice> offices;
    Ref<Button> closeButton, confirmButton;
    FIELDS(ConnectTruckToGaragePopUp, truckImage, truckNameText, offices, closeButton, confirmButton)

    std::string truckInstanceId;
};

}  // namespace game
