#include "game/ui/widgets/Confetti.h"

#include "engine/object/Random.h"
#include "records/Record.h"

namespace game {

REGISTER_COMPONENT(Confetti);

void Confetti::Play() {
    // Its own dice: a celebration must not change what the game draws next.
    Random dice(static_cast<uint64_t>(Time::FrameCount()));
    flakes.resize(size_t(Owner().ChildCount()));
    for (Flake& flake : flakes)
        flake = {{dice.Range(0.0f, 1.0f), dice.Range(-0.6f, -0.02f)}, dice.Range(0.4f, 0.7f), dice.Range(0.0f, 360.0f)};
    age = 0;
    Show(true);
    played.Raise();
}

void Confetti::Show(bool shown) {
    for (int i = 0; i < Owner().ChildCount(); ++i) Owner().Child(i)->SetActive(shown);
}

void Confetti::Frame() {
    constexpr float LastsSeconds = 4.2f, Sway = 0.015f;
    if (flakes.empty()) return;
    age += Time::RealDelta();
    for (int i = 0; const Flake& flake : flakes) {
        const float swing = flake.phase + age * flake.speed * 8;
        const Vec2 at = (flake.start + Vec2(Sway * std::sin(swing), flake.speed * age)) * OwnElement().Size();
        Object& paper = *Owner().Child(i++);
        paper.SetLocalPose({at.x, -at.y, 0}, Euler(0, 0, flake.phase + 40 * swing));
        paper.SetLocalScale({1, 0.2f + 0.8f * std::abs(std::cos(swing * 1.7f)), 1});
    }
    if (age < LastsSeconds) return;
    flakes.clear();
    Show(false);
}

}  // namespace game
