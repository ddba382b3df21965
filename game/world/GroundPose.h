// Where something stands in its cell, and how the profile keeps that.
#pragma once

#include "engine/object/Object.h"
#include "records/SerializeVector3Helper.h"

namespace game {

struct GroundPose {
    static GroundPose Of(const Object& point) { return {point.Position(), point.Rotation()}; }
    static GroundPose Of(const Shared<SpawnPointReference>& saved) {
        using namespace SerializeVector3Helper;
        if (!saved || !saved->spawnPointPosition || !saved->spawnPointEuler) return {};
        return {ToVector3(*saved->spawnPointPosition), ToQuaternion(*saved->spawnPointEuler)};
    }

    Shared<SpawnPointReference> Saved() const {
        using namespace SerializeVector3Helper;
        return New<SpawnPointReference>(ToSerializeVector3(position), ToSerializeVector3(rotation));
    }
    /// By metres along its own axes.
    GroundPose Moved(Vec3 offset) const { return {position + rotation * offset, rotation}; }
    /// The driver's place by a truck that stands here.
    GroundPose BehindLeft() const { return Moved({-6, 0, -6}); }
    /// Upright, and turned towards that point.
    GroundPose Facing(Vec3 point) const {
        return {position, Euler(0, glm::degrees(std::atan2(point.x - position.x, point.z - position.z)), 0)};
    }

    Vec3 position{0};
    Quat rotation{1, 0, 0, 0};
};

/// All cells share one frame: in each of them the same figures are another place.
struct MapPose {
    SerializeVector2Int cell;
    GroundPose pose;
};

}  // namespace game
