// The sensor: one trigger box that goes with the player, and turns what it touches into events.
//
//   CarCollision   the box; whether the truck stands on its wheels; the world's triggers: areas, cities, edges, lights
//   StopSensor     the marked places at which a drive stops: cargo, fuel, rest, wash, ferry, hitch-hikers, travel
//   StreetLamps    the real lights that follow the truck from lamp to lamp
//
// The box rides on the truck while the driver sits in it. On foot it is off, but for a moment after each spawn and each
// new cell, in which it reports where the driver stands.
#pragma once

#include "engine/physics/Collider.h"
#include "game/vehicle/sensor/StopSensor.h"

namespace engine {
class ReverbZone;
}

namespace game {

class CharacterController;
class CityCollider;
class MTC_CarControllerV3;
class StreetLamps;

class CarCollision final : public StopSensor {
public:
    static inline InstanceRef<CarCollision> Instance;

    /// Degrees about the up axis, from a to b.
    static float AngleBetweenVector3(Vec3 a, Vec3 b) { return SignedAngle(a, b, Axis::Up); }

    bool grounded = false;      // from when all four main wheels stand until both front wheels have left the ground
    bool compress = false;      // the engine has been revved for long while standing
    bool truckEntered = false;  // the driver sits in the cab

private:
    struct Place {
        std::string name;  // of its volume, which may be gone by the time it is left
        CityType city;
        VillageType village;
    };

    void Created() override;
    void Enabled() override;
    void Physics() override;
    void Frame() override;

    MTC_CarControllerV3* Truck() const;
    bool RidesAlong() const;
    void OnSceneLoadStarted();
    void OnTruckSpawned(Ref<MTC_CarControllerV3> truck, bool keepsDriverStill);
    void Refresh(bool keepsDriverStill = false) { Restart(refreshing, ColliderEnabled(keepsDriverStill)); }
    Routine ColliderEnabled(bool isKinematic);
    void SwitchBox(bool on);

    void FeelWheels(const MTC_CarControllerV3& truck);
    void FeelRevving(const MTC_CarControllerV3& truck);
    void FallThroughFloor();

    void OnTriggerEnter(const OtherCollider& other);
    void OnTriggerExit(const OtherCollider& other);
    void ReportArea(const OtherCollider& other, bool entered);
    void CountCollision();
    void EnterPlace(const CityCollider& volume);
    void LeavePlace();
    void PassLight(Object& light);

    Ref<BoxCollider> box;
    Ref<ReverbZone> audioReverb;
    Ref<StreetLamps> streetLamps;
    Ref<MTC_CarControllerV3> mtcController;
    Ref<CharacterController> walker;
    RoutineHandle refreshing;
    std::optional<Place> place;  // that the box is in

    float compressTimer = 0;  // seconds
    int collisionCount = 0;   // fast contacts with traffic since the last accident
    bool violation = false;   // the ticket for a red light is still open
};

}  // namespace game
