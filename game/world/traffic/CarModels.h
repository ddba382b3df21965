// The kinds of car as they are drawn and weighed, read once from their templates.
#pragma once

#include "engine/object/Random.h"
#include "engine/object/Routine.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "records/Record.h"

namespace game {

/// All places are in the car, whose origin is the ground below its middle, and on its left.
struct CarModel {
    Handle<Mesh> body;
    Color livery;
    std::span<const uint32_t> paints;  // it comes in; without any, in its livery
    int share;                         // of the traffic
    float mass;                        // kg
    Bounds box;
    Vec3 frontHub, rearHub;
    Vec3 headLamp, tailLamp, frontIndicator, rearIndicator;

    bool IsHeavy() const { return mass > 3000; }
    /// Two of them in a row would look like copies.
    bool IsConspicuous() const { return paints.size() < 4; }
};

/// All cars share their materials and their wheel, and so do lorries and buses, so that they are drawn in few calls.
struct CarModels {
    struct Wheel {
        Handle<Mesh> mesh;  // a left one
        float radius = 0;
    };

    /// Null if a template fails to load.
    static Task<Shared<CarModels>> Load(Ref<Object> parent);

    /// None of those.
    const CarModel& Draw(Random& dice, std::span<const CarModel* const> others) const;
    /// `luck` is 0..1.
    static Color PaintFor(const CarModel& model, float luck);

    const Wheel& WheelOf(const CarModel& model) const { return model.IsHeavy() ? heavyWheel : wheel; }

    std::vector<CarModel> kinds;
    Wheel wheel, heavyWheel;
    Handle<Mesh> groundLight;  // a square metre
    Handle<Material> bodyMaterial, wheelMaterial, beam, brakeGlow;
};

}  // namespace game
