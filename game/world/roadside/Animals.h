// Farm animals: they idle, choose a resting spot in their pen, and walk to it (key K) or out of the pen (key J).
#pragma once

#include "engine/animation/Animator.h"
#include "engine/physics/WalkingBody.h"
#include "records/Record.h"

namespace game {

/// What all kinds share, however they move.
class Animal : public Component {
public:
    /// Both are ignored until it has chosen its resting spot.
    void WalkIn();
    void WalkOut();
    void FinishWalk();

    Ref<Object> OriginOne, OriginTwo;  // the ends of the resting line, along the z of their parent, the pen
    bool moveDone = false, startMove = false;
    std::vector<Ref<Object>> listOfWaypoints;
    int pathId = 0;
    Ref<Object> sittingPoint;
    float AnimalSpeed = 2;  // m/s
    Ref<Animator> animator;
    Ref<Object> targetLook;

private:
    void Started() override;
    void Physics() override;
    void Frame() override;
    void ChooseRestingSpot();

    virtual Ref<Object> Door() const = 0;
    /// Metres from which a way point counts as reached.
    virtual float Reach() const = 0;
    virtual void StepForward() = 0;
    /// Gives the end of the way out.
    virtual Ref<Object> Leave() = 0;
    /// Gives the point on which it settles.
    virtual Ref<Object> Halt() = 0;
};

/// Walks on the ground and along fences, and always settles on its resting spot.
class AnimalCharacter final : public Animal {
public:
    Ref<Object> returnTestObject;  // the way out ends near it
    Ref<Object> doorPoint;
    Ref<WalkingBody> charController;
    FIELDS(AnimalCharacter, OriginOne, OriginTwo, moveDone, startMove, listOfWaypoints, returnTestObject, pathId,
           doorPoint, sittingPoint, charController, AnimalSpeed, animator, targetLook)

private:
    Ref<Object> Door() const override { return doorPoint; }
    float Reach() const override { return 2; }
    void StepForward() override;
    Ref<Object> Leave() override;
    Ref<Object> Halt() override;
};

/// One in a scene: settles every AnimalCharacter out of sight that is not at rest ten seconds after the start.
class AnimalStateChecker final : public Component {
public:
    std::vector<Ref<AnimalCharacter>> listofAnimal;
    FIELDS(AnimalStateChecker, listofAnimal)

private:
    void Started() override;
    Routine SettleLater();
};

}  // namespace game
