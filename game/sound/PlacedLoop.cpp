#include "game/sound/PlacedLoop.h"

namespace game {

AudioSource& AddPlacedLoop(Object& place, std::string_view clip, float near, float far) {
    AudioSource& source = place.Add<AudioSource>();
    source.clip = Handle<AudioClip>(clip);
    source.loop = true;
    source.spatialBlend = 1;
    source.minDistance = near;
    source.maxDistance = far;
    return source;
}

void SetPlaying(AudioSource& loop, bool plays) {
    if (!plays) return loop.Stop();
    if (!loop.IsPlaying()) loop.Play();
}

}  // namespace game
