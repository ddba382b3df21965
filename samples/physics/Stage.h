// What the samples of physics are seen on: their colliders and wheels as plain shapes, and a camera that follows.
#pragma once

#include "engine/physics/Collider.h"
#include "samples/physics/rig/PlainRig.h"

namespace samples {

/// Sky, a floor without end, and a camera.
Object& BuildStage();
/// A box that is seen and felt.
Object& AddBlock(Vec3 middle, Vec3 size, Color color, Vec3 euler = {});
/// Gives its boxes and wheels something to see.
void ShowRig(PlainRig& rig);
/// Arrow keys or W A S D; Space brakes.
void DriveByKeys(PlainRig& rig);

}  // namespace samples
