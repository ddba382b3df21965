// The board in a garage.
#pragma once

#include "engine/render/effects/WorldSprites.h"
#include "records/Record.h"

namespace game {

/// The board with the company's figures.
class GarageUiController final : public Component {
public:
    void UpdateCompanyStatUi();

    Ref<WorldText> _companyNameText, _companyValueText, _currentOfficeText, _officeCountText, _currentTruckText;
    Ref<WorldText> _totalXpText, _currentLevelText;
    Ref<SpriteRenderer> _companyLogoImg;  // disabled until it has a picture
    FIELDS(GarageUiController, _companyNameText, _companyValueText, _currentOfficeText, _officeCountText,
           _currentTruckText, _totalXpText, _currentLevelText, _companyLogoImg)

private:
    void Enabled() override;
    void Started() override;
};

}  // namespace game
