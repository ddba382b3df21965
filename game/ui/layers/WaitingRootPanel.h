// Covers the screens while a request is under way. It opens and closes by events alone.
#pragma once

#include "game/ui/VantPanel.h"
#include "records/calls/CustomizeCarts.h"

namespace game {

/// The full face blocks all input at once, is seen where the answer takes its time, and offers a close button after a
/// wait. The info face is a small mark in a corner.
class WaitingRootPanel : public Component {
public:
    enum class timerType { normal, iap };

    void ShowFullPanel();
    /// Does nothing while the full face is up: that would free the button whose order is still on its way.
    void ShowInfoPanel();
    void HideAllPanels();
    void ClearPanels();
    /// Ignored until the player's profile is there: the start-up's own requests must not close the log-in's overlay.
    void WaitingProcessClose();

private:
    void Enabled() override;
    void ListenToMenuRequests();
    void ListenToDriveRequests();
    Routine ShowWhileSaving();
    void ShowFullPanelForPurchase();
    Routine OfferCloseButton(float seconds);
    void OnCartUsed(const Shared<CustomizeInventoryShop>& cart);

    template <auto Handler>
    void ListenToAll(auto&... events) {
        (Listen<Handler>(events), ...);
    }

    Ref<VantPanel> waitingPanelFull;
    Ref<VantPanel> waitingPanelInfo;
    Ref<Button> closeButton;
    Ref<UIGroup> connectingFace;
    Ref<Object> connectingText;
    FIELDS(WaitingRootPanel, waitingPanelFull, waitingPanelInfo, closeButton, connectingFace, connectingText)

    RoutineHandle closeTimer, saving;
    bool closesAfterSaving = false;
    timerType _timerType = timerType::normal;
};

/// Turns a spinner clockwise.
class WaitingPanel : public VantPanel {
    void FrameEnd() override;

    Ref<Object> CircleTransform;
    float AnimationSpeed = 360;  // degrees a second
    FIELDS(WaitingPanel, CircleTransform, AnimationSpeed)
};

}  // namespace game
