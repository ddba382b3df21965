// The base of every panel that shows one of its screens at a time.
#pragma once

#include "engine/ui/Switcher.h"
#include "game/ui/VantPanel.h"

namespace game {

///     void Enabled() override { SwitchOn(Vant::Events::UIMenu::ShowMailPanel, mailPanel); }
class ScreenRoot : public VantPanel {
public:
    virtual void ShowPanelWithFade(const Ref<UIGroup>& target) { switcher.SwitchTo(target); }
    void ShowPanel(const Ref<UIGroup>& target) { switcher.JumpTo(target); }
    /// It stays the active one.
    void HidePanelWithFade(Callback onComplete) {
        FadeOut(activeCanvasGroup(), PanelSeconds, {.onDone = std::move(onComplete)}).KeepOverScenes();
    }
    void HidePanel() { switcher.JumpTo(nullptr); }
    void HideAllPanel() { HidePanel(); }

    UIGroup* activeCanvasGroup() const { return switcher.Active(); }

protected:
    /// Until it is disabled, that event brings that screen.
    template <class... Payload>
    void SwitchOn(Event<Payload...>& event, const Ref<UIGroup>& screen) {
        Listen(event, [this, screen] { ShowPanelWithFade(screen); });
    }

    Switcher switcher;
};

}  // namespace game
