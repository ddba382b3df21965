// Circles round an upright axis that may be bent. Angles are degrees from +x towards +z.
#pragma once

#include <span>

#include "game/world/weather/SpringChain.h"

namespace game::TornadoMath {

/// How far `current` lies along the way: 0 at `from`, 1 at `to`, and beyond these outside.
float CalculateProgress(Vec3 from, Vec3 to, Vec3 current);
/// The position at height 0, pushed outwards if it is nearer to the centre than `radius`.
Vec3 CheckRadius(Vec3 position, Vec3 centre, float radius);
/// In [0, 360).
float GetAngle(float x, float y);
/// The place at height 0 that one frame at `rotationSpeed` leads to.
Vec3 GetParticlePos(Vec3 centre, float angle, float radius, float rotationSpeed);

/// Where the links are now. Allocates only the first time.
void ReadPositions(const ChainLinks& links, std::vector<Vec3>& positions);
/// Of the skeleton's piece just below the position; the lowest one for what lies below them all.
size_t FindIndex(std::span<const Vec3> skeleton, Vec3 position);
/// The point of the line from a piece to the next that is nearest to the position; for the top piece its own place.
Vec3 AxisPoint(std::span<const Vec3> skeleton, size_t piece, Vec3 position);

}  // namespace game::TornadoMath
