// The kinds of car as they are drawn and weighed, read once from their templates.
#pragma once

#include "engine/object/Random.h"
#include "engine/object/Routine.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "game/records/Record.h"

namespace game {

/// All places are in the car, whose origin is the ground below its middle, and on its left.
struct CarModel {
    Handle<Mesh> body;
    Color paint;
    bool hasLivery;  // it comes in no other colour
    int share;       // of the traffic
    float mass;      // kg
    Bounds box;
    Vec3 frontHub, rearHub;
    Vec3 headLamp, tailLamp, frontIndicator, rearIndicator;

    bool IsHeavy() const { return mass > 3000; }
};

/// All cars share their materials and their wheel, so that they are drawn in few calls.
struct CarModels {
    /// Null if a template fails to load.
    static Task<Shared<CarModels>> Load(Ref<Object> parent);

    const CarModel& Draw(Random& dice) const;
    static Color PaintFor(const CarModel& model, Random& dice);

    std::vector<CarModel> kinds;
    Handle<Mesh> wheel;  // a left one
    float wheelRadius = 0;
    Handle<Mesh> beam;  // a square metre of light
    Handle<Material> bodyMaterial, wheelMaterial, beamMaterial;
};

}  // namespace game
