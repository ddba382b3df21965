#include "game/vehicle/physics/MTC_CreateAudioSource.h"

namespace game::MTC_CreateAudioSource {
namespace {

constexpr const char* GroupName = "All Audio Sources";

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
        const bool carries = options.minDistance < options.maxDistance;
        source.minDistance = options.minDistance * (carries ? Carry : 1);
        source.maxDistance = options.maxDistance * Carry;
        source.spatialBlend = options.minDistance == 0 && options.maxDistance == 0 ? 0 : 1;
        source.doppler = 0.5f;
        source.group = SoundGroup::Cab;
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
