// What the recipes of the miniature world share.
#pragma once

#include "content/kit/ModelAssets.h"
#include "content/minimap/Minimap.h"

namespace content::minimap {

inline constexpr uint32_t Sea = 0x0C1A1F, Shallows = 0x17485A;
inline constexpr const char* InkKey = "map/ink";  // the material of what has only colours

inline const vec3 NorthWest = OnMinimap({1, 1}, {-world::HalfCell, 0, world::HalfCell});
inline constexpr vec2 WorldSize = vec2(world::CellColumns, world::CellRows) * world::CellSize * Scale;

/// uv (0, 0) is the world's north-west corner and (1, 1) its south-east one.
inline vec3 AtUv(vec2 uv, float height = 0) {
    return NorthWest + vec3(uv.x * WorldSize.x, height, -uv.y * WorldSize.y);
}

/// 0 on the world's edge, into which the land fades, and 1 further in.
inline float AwayFromTheEdge(vec2 uv) {
    const vec2 toEdge = min(uv, 1.f - uv) * WorldSize;
    return Smooth(0, 9, std::min(toEdge.x, toEdge.y));
}

/// A flat rectangle between two uv, which are also those of its picture.
Mesh Sheet(vec2 low, vec2 high, float height, uint32_t color = 0xFFFFFF);

/// One child for each far city, in the order of OtherCities and named as it is shown, all round the world's edge.
void AddOtherCities(Model& parent);

}  // namespace content::minimap
