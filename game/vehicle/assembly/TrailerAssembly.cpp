#include "game/vehicle/GroundShade.h"
#include "game/vehicle/assembly/Assembly.h"
#include "game/vehicle/assembly/Parts.h"
#include "game/vehicle/physics/MTC_TruckTrailer.h"
#include "game/vehicle/physics/MTC_WheelCollider.h"
#include "game/vehicle/trailer/DropArea.h"
#include "game/vehicle/trailer/GizmosJoint.h"
#include "game/vehicle/trailer/TrailerTruck.h"

namespace game {

using namespace assembly;

namespace {

constexpr Vec2 LegPlace{0.64f, -2.75f};  // m to the side of the king pin, and along

/// Where the weight lies, in metres along the trailer from its king pin.
struct Balance {
    float mass, centre, axles;

    float OnAxles() const { return mass * centre / axles; }
    float OnLegsAlone() const { return mass * (axles - centre) / (axles - LegPlace.y); }
};

Balance Weigh(const Object& model, std::span<Object* const> hubs, float mass) {
    float sum = 0;
    for (const Object* hub : hubs) sum += hub->PositionWithin(model).z;
    return {mass, Part(model, "COM").PositionWithin(model).z, sum / float(hubs.size())};
}

void AddWheels(Object& model, std::span<Object* const> hubs, const Balance& balance) {
    TrailerTruck& trailer = *model.Get<TrailerTruck>();
    Object& holders = model.AddChild("wheels");
    for (Object* mount : hubs) {
        Object& holder = holders.AddChild(mount->name);
        holder.SetLocalPosition(mount->PositionWithin(model));
        mount->SetLocalPosition(mount->LocalPosition() + Axis::Up * TrailerTruck::MountHeight);

        const float load = balance.OnAxles() / float(hubs.size());
        Wheel& wheel = AddWheel(*mount, Axis::Down * TrailerTruck::MountHeight, load, RearSideGrip);
        MTC_WheelCollider& control = mount->Add<MTC_WheelCollider>();
        control.wheelModel = holder;
        control.SetEnabled(false);

        model.Get<MTC_TruckTrailer>()->wheelColliders.push_back(wheel);
        trailer.wheelsPositions.push_back(mount);
        trailer.wheels.push_back(holder);
    }
}

void AddLegs(Object& model, const Balance& balance) {
    constexpr float Foot = 0.1f, Give = 0.1f;  // m
    for (const float side : {-1.0f, 1.0f}) {
        Object& mount = model.AddChild("Leg");
        mount.SetLayer(model.Layer());
        mount.SetLocalPosition({side * LegPlace.x, Foot + Give / 2 - content::CouplingHeight, LegPlace.y});
        Wheel& leg = mount.Add<Wheel>();
        leg.radius = Foot;
        leg.suspensionDistance = Give;
        leg.spring = SuspensionSpring::Carrying(balance.OnLegsAlone() / 2, Give / 2, 1);
        model.Get<MTC_TruckTrailer>()->legs.push_back(leg);
    }
}

void AddKingPin(Object& model) {
    Joint& joint = model.Add<Joint>();
    joint.autoAnchor = false;
    joint.angularX = JointAxis::Within(15);
    joint.angularY = JointAxis::Within(85);  // as far as the cab
    joint.angularZ = JointAxis::Within(3);
    joint.SetEnabled(false);
    model.AddChild("King Pin").Add<GizmosJoint>();  // not on the trailer itself, which must keep its own tag
}

}  // namespace

Shared<TrailerPool> AssembleTrailer(Object& model, const content::TrailerRow& row) {
    const std::span<Object* const> hubs = Part(model, "wheelsPositions").Children();
    if (hubs.empty()) throw InputError("The trailer \"", row.id, "\" has no wheels");
    if (row.wheelValue < 1 || row.wheelValue > content::TrailerWheelKinds)
        throw InputError("The trailer \"", row.id, "\" asks for the unknown wheel ", row.wheelValue);

    model.SetActive(false);
    Body& body = model.Add<Body>();
    body.mass = row.mass;
    body.drag = AirDrag;
    body.SetKinematic(true);
    AddKingPin(model);
    model.Add<MTC_TruckTrailer>().COM = Part(model, "COM");

    TrailerTruck& trailer = model.Add<TrailerTruck>();
    trailer.wheelValue = row.wheelValue;
    trailer.spawnPivot = Part(model, "spawnPivot");
    trailer.connectedArea = model.FindBelow("connectedArea");
    trailer.parentLightHigh = model.FindBelow("parentLightHigh");
    trailer.landingGear = model.FindBelow("legs");
    Part(model, "DropAreaTrigger").Add<DropAreaTrigger>();

    const Balance balance = Weigh(model, hubs, row.mass);
    AddWheels(model, hubs, balance);
    AddLegs(model, balance);
    GroundShade::AddTo(model);
    if (trailer.parentLightHigh) AddTrailerLights(model);
    model.SetActive(true);
    return New<TrailerPool>(std::string(row.id), model, trailer);
}

}  // namespace game
