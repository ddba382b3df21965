// A funnel that wanders after a target. Its top is drawn to the chase point and its foot to a point that circles it.
#pragma once

#include "engine/object/Curve.h"
#include "game/world/weather/SpringChain.h"

namespace game {

class TornadoDust;

/// It stands at the height of its object.
class TornadoSkeleton : public SpringChain {
public:
    static constexpr float CirclingRadius = 300;  // metres
    static constexpr float CirclingSpeed = 40;    // degrees a second

    Ref<Object> skeletonCylinder;  // 2 m long along z; each piece is a copy
    Ref<Object> chaseObj, chaseRotateObj, targetObj;
    float tornadoSpeed = 10;    // m/s
    float tornadoRotSpeed = 1;  // radians a second towards the target
    float tornadoHeight = 50;   // metres
    int pieces = 10;
    float aboveFactor = 1, belowFactor = 1;  // weights of the springs to the neighbours
    float chaseFactor = 1;                   // and of that from the foot to the circling point
    ChainLinks skeletonPiecesArray;
    Vec3 oldChasePos{0};
    MORE_FIELDS(TornadoSkeleton, SpringChain, skeletonCylinder, chaseObj, chaseRotateObj, targetObj, tornadoSpeed,
                tornadoRotSpeed, tornadoHeight, pieces, aboveFactor, belowFactor, chaseFactor)

protected:
    void Started() override;
    void Frame() override;
    void Physics() override;

private:
    Vec3 ForceOn(size_t piece) const override;
};

/// The bare skeleton, for tuning its springs.
class TornadoDebug final : public TornadoSkeleton {};

/// Its object carries the tag "Tornado".
class Tornado final : public TornadoSkeleton {
public:
    Ref<Object> tornadoPSObj, groundPSObj, tornadoTopPSObj, junkPSObj;  // each with its dust component
    Ref<Object> debugSphere;                                            // these two are read by nobody
    bool isDebug = false;
    Curve tornadoShape;          // share of `topRadius` by share of the height
    float tornadoSpinSpeed = 1;  // degrees a second
    float topRadius = 20;        // metres
    MORE_FIELDS(Tornado, TornadoSkeleton, tornadoPSObj, groundPSObj, tornadoTopPSObj, junkPSObj, debugSphere, isDebug,
                tornadoShape, tornadoSpinSpeed, topRadius)

private:
    void Started() override;
    void Frame() override;
    void Physics() override;
    void HandOverTo(TornadoDust& dust);
};

/// A sphere that climbs round an axis, to see the turn that the dust makes.
class TestSpin final : public Component {
public:
    Ref<Object> spinSpehere;
    float rotationSpeed = 5;  // degrees a second
    float speedY = 1;         // m/s
    float radius = 15;
    FIELDS(TestSpin, spinSpehere, rotationSpeed, speedY, radius)

private:
    void Started() override;
    void Frame() override;
};

}  // namespace game
