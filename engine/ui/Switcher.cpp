#include "engine/ui/Switcher.h"

namespace engine {

void Switcher::SwitchTo(Ref<UIGroup> target, std::function<void()> onArrive) {
    wanted = target;
    const int request = ++newestRequest;
    leaving.insert(leaving.end(), visible.begin(), visible.end());
    visible.clear();
    std::erase(leaving, nullptr);
    if (leaving.empty()) return Arrive(onArrive);

    Tween last;
    for (const Ref<UIGroup>& group : leaving) last = FadeOut(group, fadeSeconds);
    last.OnDone([self = Ref(this), request, onArrive = std::move(onArrive)] {
        if (self && self->newestRequest == request) self->Arrive(onArrive);
    });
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
    FadeIn(target, fadeSeconds);
}

void Switcher::Arrive(const std::function<void()>& onArrive) {
    leaving.clear();
    active = wanted;
    Overlay(active);
    if (onArrive) onArrive();
}

}  // namespace engine
