// Loose bodies that a tornado sucks in, spins and lifts.
#pragma once

#include "engine/physics/Body.h"
#include "game/world/weather/Tornado.h"

namespace game {

/// The forces of the tornado, in newtons. The last one started counts.
class TornadoData final : public Component {
public:
    static constexpr float Reach = 100;  // metres from the axis, and of the lift above the ground
    static inline InstanceRef<TornadoData> current;

    /// On a body at that position, from a skeleton that spins so fast.
    Vec3 ForceAt(Vec3 position, std::span<const Vec3> skeleton, float spinSpeed) const;

    float suctionForce = 0, liftForce = 0, rotationForce = 0;
    Curve forceCurve;      // share of each force by the share of the reach from the axis
    Curve forceLiftCurve;  // share of the outward force by the share of the reach above the ground
    FIELDS(TornadoData, suctionForce, liftForce, rotationForce, forceCurve, forceLiftCurve)

private:
    void Started() override { current.LastWins(this); }
};

/// Beside a Body. It lies still where there is no object tagged "Tornado".
class Debris final : public Component {
public:
    Ref<Body> debrisRB;
    ChainLinks skeletonPiecesArray;
    Ref<Tornado> tornadoScript;

private:
    void Started() override;
    void Frame() override;
    void Physics() override;

    std::vector<Vec3> skeleton;  // in this step
};

/// Scatters copies of a body round its object.
class SpawnDebris final : public Component {
public:
    static constexpr int Count = 40;
    static constexpr float Spread = 400;  // metres to each side

    Ref<Object> sphereDebris;
    FIELDS(SpawnDebris, sphereDebris)

private:
    void Started() override;
};

}  // namespace game
