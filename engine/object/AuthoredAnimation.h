// Tweens that a scene file lists, played together.
#pragma once

#include "engine/object/Tween.h"

namespace engine {

/// Something that scene files can animate by name. Known here: position, localPosition, rotation, localRotation,
/// scale, punchScale, shakePosition. Other folders add theirs.
struct AnimatedProperty {
    using Maker = Tween (*)(Object& target, Vec4 to, float seconds);

    static bool Register(std::string name, Maker maker);
};

class AuthoredAnimation : public Component {
public:
    struct Track {
        Ref<Object> target;  // none: the animation's own object
        std::string property;
        std::vector<float> to;  // as many numbers as the property has
        float seconds = 1;
        float delay = 0;
        Ease ease = Ease::OutQuad;
        int loops = 1;  // -1: endless
        LoopKind loopKind = LoopKind::Restart;
        bool relative = false;
        bool ignoreTimeScale = false;
        FIELDS(Track, target, property, to, seconds, delay, ease, loops, loopKind, relative, ignoreTimeScale)
    };

    /// From the start. The tweens are built at the first call.
    void Play();
    void PlayBackwards();
    /// Puts the start values back.
    void Rewind();
    /// Forgets the start values: the next Play begins from the state of that moment.
    void Rebuild();
    bool IsPlaying() const;

    std::vector<Track> tracks;
    bool playOnEnable = false;
    FIELDS(AuthoredAnimation, tracks, playOnEnable)

private:
    void Enabled() override;
    void Disabled() override;
    void Destroyed() override;
    Tween Build(const Track& track);

    TweenSet built;
};

}  // namespace engine
