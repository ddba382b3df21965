// Tells the truth when the player's files are in trouble, and offers what helps.
#pragma once

#include "game/ui/VantPanel.h"
#include "records/calls/SaveTrouble.h"

namespace game {

class SaveTroublePanel : public VantPanel {
    void Enabled() override;
    void OnError(const Shared<wire::TransportError>& error);
    /// `stopsGame`: it cannot go on, and must begin again or end.
    void Show(SaveTrouble trouble, bool stopsGame);

    Ref<Text> headerText, explanationText;
    Ref<Button> okButton, retryButton, quitButton;
    FIELDS(SaveTroublePanel, headerText, explanationText, okButton, retryButton, quitButton)
};

}  // namespace game
