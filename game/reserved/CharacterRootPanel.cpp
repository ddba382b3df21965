#include "game/reserved/CharacterRootPanel.h"

#include "game/core/events/GamePlay.h"

namespace game {

REGISTER_COMPONENT(CharacterRootPanel);

namespace {

constexpr float CameraSeconds = 0.5f;

}  // namespace

void CharacterRootPanel::Enabled() {
    Listen<&CharacterRootPanel::FuelLoad>(Vant::Events::GamePlay::FuelLoad);
    Listen<&CharacterRootPanel::FuelLoadBreak>(Vant::Events::GamePlay::FuelLoadBreak);
    Listen<&CharacterRootPanel::FuelLoading>(loadButton->onClick);
}

void CharacterRootPanel::Started() {
    ShowGroup(characterMovePanel);
    HideGroup(fuelLoadPanel);
}

Routine CharacterRootPanel::FuelLoad() {
    co_await RealSeconds(CameraSeconds);
    InitValues();
    co_await FadeOut(gamePlayPanel, PanelSeconds);
    FadeIn(fuelLoadPanel, PanelSeconds);
}

void CharacterRootPanel::InitValues() {
    priceTxt->SetText(Concat(priceval));
    fuelBar->SetFill(0);
    fuelValueTxt->SetText("");
}

Routine CharacterRootPanel::FuelLoadBreak() {
    co_await RealSeconds(CameraSeconds);
    co_await FadeIn(gamePlayPanel, PanelSeconds);
    FadeOut(fuelLoadPanel, PanelSeconds);
}

void CharacterRootPanel::FuelLoading() {
    constexpr float Step = 10, Full = 100;
    constexpr size_t Digits = 4;
    priceval += Step;
    fuelBar->SetFill(priceval / Full);
    fuelValueTxt->SetText(Concat(priceval / Full, "/100f"));
    const std::string price = std::to_string(int(priceval));
    priceTxt->SetText(std::string(Digits - std::min(price.size(), Digits), '0') + price);
}

}  // namespace game
