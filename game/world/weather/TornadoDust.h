// What makes a tornado visible: after each frame its particles are laid on circles round its axis.
#pragma once

#include "engine/render/effects/ParticleSystem.h"
#include "game/world/weather/SpringChain.h"

namespace game {

/// The particles climb by their own speed, in the world's space; it decides only where on their height they are.
class WhirlingDust : public Component {
public:
    Ref<Object> groundPSObj;    // the object of the particle system
    Ref<Object> debugCylinder;  // 1 m across, scaled to show the radius; may be none
    float rotationSpeed = 10;   // degrees a second
    Ref<ParticleSystem> groundPS;
    FIELDS(WhirlingDust, groundPSObj, debugCylinder, rotationSpeed)

protected:
    void Started() override { groundPS = groundPSObj->Get<ParticleSystem>(); }
    /// Removes the particles above the ceiling and moves the others.
    void WhirlBelow(float ceiling);
    void ShowRadius(float radius) const;
    static void Circle(Particle& particle, Vec3 centre, Vec3 oldCentre, float radius, float degreesPerSecond);

private:
    virtual void Whirl(Particle& particle) const = 0;
};

/// The funnel, or the junk that flies round it. The tornado fills in all that is no field.
class TornadoDust final : public WhirlingDust {
public:
    float radius = 15;  // of the gauge
    bool isJunk = false;
    float tornadoHeight = 0, topRadius = 0;
    ChainLinks skeletonPiecesArray;
    std::vector<Vec3> lastSkeletonPiecesPosArray;
    Curve tornadoShape;
    Ref<Object> tornadoTrans;
    MORE_FIELDS(TornadoDust, WhirlingDust, radius, isJunk)

private:
    void FrameEnd() override;
    void Whirl(Particle& particle) const override;

    std::vector<Vec3> skeleton;  // in this frame
};

/// Dust round the upright axis of its own object.
class UprightDust : public WhirlingDust {
public:
    float bottomRadius = 15;
    float height = 20;
    Curve dustShape;  // by the share of `height`
    Vec3 oldCenterPos{0};
    MORE_FIELDS(UprightDust, WhirlingDust, bottomRadius, height, dustShape)

protected:
    void Started() override;
    void Follow(float ceiling);
};

/// The cloud above the funnel, which widens from `bottomRadius` to `topRadius` and turns ever more slowly.
class TornadoDustTop final : public UprightDust {
public:
    TornadoDustTop() { height = 40; }

    float topRadius = 50;
    float tornadoHeight = 0;
    MORE_FIELDS(TornadoDustTop, UprightDust, topRadius)

private:
    void FrameEnd() override;
    void Whirl(Particle& particle) const override;
};

class GroundDust final : public UprightDust {
    void FrameEnd() override { Follow(Owner().Position().y + height); }
    void Whirl(Particle& particle) const override;
};

}  // namespace game
