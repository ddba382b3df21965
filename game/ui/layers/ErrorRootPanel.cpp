#include "game/ui/layers/ErrorRootPanel.h"

#include "engine/object/Json.h"
#include "game/core/events/Error.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UIMenu.h"
#include "game/ui/MenuHub.h"
#include "records/calls/SaveTrouble.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(ErrorPanel);
REGISTER_COMPONENT(ErrorRootPanel);

void ErrorPanel::Write(const ErrorRow& row, std::string_view subHeaderKey) {
    symbol->SetName(row.icon);
    headerText->SetKey(row.headerKey);
    explanationText->SetKey(row.explanationKey);
    if (subHeaderText) subHeaderText->SetKey(subHeaderKey);
}

void ErrorRootPanel::Created() {
    VantPanel::Created();
    for (const ErrorRow& row : ErrorCatalogue()) {
        const auto subscribe = [&]<class... Payload>(Event<Payload...>* event) {
            event->Add(*this, [this, &row](const Payload&... payload) {
                if (IsLive()) Show(row, payload...);
            });
        };
        std::visit(subscribe, row.event);
    }
}

void ErrorRootPanel::Enabled() {
    Listen<&ErrorRootPanel::OnPlayFabError>(PlayFab::OnPlayFabError);
    Listen<&ErrorRootPanel::OnPlayFabFunctionError>(PlayFab::OnPlayFabFunctionError);
    Listen<&ErrorRootPanel::OnPlayFabFunctionContextError>(PlayFab::OnPlayFabFunctionContextError);
    for (const ErrorPanel* kind : Kinds()) {
        Listen<&ErrorRootPanel::Close>((kind->yesButton ? kind->noButton : kind->exitButton)->onClick);
        if (kind->yesButton) Listen<&ErrorRootPanel::Yes>(kind->yesButton->onClick);
    }
}

std::array<ErrorPanel*, 4> ErrorRootPanel::Kinds() const {
    return {&*errorPanelTextButton, &*errorPanelHeaderTextButton, &*errorPanelTextYesNo, &*errorPanelHeaderTextYesNo};
}

void ErrorRootPanel::Show(const ErrorRow& row) {
    Open(row, row.yes.empty() ? *errorPanelTextButton : *errorPanelTextYesNo, "");
}

void ErrorRootPanel::Show(const ErrorRow& row, const std::string& subHeaderKey) {
    Open(row, row.yes.empty() ? *errorPanelHeaderTextButton : *errorPanelHeaderTextYesNo, subHeaderKey);
}

void ErrorRootPanel::Show(const ErrorRow& row, const Shared<InventoryCompanyDriver>& aboutDriver) {
    Show(row, aboutDriver ? std::string(aboutDriver->ItemId) : "");
    driver = aboutDriver;
}

void ErrorRootPanel::Open(const ErrorRow& row, ErrorPanel& kind, std::string_view subHeaderKey) {
    shown = &row;
    driver = nullptr;
    kind.Write(row, subHeaderKey);
    ShowPanel(kind);
}

void ErrorRootPanel::ShowPanel(ErrorPanel& kind) {
    // The pop-up of an earlier error is still open inside the hidden root, and must not flash up with it.
    if (canvasGroup->opacity == 0)
        for (const ErrorPanel* other : Kinds()) PanelActivator::DeActivePanel(other->canvasGroup);
    Error::ShowEventRootPanel.Raise();
    HideAllPanels();
    PanelActivator::ActivePopUpWithEffect(kind.canvasGroup);
}

void ErrorRootPanel::HideAllPanels() {
    for (const ErrorPanel* kind : Kinds()) {
        // While it shrinks, its Yes would carry out the steps of the newer error.
        kind->canvasGroup->interactable = false;
        PanelActivator::DeActivePopUpWithEffect(kind->canvasGroup);
    }
}

void ErrorRootPanel::OnPlayFabError(const Shared<wire::TransportError>& error) {
    LOG_ERROR("OnPlayFabError: ", error ? Concat(error->Code, ": ", error->Message) : "");
    if (!error || TroubleIn(*error) == SaveTrouble::None) Show(BackendErrorRow());
}

void ErrorRootPanel::OnPlayFabFunctionError(const Shared<wire::ExecutionError>& error) {
    LOG_ERROR("OnPlayFabFunctionError: ", ToJson(error));
    Show(BackendErrorRow());
}

void ErrorRootPanel::OnPlayFabFunctionContextError(const Shared<AzureFunctionError>& error) {
    LOG_ERROR("OnPlayFabFunctionError: ", error ? ToJson(error) : "");
    Show(error ? RefusalRow(error->Message.Str()) : BackendErrorRow());
}

void ErrorRootPanel::Close() { Error::HideEventCanvas.Raise(); }

void ErrorRootPanel::Yes() {
    for (const YesStep step : shown->yes) Take(step);
}

void ErrorRootPanel::Take(YesStep step) {
    const Shared<InventoryCompanyDriver> about = driver;
    switch (step) {
        case YesStep::Guard: return OnYesButtonClick();
        case YesStep::Close: return Close();
        case YesStep::Shop: return MenuHub::Instance ? MenuHub::Instance->OpenShop() : void();
        case YesStep::DiamondTab: return UIMenu::SetDiamondPanelToggle.Raise();
        case YesStep::CashTab: return UIMenu::SetCashPanelToggle.Raise();
        case YesStep::TruckPass: return UIMenu::ShowTruckPassPanel.Raise();
        case YesStep::DriverDetails: return UIMenu::ShowCompanyDriversDetailsPanel.Raise(about);
        case YesStep::DriversOffice: return UIMenu::ShowCompanyDriversOfficeChangePanel.Raise(about);
        case YesStep::DriversTruck: return UIMenu::ShowCompanyDriversTruckSelectPanel.Raise(about);
        case YesStep::Showroom: Start(OpenShowroom());
    }
}

void ErrorRootPanel::OnYesButtonClick() {
    if (std::exchange(_isYesButtonClicked, true)) return;
    errorPanelTextYesNo->yesButton->SetInteractable(false);
    Close();
    After(2, [this] { ResetYesButton(); });
}

void ErrorRootPanel::ResetYesButton() {
    _isYesButtonClicked = false;
    errorPanelTextYesNo->yesButton->SetInteractable(true);
}

Routine ErrorRootPanel::OpenShowroom() {
    const Ref<MenuHub> hub = MenuHub::Instance;
    if (hub) hub->CoverForShowroom();
    co_await Seconds(0.61f);
    if (!hub) co_return;
    UIMenu::ShowShowroomPanel.Raise();
    UIMenu::ShowShowroomPanelFromError.Raise();
    hub->OpenShowroom();
}

}  // namespace game
