// What the picture may cost.
#pragma once

#include <algorithm>

namespace engine {

struct QualityLevel {
    float renderScale;  // of the world's picture; screens stay sharp
    int samples;        // of multisampling; 0 is none
    int shadowSize;     // texels a side of each box
    float shadowDistance;
    int cascades;      // 1 to 3
    bool softShadows;  // four reads instead of one
    bool fineGround;   // more sizes of noise
    int textureLevel;  // how often large textures are halved
    int lightCount;    // on one object, at most 8
    bool postEffects;
    bool mirrorFloor;
    int mirrorRate;  // a mirror is drawn every n-th frame
    float particleShare;
    float detailDistance;  // a factor of all distances at which detail changes
    float backsTo;         // metres from which the backs of triangles are left out
};

/// The first is for machines without a graphics card; phones use the other three.
inline constexpr QualityLevel QualityLevels[] = {
    {0.5f, 0, 512, 45, 1, false, false, 1, 2, false, false, 4, 0.35f, 0.45f, 3},
    {0.85f, 2, 1024, 110, 2, true, true, 1, 4, false, false, 3, 0.6f, 0.8f, 40},
    {1.0f, 4, 1024, 220, 3, true, true, 0, 8, true, true, 2, 1.0f, 1.0f, 160},
    {1.0f, 4, 2048, 260, 3, true, true, 0, 8, true, true, 1, 1.0f, 1.35f, 400},
};

/// For a player who asks for less than the device's level: coarser, with short, hard shadows and an emptier distance.
constexpr QualityLevel Spared(QualityLevel level) {
    level.renderScale *= 0.75f;
    level.shadowSize = std::min(level.shadowSize, 512);
    level.shadowDistance = std::min(level.shadowDistance, 45.0f);
    level.cascades = 1;
    level.softShadows = level.fineGround = false;
    level.lightCount = std::min(level.lightCount, 2);
    ++level.mirrorRate;
    level.particleShare *= 0.6f;
    level.detailDistance *= 0.7f;
    level.backsTo = std::min(level.backsTo, 10.0f);
    return level;
}

}  // namespace engine
