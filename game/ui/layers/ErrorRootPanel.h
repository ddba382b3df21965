// Shows each error of the catalogue in the pop-up of its kind, one at a time, and carries out its Yes.
#pragma once

#include "game/ui/VantPanel.h"
#include "game/ui/layers/ErrorCatalogue.h"
#include "records/calls/Wire.h"

namespace game {

/// One kind of pop-up. Those without a sub-header or without Yes and No lack these parts.
class ErrorPanel : public VantPanel {
public:
    void Write(const ErrorRow& row, std::string_view subHeaderKey);

    Ref<Icon> symbol;
    Ref<Text> headerText, subHeaderText, explanationText;
    Ref<Button> exitButton, yesButton, noButton;
    FIELDS(ErrorPanel, symbol, headerText, subHeaderText, explanationText, exitButton, yesButton, noButton)
};

class ErrorRootPanel : public VantPanel {
public:
    void ShowPanel(ErrorPanel& kind);
    void HideAllPanels();

    Ref<ErrorPanel> errorPanelTextButton, errorPanelHeaderTextButton, errorPanelTextYesNo, errorPanelHeaderTextYesNo;
    FIELDS(ErrorRootPanel, errorPanelTextButton, errorPanelHeaderTextButton, errorPanelTextYesNo,
           errorPanelHeaderTextYesNo)

private:
    void Created() override;
    void Enabled() override;
    std::array<ErrorPanel*, 4> Kinds() const;

    void Show(const ErrorRow& row);
    void Show(const ErrorRow& row, const std::string& subHeaderKey);
    void Show(const ErrorRow& row, const Shared<InventoryCompanyDriver>& aboutDriver);
    void Open(const ErrorRow& row, ErrorPanel& kind, std::string_view subHeaderKey);
    void OnPlayFabError(const Shared<wire::TransportError>& error);
    void OnPlayFabFunctionError(const Shared<wire::ExecutionError>& error);
    void OnPlayFabFunctionContextError(const Shared<AzureFunctionError>& error);

    void Close();
    void Yes();
    void Take(YesStep step);
    void OnYesButtonClick();
    void ResetYesButton();
    Routine OpenShowroom();

    const ErrorRow* shown = nullptr;
    Shared<InventoryCompanyDriver> driver;
    bool _isYesButtonClicked = false;
};

}  // namespace game
