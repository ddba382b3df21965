// The stage of the render samples: a straight road along z with a lorry, a house, trees and lamps. It is modelled here,
// so that the pictures that tests hold against it stay the same while the game's own models get better.
#pragma once

#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Sky.h"

namespace samples {

using namespace engine;

struct Roadside {
    explicit Roadside(Object& parent);

    void Aim(Vec3 eye, Vec3 target, float fieldOfView = 46);
    void SetHeadLamps(bool on);

    Ref<Sky> sky;
    Ref<Camera> camera;
    Ref<MeshRenderer> lorry;  // its front axle stands at the origin of its object
};

MeshData LorryMesh();
/// With three levels of detail.
MeshData TreeMesh();

}  // namespace samples
