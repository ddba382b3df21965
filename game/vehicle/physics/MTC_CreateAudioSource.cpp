#include "game/vehicle/physics/MTC_CreateAudioSource.h"

namespace game::MTC_CreateAudioSource {
namespace {

constexpr const char* GroupName = "All Audio Sources";

/// A source is silent at its greatest distance, and the chase camera hangs up to 30 m behind the engine.
constexpr float Carry = 5;

void DestroyAfterItsClip(AudioSource& source) {
    source.clip.WhenDone(source.Lifetime(), [&source] {
        if (!source.clip) return Destroy(source.Owner());
        source.After(float(source.clip->Seconds()), [&source] { Destroy(source.Owner()); });
    });
}

}  // namespace

Ref<AudioSource> NewAudioSource(Object& owner, std::string name, Options options) {
    Object* group = owner.Find(GroupName);
    Object& object = Object::Create(std::move(name), group ? group : &owner.AddChild(GroupName));
    const Ref<AudioSource> made = object.Make<AudioSource>([&](AudioSource& source) {
        source.minDistance = options.minDistance;
        source.maxDistance = options.maxDistance * Carry;
        source.spatialBlend = options.minDistance == 0 && options.maxDistance == 0 ? 0 : 1;
        source.doppler = 0.5f;
        source.volume = options.volume;
        source.clip = options.clip;
        source.loop = options.loop;
        source.playOnStart = options.playNow;
    });
    if (options.destroyAfterFinished) DestroyAfterItsClip(*made);
    return made;
}

void NewHighPassFilter(const Ref<AudioSource>& source, float cutOff, float resonance) {
    if (source) source->highPass = {cutOff, resonance};
}

}  // namespace game::MTC_CreateAudioSource
