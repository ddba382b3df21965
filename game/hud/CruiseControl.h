// The three buttons of the cruise control, and the speed that it is set to. Whether it is on, the truck knows.
#pragma once

#include "engine/ui/Ui.h"
#include "records/Record.h"

namespace game {

class CruiseControl final : public Component {
public:
    void CruiseButtonClick();
    void CruiseUp() { Step(1); }
    void CruiseDown() { Step(-1); }
    /// In the player's unit.
    int ReturnSpeed() const;
    static std::string ReturnSpeedTypeName();

    float defaultCruiseSpeed = 45;  // km/h

private:
    void Enabled() override;
    void Frame() override;

    /// By one of the player's unit.
    void Step(float way);

    Ref<Button> cruiseBtn, cruiseUpButton, cruiseDownButton;
    Ref<Text> cruiseSpeedText, cruiseSpeedTypeText;
    FIELDS(CruiseControl, cruiseBtn, cruiseUpButton, cruiseDownButton, cruiseSpeedText, cruiseSpeedTypeText)

    bool isWhole = false;  // in the player's unit, as 45 km/h are not in miles
};

}  // namespace game
