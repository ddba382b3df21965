// What a truck is called and what it can do, as showroom, own trucks and upgrades show it.
#pragma once

#include "engine/ui/widgets/Bar.h"
#include "game/ui/VantPanel.h"
#include "records/catalogue/Catalogue.h"
#include "records/rules/UpgradeLevels.h"

namespace game {

/// Where it may drive: "Europe, Middle East". Empty for an unknown truck.
std::string RegionsOf(std::string_view truckItemId);
/// Where the player is now.
bool MayDriveHere(std::string_view truckItemId);

/// <truck-figures>: torque, comfort and tank, each as a figure over a bar.
class TruckFigures final : public Component {
public:
    /// They become the game manager's present values too.
    void Show(const EconomyTruckData& model, const UpgradeLevels& levels = {});

private:
    Ref<Text> truckTorqueText, truckComfortText, truckFuelTankText;
    Ref<Bar> truckTorqueImage, truckComfortImage, truckFuelTankImage;
    FIELDS(TruckFigures, truckTorqueText, truckComfortText, truckFuelTankText, truckTorqueImage, truckComfortImage,
           truckFuelTankImage)
};

/// <truck-tallies>: torque, comfort and tank. They tell two trucks of one model apart.
class TruckTallies final : public Component {
public:
    /// Nothing for an unknown model.
    void Show(const Shared<EconomyTruck>& model, const UpgradeLevels& levels);

private:
    Ref<Text> torqueText, comfortText, fuelTankText;
    FIELDS(TruckTallies, torqueText, comfortText, fuelTankText)
};

/// Maker's logo, name and figures. An unknown truck leaves them as they are.
class TruckPropertiesPanel : public Component {
protected:
    void ShowModel(std::string_view itemId, const UpgradeLevels& levels = {});
    void ShowOwned(std::string_view itemInstanceId);

    Ref<Image> truckLogoImage;
    Ref<Text> truckNameText;
    Ref<TruckFigures> figures;
    FIELDS(TruckPropertiesPanel, truckLogoImage, truckNameText, figures)
};

class ShowroomTruckPropertiesPanel final : public TruckPropertiesPanel {
    void Enabled() override;
};

class MyTrucksPropertiesPanel final : public TruckPropertiesPanel {
    void Enabled() override;
};

class MyTrucksUpgradePropertiesPanel final : public TruckPropertiesPanel {
    void Enabled() override;
    void SetMyTrucksUpgradePanel();
};

/// <truck-specs>: a model's measures and origin, and its history where the screen has room for that.
class TruckSpecPanel final : public Component {
    void Enabled() override;
    void ShowTruckSpecPanel(const std::string& truckId);

    Ref<Text> wheelbaseText, transmissionText, axlesText, lenghtText, heightText, widthText, madeInText, truckNameText,
        truckHistoryText;
    FIELDS(TruckSpecPanel, wheelbaseText, transmissionText, axlesText, lenghtText, heightText, widthText, madeInText,
           truckNameText, truckHistoryText)
};

}  // namespace game
