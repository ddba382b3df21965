#include "engine/render/frame/FrameUniforms.h"

namespace engine {

void FrameUniforms::SetMood(const Mood& mood) {
    exposure = mood.exposure;
    saturation = mood.saturation;
    contrast = 1;
    shadowTint = mood.shadowTint;
    lightTint = mood.lightTint;
    night = mood.night;
    wet = mood.wet;
    snow = mood.snow;
    fogDensity = mood.fog;
    fogFall = mood.fogFall;

    toGlow = mood.ToSun();
    skySun = mood.sun;
    zenith = mood.zenith;
    horizon = mood.horizon;
    glow = mood.glow;
    ambientUp = mood.AmbientUp();
    ambientDown = mood.AmbientDown();
    // Light that comes through clouds comes from above, and alone tells roofs from walls.
    closed = glm::smoothstep(0.1f, 0.45f, mood.overcast);
    const Vec3 parting = (ambientUp - ambientDown) * 0.4f * closed;
    ambientUp += parting;
    ambientDown -= parting;
    land = mood.land * (mood.sun * std::max(toGlow.y, 0.0f) + ambientUp) * 0.36f;
    reflectionShare = mood.reflection / mood.exposure;

    halo = mood.halo * (1 - mood.overcast);
    // The sun gleams on a wet road through any cloud, the moon only where it is seen.
    glint = (1 - 0.85f * mood.overcast) * (1 - mood.moon * glm::smoothstep(0.5f, 0.9f, mood.overcast));
    haloTightness = mood.haloTightness;
    disc = mood.disc * Clamp01(1 - 1.25f * mood.overcast);
    discEdges = Radians(mood.discRadius) * Vec2(Clamp(mood.discSharpness, 0, 0.99f), 1);
    moon = mood.moon;
    stars = mood.stars * Clamp01(1 - 1.8f * mood.overcast);
    starSize = mood.starSize;
    starTurn = {std::cos(Radians(mood.starTurn)), std::sin(Radians(mood.starTurn))};

    cloudTint = mood.cloudTint;
    cloudSide = mood.cloudSide.value_or(mood.sunSide) / 360;
    cloudSize = mood.cloudSize;
    lowSun = InverseLerp(40, 8, mood.sunHeight);
    cloudLight = {mood.cloudSunlight, mood.cloudSkylight, mood.cloudScattering, mood.cloudSaturation};
    cloudCover = {mood.cloudOpacity, mood.cloudSharpness};
}

}  // namespace engine
