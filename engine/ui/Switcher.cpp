#include "engine/ui/Switcher.h"

namespace engine {

void Switcher::SwitchTo(Ref<UIGroup> target, std::function<void()> onArrive) {
    whenArrived = std::move(onArrive);
    if (target && target == wanted) {
        DropOverlays();
        if (leaving.empty()) Arrive();
        return;
    }
    wanted = target;
    const int request = ++newestRequest;
    leaving.insert(leaving.end(), visible.begin(), visible.end());
    visible.clear();
    std::erase(leaving, nullptr);
    if (leaving.empty()) return Arrive();

    Tween last;
    for (const Ref<UIGroup>& group : leaving) last = FadeOut(group, FadeSeconds).KeepOverScenes();
    last.OnDone([self = Ref(this), request] {
        if (self && self->newestRequest == request) self->Arrive();
    });
}

void Switcher::DropOverlays() {
    for (const Ref<UIGroup>& group : visible)
        if (group != wanted) FadeOut(group, FadeSeconds).KeepOverScenes();
    std::erase_if(visible, [this](const Ref<UIGroup>& group) { return group != wanted; });
}

void Switcher::JumpTo(Ref<UIGroup> target) {
    ++newestRequest;
    for (const Ref<UIGroup>& group : leaving) HideGroup(group);
    for (const Ref<UIGroup>& group : visible) HideGroup(group);
    leaving.clear();
    visible = {target};
    active = wanted = target;
    ShowGroup(target);
}

void Switcher::Overlay(Ref<UIGroup> target) {
    std::erase(leaving, target);
    if (std::ranges::find(visible, target) == visible.end()) visible.push_back(target);
    FadeIn(target, FadeSeconds).KeepOverScenes();
}

void Switcher::Arrive() {
    leaving.clear();
    active = wanted;
    Overlay(active);
    if (const auto onArrive = std::exchange(whenArrived, {})) onArrive();
}

}  // namespace engine
