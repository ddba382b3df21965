// How the map's camera sees things: measured in heights of its picture, from the middle, y up.
#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Geometry.h"
#include "records/Record.h"

namespace game {

struct MapSight {
    explicit MapSight(const Camera& camera)
        : eye(camera.Owner().Position()),
          rotation(camera.Owner().Rotation()),
          spread(2 * std::tan(Radians(camera.fieldOfView / 2))) {}

    float DepthOf(Vec3 point) const { return glm::dot(point - eye, rotation * Axis::Forward); }
    /// Of one unit that stands there.
    float SizeAt(Vec3 point) const { return 1 / (spread * std::max(DepthOf(point), 0.01f)); }
    Vec2 PlaceOf(Vec3 point) const { return Vec2(glm::conjugate(rotation) * (point - eye)) * SizeAt(point); }
    /// The ground in the middle of the picture.
    Vec3 Focus() const { return eye + rotation * Axis::Forward * Distance(); }
    /// From there; the height of a camera that looks straight down.
    float Distance() const { return eye.y / std::max(-(rotation * Axis::Forward).y, 0.1f); }

    Vec3 eye;
    Quat rotation;
    float spread;  // the height of the picture at a depth of 1
};

}  // namespace game
