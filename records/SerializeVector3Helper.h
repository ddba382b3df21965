// Converts between the engine's vectors and rotations and their stored form.
#pragma once

#include "records/Values.h"

namespace records {

namespace SerializeVector3Helper {

inline Vec3 ToVector3(const SerializeVector3& stored) { return {stored.X, stored.Y, stored.Z}; }

/// Euler angles in degrees: about Z, then X, then Y.
inline Quat ToQuaternion(const SerializeVector3& stored) { return Euler(ToVector3(stored)); }

inline Shared<SerializeVector3> ToSerializeVector3(Vec3 vector) {
    return New<SerializeVector3>(vector.x, vector.y, vector.z);
}

/// Each angle lies in [0, 360).
inline Shared<SerializeVector3> ToSerializeVector3(Quat rotation) { return ToSerializeVector3(EulerAngles(rotation)); }

}  // namespace SerializeVector3Helper

}  // namespace records
