#include "game/world/weather/Tornado.h"

#include "game/world/weather/TornadoDust.h"
#include "game/world/weather/TornadoMath.h"

namespace game {

REGISTER_COMPONENT(TornadoDebug);
REGISTER_COMPONENT(Tornado);
REGISTER_COMPONENT(TestSpin);

namespace {

Vec3 AtHeight(Vec3 point, float height) { return {point.x, height, point.z}; }

void TurnToward(Object& object, Vec3 point, float mostDegrees) {
    const Vec3 forward = object.Forward(), wanted = point - object.Position();
    const Vec3 normal = Normalise(glm::cross(forward, wanted));
    const Quat turn = AngleAxis(std::min(Angle(forward, wanted), mostDegrees), normal == Vec3(0) ? Axis::Up : normal);
    object.SetRotation(LookRotation(turn * forward));
}

}  // namespace

void TornadoSkeleton::Started() {
    if (!CanSway(pieces)) return;
    const float spacing = tornadoHeight / float(pieces);
    for (int i = 0; i < pieces; ++i) {
        Object& piece = skeletonCylinder->Copy(&Owner());
        piece.SetLocalScale({Vec2(skeletonCylinder->LocalScale()), spacing / 2});
        piece.SetPosition(Owner().Position() + Axis::Up * float(i) * spacing);
        piece.SetActive(true);
        skeletonPiecesArray.emplace_back(piece);
    }
    RestAt(skeletonPiecesArray);
    chaseObj->SetPosition(Owner().Position());
}

void TornadoSkeleton::Frame() {
    if (targetObj) TurnToward(*chaseObj, targetObj->Position(), Degrees(tornadoRotSpeed * Time::Delta()));
    const Vec3 chase = chaseObj->Position() + chaseObj->Forward() * tornadoSpeed * Time::Delta();
    chaseObj->SetPosition(chase);

    const Vec3 outwards = Normalise(chaseRotateObj->Position() - oldChasePos);
    const Quat turn = AngleAxis(CirclingSpeed * Time::Delta(), Owner().Up());
    chaseRotateObj->SetPosition(chase + turn * (outwards == Vec3(0) ? Axis::Right : outwards) * CirclingRadius);
    oldChasePos = chase;
}

void TornadoSkeleton::Physics() {
    Sway(skeletonPiecesArray);
    for (size_t i = 0; i < posOld.size(); ++i) {
        const Vec3 down = i == 0 ? Axis::Down : posOld[i - 1] - posOld[i];
        skeletonPiecesArray[i]->SetRotation(LookRotation(down, Axis::Forward));
    }
}

Vec3 TornadoSkeleton::ForceOn(size_t piece) const {
    const Vec3 fromBelow = piece == 0 ? chaseFactor * PullOn(piece, chaseRotateObj->Position())
                                      : belowFactor * PullOn(piece, posOld[piece - 1]);
    const Vec3 fromAbove = piece + 1 == posOld.size() ? PullOn(piece, chaseObj->Position())
                                                      : aboveFactor * PullOn(piece, posOld[piece + 1]);
    return fromBelow + fromAbove;
}

void Tornado::Started() {
    TornadoSkeleton::Started();
    if (!IsEnabled()) return;
    HandOverTo(*tornadoPSObj->Get<TornadoDust>());
    HandOverTo(*junkPSObj->Get<TornadoDust>());
    TornadoDustTop& cloud = *tornadoTopPSObj->Get<TornadoDustTop>();
    cloud.bottomRadius = topRadius;
    cloud.rotationSpeed = tornadoSpinSpeed;
    cloud.tornadoHeight = Owner().Position().y + tornadoHeight;
}

void Tornado::HandOverTo(TornadoDust& dust) {
    dust.skeletonPiecesArray = skeletonPiecesArray;
    dust.tornadoShape = tornadoShape;
    dust.tornadoHeight = tornadoHeight;
    dust.topRadius = topRadius;
    dust.tornadoTrans = Owner();
    dust.rotationSpeed = tornadoSpinSpeed;
}

void Tornado::Frame() {
    groundPSObj->Get<GroundDust>()->rotationSpeed = tornadoSpinSpeed;
    tornadoPSObj->Get<TornadoDust>()->rotationSpeed = tornadoSpinSpeed;
    TornadoSkeleton::Frame();
}

void Tornado::Physics() {
    TornadoSkeleton::Physics();
    if (posOld.empty()) return;
    const float ground = Owner().Position().y;
    groundPSObj->SetPosition(AtHeight(posOld.front(), ground));
    tornadoTopPSObj->SetPosition(AtHeight(posOld.back(), ground + tornadoHeight));
}

void TestSpin::Started() { spinSpehere->SetPosition(AtHeight(Owner().Position() + Axis::Right * radius, 0)); }

void TestSpin::Frame() {
    constexpr float HalfAxis = 100;  // metres
    const Vec3 up = Owner().Up(), bottom = Owner().Position() - up * HalfAxis, top = Owner().Position() + up * HalfAxis;
    const float progress = TornadoMath::CalculateProgress(bottom, top, spinSpehere->Position());
    if (progress > 1) return spinSpehere->SetPosition(bottom + Axis::Right * radius);

    const Vec3 centre = glm::mix(bottom, top, progress);
    const Vec3 outwards = AngleAxis(rotationSpeed * Time::Delta(), up) * Normalise(spinSpehere->Position() - centre);
    spinSpehere->SetPosition(centre + outwards * radius + up * speedY * Time::Delta());
}

}  // namespace game
