// Buying fuel at a pump: the offer, the driver getting out, and the slip that counts while its button is held.
#pragma once

#include "engine/ui/widgets/Bar.h"
#include "game/ui/AwaitedAnswer.h"
#include "game/ui/widgets/Money.h"
#include "game/vehicle/driver/PumpScreen.h"
#include "game/vehicle/input/CabControl.h"
#include "records/rules/Fuel.h"

namespace game {

class FuelStation;

/// What has been pumped, and what that costs. Only whole litres are paid for.
struct FuelOrder {
    /// As far as tank and cash allow.
    void Pump(float litres, int64_t cash);
    /// The last part of a litre that fills the tank counts as a whole one.
    int Litres() const;
    int Price() const { return _literPrice.Of(Litres()); }

    float _firstFuel = 0, _currentFuel = 0;  // litres
    int _maxFuel = 0;
    FuelPrice _literPrice;
};

class FuelLoadPanel final : public PumpScreen {
    void Enabled() override;
    void Frame() override;

    void FuelArea(Ref<FuelStation> at);
    void FuelInfoClose() { station = nullptr; }
    bool IsOffering() const;
    void ShowOffer(bool shown);
    void InfoFuelButton();
    static void BringTo(const FuelStation& pump);
    Routine DelayForExitTruck();
    void FuelLoad();
    void ShowOrder();
    void LoadFuel() { _isFuelLoading = true; }
    void FuelLoadBreak() { _isFuelLoading = false; }
    void BuyFuel();
    void SetFreeButton();
    void ExitButton();
    void Leave(Event<>& how);
    void SetInitialValues();

    Ref<UIGroup> infoPanel, loadPanel;
    Ref<Button> infoFuelButton, priceButton, freeButton, exitButton;
    Ref<CabControl> loadButton;
    Ref<Bar> tankBar, fuelBar, firstFuelBar;
    Ref<Text> tankText, literText, perText;
    Ref<Object> priceLine;
    Ref<PriceLine> priceText, totalPriceTxt;
    FIELDS(FuelLoadPanel, infoPanel, loadPanel, infoFuelButton, priceButton, freeButton, exitButton, loadButton,
           tankBar, fuelBar, firstFuelBar, tankText, literText, perText, priceLine, priceText, totalPriceTxt)

    Ref<FuelStation> station;  // that the truck stands at
    Ref<FuelStation> lastUsed;
    bool isOffered = false;
    bool _isFuelLoading = false;
    float _percentage = 0.53f;  // litres in a sixtieth of a second
    FuelOrder order;
};

/// The rescue of a truck that has run dry: for cash, or else for an advertisement.
class OutOfGasPanel final : public Widget {
    void Enabled() override;
    void OnFuelFail();
    void Pay();
    void ResetPlayButtonClick();
    void SetFreeButton();

    Ref<Button> payButton, watchButton;
    Ref<PriceLine> payText;
    FIELDS(OutOfGasPanel, payButton, watchButton, payText)

    bool _isPayButtonClicked = false;
    AwaitedAnswer reply;
    TimerHandle guard;
};

}  // namespace game
