#include "game/world/roadside/Animals.h"

#include "engine/device/Autoplayer.h"
#include "engine/device/Input.h"
#include "engine/object/Log.h"
#include "engine/object/Random.h"
#include "engine/object/Scene.h"
#include "engine/render/Camera.h"

namespace game {

REGISTER_COMPONENT(AnimalCharacter);
REGISTER_COMPONENT(AnimalStateChecker);

namespace {

constexpr float ClipSpeed = 2;   // m/s at which the walk was recorded
constexpr float TurnSpeed = 30;  // degrees a second

/// Who is moved then jumps before the player's eyes.
bool IsWatched(const Object& animal) {
    constexpr float InSight = 200;  // m
    const Camera* camera = Camera::Main();
    return camera && glm::distance(camera->Owner().Position(), animal.Position()) < InSight;
}

}  // namespace

void Animal::Started() {
    animator = Owner().GetInChildren<Animator>();
    animator->speed = AnimalSpeed / ClipSpeed;
    animator->SetInt("idleId", Dice().Range(0, 2));
    After(2, [this] { ChooseRestingSpot(); });
}

void Animal::ChooseRestingSpot() {
    const Vec3 one = OriginOne->LocalPosition(), two = OriginTwo->LocalPosition();
    sittingPoint = Object::Create("random_sit", OriginOne->Parent());
    sittingPoint->SetLocalPosition({Dice().Range(-1.f, 1.f), one.y, Lerp(one.z, two.z, Dice().Value())});
    listOfWaypoints.insert(listOfWaypoints.end(), {Door(), OriginOne, sittingPoint});
}

void Animal::Frame() {
    if (!Autoplayer::make) return;  // for a player these keys are the horn and the cruise control
    const Input& input = Service<Input>();
    if (input.WasPressed(Key::J)) WalkOut();
    if (input.WasPressed(Key::K)) WalkIn();
}

void Animal::WalkIn() {
    if (!sittingPoint) return;
    LOG_TRACE("OriginOne to Door point");
    moveDone = false;
    startMove = true;
}

void Animal::WalkOut() {
    constexpr int DoorOnTheWayOut = 2;
    if (!sittingPoint) return;
    Owner().SetPosition(sittingPoint->Position());
    std::ranges::reverse(listOfWaypoints);
    listOfWaypoints.push_back(Leave());
    pathId = DoorOnTheWayOut;
    WalkIn();
}

void Animal::Physics() {
    if (!startMove || moveDone) return;
    animator->speed = AnimalSpeed / ClipSpeed;
    animator->SetBool("walking", true);
    targetLook = listOfWaypoints.at(size_t(pathId));
    const Vec3 toTarget = targetLook->Position() - Owner().Position();
    Owner().SetRotation(RotateToward(Owner().Rotation(), LookRotation(toTarget), TurnSpeed * Time::Delta()));
    if (glm::length(toTarget) < Reach()) {
        if (pathId + 1 == std::ssize(listOfWaypoints)) return FinishWalk();
        LOG_TRACE("moving to next path from ", pathId);
        pathId++;
    }
    StepForward();
}

void Animal::FinishWalk() {
    if (!sittingPoint) return;
    moveDone = true;
    Owner().SetParent(Halt().Get());
    Owner().SetLocalPose(Vec3(0), Euler(0, 180, 0));
    animator->SetBool("walking", false);
}

void AnimalCharacter::StepForward() {
    charController->SetEnabled(true);
    charController->SimpleMove(Owner().Forward() * AnimalSpeed);
}

Ref<Object> AnimalCharacter::Leave() {
    constexpr float Scatter = 3;
    const Vec3 offset = Euler(0, Dice().Range(0.f, 360.f), 0) * Axis::Forward * Scatter * std::sqrt(Dice().Value());
    Object& end = Object::Create("return_object", returnTestObject.Get());
    end.SetPosition(returnTestObject->Position() + offset);
    return end;
}

Ref<Object> AnimalCharacter::Halt() {
    charController->SimpleMove(Vec3(0));
    charController->SetEnabled(false);
    return sittingPoint;
}

void AnimalStateChecker::Started() {
    for (AnimalCharacter* animal : FindAll<AnimalCharacter>(Among::All)) listofAnimal.emplace_back(animal);
    Start(SettleLater());
}

Routine AnimalStateChecker::SettleLater() {
    co_await Seconds(10);
    LOG_TRACE("Sure doldu, bosta bekleyenleri isinla");
    for (const Ref<AnimalCharacter>& animal : listofAnimal)
        if (animal && !animal->moveDone && !IsWatched(animal->Owner())) animal->FinishWalk();
}

}  // namespace game
