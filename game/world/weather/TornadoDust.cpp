#include "game/world/weather/TornadoDust.h"

#include "game/world/weather/TornadoMath.h"

namespace game {

using namespace TornadoMath;

REGISTER_COMPONENT(TornadoDust);
REGISTER_COMPONENT(TornadoDustTop);
REGISTER_COMPONENT(GroundDust);

void WhirlingDust::WhirlBelow(float ceiling) {
    if (!groundPS) return;
    groundPS->RemoveIf([ceiling](const Particle& particle) { return particle.position.y > ceiling; });
    for (Particle& particle : groundPS->Particles()) Whirl(particle);
}

void WhirlingDust::ShowRadius(float radius) const {
    if (debugCylinder) debugCylinder->SetLocalScale({2 * radius, 1, 2 * radius});
}

void WhirlingDust::Circle(Particle& particle, Vec3 centre, Vec3 oldCentre, float radius, float degreesPerSecond) {
    const Vec3 outwards = CheckRadius(particle.position + (centre - oldCentre), centre, radius) - centre;
    const Vec3 place = GetParticlePos(centre, GetAngle(outwards.x, outwards.z), radius, degreesPerSecond);
    particle.position = {place.x, particle.position.y, place.z};
}

void TornadoDust::FrameEnd() {
    if (skeletonPiecesArray.empty()) return;
    ReadPositions(skeletonPiecesArray, skeleton);
    if (lastSkeletonPiecesPosArray.empty()) lastSkeletonPiecesPosArray = skeleton;
    Owner().SetPosition({skeleton.back().x, skeleton.front().y, skeleton.back().z});
    ShowRadius(radius);
    WhirlBelow(skeleton.front().y + tornadoHeight);
    lastSkeletonPiecesPosArray = skeleton;
}

void TornadoDust::Whirl(Particle& particle) const {
    constexpr float JunkFurtherOut = 12, SmallestPuff = 10, PuffGrowth = 35;  // metres
    const size_t piece = FindIndex(skeleton, particle.position);
    const float shape = tornadoShape.Evaluate((particle.position.y - skeleton.front().y) / tornadoHeight);
    Circle(particle, AxisPoint(skeleton, piece, particle.position),
           AxisPoint(lastSkeletonPiecesPosArray, piece, particle.position),
           shape * topRadius + (isJunk ? JunkFurtherOut : 0), rotationSpeed);
    if (!isJunk) particle.size = SmallestPuff + shape * PuffGrowth;
}

void UprightDust::Started() {
    WhirlingDust::Started();
    oldCenterPos = Owner().Position();
}

void UprightDust::Follow(float ceiling) {
    ShowRadius(bottomRadius);
    WhirlBelow(ceiling);
    oldCenterPos = Owner().Position();
}

void TornadoDustTop::FrameEnd() {
    constexpr float Afterlife = 20;  // metres that particles rise above the cloud
    if (groundPS) groundPS->shapeSize.x = groundPS->shapeSize.y = 2 * bottomRadius;
    Follow(tornadoHeight + height + Afterlife);
}

void TornadoDustTop::Whirl(Particle& particle) const {
    constexpr float SmallestPuff = 45, PuffGrowth = 150;  // metres
    constexpr float AlphaAbove = 150.0f / 255;
    const float share = (particle.position.y - tornadoHeight) / height, shape = dustShape.Evaluate(share);
    if (share > 1) particle.color.a = AlphaAbove;
    Circle(particle, Owner().Position(), oldCenterPos, glm::mix(bottomRadius, topRadius, shape),
           (1 - shape) * rotationSpeed);
    particle.size = SmallestPuff + shape * PuffGrowth;
}

void GroundDust::Whirl(Particle& particle) const {
    constexpr float Core = 0.5f;  // metres
    const float share = (particle.position.y - Owner().Position().y) / height;
    const float radius = dustShape.Evaluate(share) * bottomRadius + Core;
    Circle(particle, Owner().Position(), oldCenterPos, radius, rotationSpeed);
}

}  // namespace game
