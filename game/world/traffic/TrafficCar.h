// One car of the traffic: how it looks and sounds, and what becomes of it when it is hit.
#pragma once

#include "engine/physics/Body.h"
#include "engine/render/Renderer.h"
#include "engine/sound/AudioSource.h"
#include "game/world/traffic/CarDriver.h"
#include "game/world/traffic/CarModels.h"

namespace game {

/// It is a single object, and draws its wheels and lamps itself. Only near the player has it a body and a sound.
class TrafficCar final : public Renderer {
public:
    TrafficCar(Shared<CarModels> models, const CarModel& model, const Lanes& lanes, const Lookout& lookout,
               Random& dice);

    /// On its way from that point, at the lane's speed.
    void SetOut(int point);
    /// Until it sets out again.
    void LeaveRoad();
    void Drive(float seconds, float metresFromPlayer);
    /// If that one is about to touch it, it becomes a body with its own weight in time to be pushed.
    void Brace(const RoadUser& other, float seconds);
    void MakeWay() { driver.MakeWay(); }

    const CarModel& Kind() const { return model; }
    const RoadUser& User() const { return driver.user; }
    bool HasCrashed() const { return !body->IsKinematic(); }
    bool HasArrived() const { return driver.HasArrived(); }
    bool IsStuck() const { return HasCrashed() ? restedFor > 20 : driver.IsStuck(); }
    /// It has lain for so long that it is better gone, even before the player's eyes, than blocking the road.
    bool IsWrecked() const { return HasCrashed() && restedFor > 60; }

    void Collect(const View& view, DrawList& list) override;

    bool headLamps = false;

private:
    static CarDriver::Nature NatureOf(const CarModel& model, Random& dice);

    void Created() override;
    void Enabled() override;
    void SetNear(bool near);
    void FollowDriver(float seconds);
    void Sound(float seconds);
    void Silence();
    void FeelTheRoad(float seconds);
    void Crash();
    void Recover(float seconds);
    bool EdgeAway();
    void PutOnLockedWheels();
    bool IsRoundEye(const View& view);
    void AddWheels(DrawList& list) const;
    void AddLamps(const View& view, DrawList& list) const;
    /// On the road that far ahead of its middle.
    void LightGround(const View& view, DrawList& list, const Handle<Material>& light, float ahead, Vec2 size) const;

    Shared<CarModels> models;
    const CarModel& model;
    const Lanes& lanes;
    const Lookout& lookout;
    CarDriver driver;
    float blinkPhase;
    Vec3 paint;

    Ref<Body> body;
    Ref<BoxCollider> box;
    Ref<AudioSource> tyres, motor;
    bool isNear = false;
    bool isRoundEye = false;

    Vec3 headingBeforeCrash{0};
    float rolled = 0;  // metres
    // The lanes know neither the road's camber nor its exact height between their points.
    float lift = 0, wantedLift = 0;
    Vec3 up = Axis::Up, wantedUp = Axis::Up;
    float feelsIn = 0, restedFor = 0;  // seconds
};

}  // namespace game
