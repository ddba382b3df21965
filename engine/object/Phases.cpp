#include "engine/object/Scene.h"
#include "engine/object/Schedulers.h"

namespace engine {

void Phases::Join(Component& component) {
    if (!component.started) {
        if (!std::exchange(component.waitsForStart, true)) waitingForStart.emplace_back(component);
        return;
    }
    for (int phase = 0; phase < 3; ++phase) {
        if (component.idlePhases & 1 << phase || component.phasePlaces[phase] >= 0) continue;
        component.phasePlaces[phase] = int32_t(lists[phase].components.size());
        lists[phase].components.push_back(&component);
    }
}

void Phases::Leave(Component& component) {
    for (int phase = 0; phase < 3; ++phase) Leave(component, phase);
}

void Phases::Leave(Component& component, int phase) {
    if (component.phasePlaces[phase] < 0) return;
    lists[phase].components[std::exchange(component.phasePlaces[phase], -1)] = nullptr;
    lists[phase].hasBlanks = true;
}

void Phases::MarkIdle(Component& component, Phase phase) {
    component.idlePhases |= 1 << int(phase);
    Leave(component, int(phase));
}

void Phases::StartWaiting() {
    size_t kept = 0;
    for (size_t i = 0; i < waitingForStart.size(); ++i) {
        Component* component = waitingForStart[i].Get();
        if (!component) continue;
        if (component->live && !component->owner->scene->HasArrived()) {
            waitingForStart[kept++] = component;
            continue;
        }
        component->waitsForStart = false;
        if (!component->live) continue;
        component->started = true;
        component->Started();
        if (component->live) Join(*component);
    }
    waitingForStart.resize(kept);
}

void Phases::Call(Phase phase) {
    static constexpr void (Component::* callbacks[])() = {&Component::Physics, &Component::Frame, &Component::FrameEnd};
    CloseUp(int(phase));
    const std::vector<Component*>& components = lists[int(phase)].components;
    const auto callback = callbacks[int(phase)];
    for (size_t i = 0, count = components.size(); i < count; ++i)
        if (Component* component = components[i]) (component->*callback)();
}

void Phases::CloseUp(int phase) {
    PhaseList& list = lists[phase];
    if (!std::exchange(list.hasBlanks, false)) return;
    std::erase(list.components, nullptr);
    for (int32_t place = 0; Component * component : list.components) component->phasePlaces[phase] = place++;
}

void Phases::FreeTheDead() {
    // A destructor may destroy more, and may still look at its object.
    for (size_t i = 0; i < deadComponents.size(); ++i) delete deadComponents[i];
    deadComponents.clear();
    for (Object* object : deadObjects) delete object;
    deadObjects.clear();
}

}  // namespace engine
