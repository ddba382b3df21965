#include "engine/object/AuthoredAnimation.h"

#include <algorithm>

namespace engine {
namespace {

std::map<std::string, AnimatedProperty::Maker>& Makers() {
    static std::map<std::string, AnimatedProperty::Maker> makers{
        {"position", [](Object& object, Vec4 to, float seconds) { return MoveTo(object, to, seconds); }},
        {"localPosition", [](Object& object, Vec4 to, float seconds) { return MoveLocalTo(object, to, seconds); }},
        {"rotation", [](Object& object, Vec4 to, float seconds) { return RotateTo(object, to, seconds); }},
        {"localRotation", [](Object& object, Vec4 to, float seconds) { return RotateLocalTo(object, to, seconds); }},
        {"scale", [](Object& object, Vec4 to, float seconds) { return ScaleTo(object, to, seconds); }},
        {"punchScale", [](Object& object, Vec4 to, float seconds) { return PunchScale(object, to, seconds); }},
        {"shakePosition", [](Object& object, Vec4 to, float seconds) { return ShakePosition(object, to, seconds); }},
    };
    return makers;
}

}  // namespace

REGISTER_COMPONENT(AuthoredAnimation);

bool AnimatedProperty::Register(std::string name, Maker maker) {
    return Makers().emplace(std::move(name), maker).second;
}

void AuthoredAnimation::Play() {
    built.Restart();
    // A scene change may have killed them.
    if (IsPlaying()) return;
    Rebuild();
    for (const Track& track : tracks) built.tweens.push_back(Build(track));
}

void AuthoredAnimation::PlayBackwards() { std::ranges::for_each(built.tweens, &Tween::PlayBackwards); }

void AuthoredAnimation::Rewind() { built.Rewind(); }

void AuthoredAnimation::Rebuild() { std::exchange(built, {}).Kill(); }

bool AuthoredAnimation::IsPlaying() const { return std::ranges::any_of(built.tweens, &Tween::IsPlaying); }

void AuthoredAnimation::Enabled() {
    if (playOnEnable) Play();
}

void AuthoredAnimation::Disabled() {
    if (playOnEnable) Rewind();
}

void AuthoredAnimation::Destroyed() { built.Kill(); }

Tween AuthoredAnimation::Build(const Track& track) {
    const auto maker = Makers().find(track.property);
    if (maker == Makers().end()) {
        LOG_ERROR(Owner().Path(), ": \"", track.property, "\" cannot be animated");
        return {};
    }
    Vec4 to(track.to.size() == 1 ? track.to[0] : 0);
    for (int i = 0; i < std::min(4, int(track.to.size())); ++i) to[i] = track.to[i];

    const Tween tween = maker->second(track.target ? *track.target : Owner(), to, track.seconds);
    if (track.relative) tween.Relative();
    if (track.ignoreTimeScale) tween.IgnoreTimeScale();
    return tween.Delay(track.delay).Eased(track.ease).Loops(track.loops, track.loopKind).KeepWhenDone();
}

}  // namespace engine
