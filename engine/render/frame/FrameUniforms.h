// What is the same for a whole view, laid out as the block in Frame.glsl.
#pragma once

#include "engine/render/Mood.h"

namespace engine {

// clang-format off
struct FrameUniforms {
    Mat4 fromEyeToClip;
    Mat4 toShadow;
    Vec4 shadowScale[3];
    Vec4 shadowOffset[3];
    Vec3 cascadeEnds;  float shadowStrength;
    Vec3 shadowEye;    float time;
    Vec3 eye;          float exposure;
    Vec3 rayForward;   float saturation;
    Vec3 rayRight;     float contrast;
    Vec3 rayUp;        float night;
    Vec3 toSun;        float halo;
    Vec3 sunColor;     float haloTightness;
    Vec3 toGlow;       float reflectionShare;
    Vec3 skySun;       float moon;
    Vec3 zenith;       float wet;
    Vec3 horizon;      float snow;
    Vec3 glow;         float dust;
    Vec3 land;         float mirrorHeight = -1e6f;  // metres: so deep that nothing lies there
    Vec3 ambientUp;    float polish;
    Vec3 ambientDown;  float fogDensity;
    Vec3 shadowTint;   float fogFall;
    Vec3 lightTint;    float plainFogShare;
    Vec3 plainFog;     float volumeAmount;
    Vec3 volumeColor;  float volumeReach;
    Vec3 disc;         float stars;
    Vec3 cloudTint;    float cloudBlend;
    Vec3 wind;         float lowSun;
    Vec3 coverTint;    float cloudSide;
    Vec2 pixel;        Vec2 shadowTexel;
    Vec2 volumeHeights{0, 1};  Vec2 discEdges;
    Vec2 starTurn;     float starSize;  float cloudSize;
    Vec4 cloudLight;
    Vec2 cloudCover;   float glint;  float closed;
    float detailScale = 1;  float spare[3];

    /// Sky, ambient light, film and haze.
    void SetMood(const Mood& mood);
};
// clang-format on

}  // namespace engine
