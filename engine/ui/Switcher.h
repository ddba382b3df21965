// Shows one of a set of screens at a time: the present one fades out, then the next fades in.
#pragma once

#include "engine/ui/UIGroup.h"

namespace engine {

/// A member of the component that decides between the screens. The last request wins.
class Switcher final : public Tracked {
public:
    static constexpr float FadeSeconds = 0.2f;

    /// `onArrive` runs as the target begins to fade in, and not at all if a later request came before that. A screen
    /// that is the target already doesn't fade again: only its overlays go.
    void SwitchTo(Ref<UIGroup> target, std::function<void()> onArrive = {});
    /// Without fades.
    void JumpTo(Ref<UIGroup> target);
    /// Fades in over the present one, and goes with it at the next switch.
    void Overlay(Ref<UIGroup> target);

    /// The screen that last arrived, and the one last asked for.
    UIGroup* Active() const { return active.Get(); }
    UIGroup* Target() const { return wanted.Get(); }

private:
    void Arrive();
    void DropOverlays();

    Ref<UIGroup> active;
    Ref<UIGroup> wanted;
    std::vector<Ref<UIGroup>> visible;
    std::vector<Ref<UIGroup>> leaving;
    std::function<void()> whenArrived;
    int newestRequest = 0;
};

}  // namespace engine
