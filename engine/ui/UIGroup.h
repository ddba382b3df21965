// Shows, hides and fades an element with all below it.
#pragma once

#include <functional>

#include "engine/object/Tween.h"
#include "engine/ui/Element.h"

namespace engine {

/// Opacities multiply, flags combine by "and". A group of opacity 0 that blocks input still catches touches.
class UIGroup final : public Widget {
public:
    float opacity = 1;
    bool interactable = true;
    bool blocksInput = true;
    FIELDS(UIGroup, opacity, interactable, blocksInput)

private:
    friend class GroupOperation;

    int newestOperation = 0;
    bool scaledByPopUp = false;
};

struct Fade {
    float delay = 0;
    std::function<void()> onDone;
    const Curve* curve = nullptr;  // of the opacity; none: linear
};

// The newest operation on a group owns it: an earlier one stops changing it, yet calls its onDone at its own time.
// Without a group the instant ones do nothing and the timed ones call onDone at once. All go on during a pause.

void ShowGroup(const Ref<UIGroup>& group);
void HideGroup(const Ref<UIGroup>& group);
/// One of these two.
void SetOpen(const Ref<UIGroup>& group, bool open);

/// Takes input when it ends.
Tween FadeIn(const Ref<UIGroup>& group, float seconds, Fade fade = {});
/// Refuses input at once.
Tween FadeOut(const Ref<UIGroup>& group, float seconds, Fade fade = {});
/// One of these two.
Tween FadeOpen(const Ref<UIGroup>& group, bool open, float seconds);
/// Leaves both flags as they are.
Tween FadeTo(const Ref<UIGroup>& group, float opacity, float seconds, Fade fade = {});
/// Swells from 0.7 of its size; takes input when it ends.
Tween PopIn(const Ref<UIGroup>& group, float seconds, Fade fade = {});
/// Stays clickable until it ends.
Tween PopOut(const Ref<UIGroup>& group, float seconds, Fade fade = {});
/// Catches every touch at once, also during the delay; its own buttons work when it ends. FadeOut takes it away.
Tween TutorialIn(const Ref<UIGroup>& group, float seconds, Fade fade = {});

}  // namespace engine
