#include "samples/physics/rig/PlainRig.h"

namespace samples {
namespace {

constexpr float TruckMass = 8000;
constexpr Vec3 Hitch{0, 1.15f, -3.4f};

void AddBox(Body& body, Vec3 low, Vec3 high) {
    BoxCollider& box = body.Owner().Add<BoxCollider>();
    box.center = (low + high) / 2.0f;
    box.size = high - low;
}

Body& AddBody(Object& object, float mass, Vec3 centre) {
    Body& body = object.Add<Body>();
    body.mass = mass;
    body.centerOfMass = centre;
    body.drag = 0.01f;
    body.interpolate = true;
    return body;
}

}  // namespace

PlainRig& PlainRig::Build(Vec3 position, Quat rotation, float trailerMass) {
    Object& object = Object::Create("Truck");
    object.SetPose(position, rotation);
    PlainRig& rig = object.Add<PlainRig>();
    rig.truck = AddBody(object, TruckMass, {0, 1.05f, -1.6f});
    AddBox(*rig.truck, {-1.2f, 0.7f, -1.1f}, {1.2f, 3.2f, 1.4f});
    AddBox(*rig.truck, {-1.2f, 0.7f, -4.9f}, {1.2f, 1.1f, -1.1f});
    rig.AddAxle(*rig.truck, {0, 0.5f, 0}, 5000, 0.8f);
    rig.AddAxle(*rig.truck, {0, 0.5f, -3.8f}, 6000 + trailerMass / 8, 1.2f);
    if (trailerMass > 0) rig.AddTrailer(trailerMass);
    return rig;
}

void PlainRig::AddTrailer(float mass) {
    Object& object = Owner().AddChild("Trailer");
    object.SetLocalPosition(Hitch);
    trailer = AddBody(object, mass, {0, 0.35f, -5.5f});
    AddBox(*trailer, {-1.2f, 0.05f, -12.2f}, {1.2f, 2.65f, 1.2f});
    for (const float behind : {6.5f, 7.8f, 9.1f}) AddAxle(*trailer, {0, 0.5f - Hitch.y, -behind}, mass * 0.235f, 1.2f);

    fifthWheel = object.Add<Joint>();
    fifthWheel->ConnectTo(truck.Get());
    fifthWheel->angularX = JointAxis::Within(15);
    fifthWheel->angularY = JointAxis::Within(85);
    fifthWheel->angularZ = JointAxis::Within(3);
}

void PlainRig::AddAxle(Body& body, Vec3 middle, float load, float sideGrip) {
    for (const float side : {-1.0f, 1.0f}) {
        Object& object = body.Owner().AddChild("Wheel");
        object.SetLocalPosition(middle + Axis::Right * (side * 1.1f));
        Wheel& wheel = object.Add<Wheel>();
        wheel.center.y = wheel.suspensionDistance / 2;
        wheel.spring = SuspensionSpring::Carrying(load / 2, wheel.suspensionDistance / 2);
        wheel.sidewaysFriction.stiffness = sideGrip;
        wheels.push_back(wheel);
    }
}

float PlainRig::Speed() const { return ToKmh(glm::dot(truck->Velocity(), truck->Rotation() * Axis::Forward)); }

void PlainRig::SetSpeed(float kmh) {
    for (Body* body : Owner().GetAllInChildren<Body>())
        body->SetVelocity(truck->Rotation() * Axis::Forward * FromKmh(kmh));
}

void PlainRig::Physics() {
    constexpr float MostTorque = 9000, MostBrake = 9000;  // N m on a wheel
    constexpr float FullTorqueUpTo = 40;                  // km/h; above it the power stays the same
    const float torque = gas * MostTorque * FullTorqueUpTo / std::max(std::abs(Speed()), FullTorqueUpTo);
    for (size_t i = 0; i < wheels.size(); ++i) {
        const bool isFront = i < 2, isDriven = i == 2 || i == 3;
        wheels[i]->steerAngle = isFront ? steer : 0;
        wheels[i]->motorTorque = isDriven ? torque : 0;
        wheels[i]->brakeTorque = brake * MostBrake * (isFront ? 1 : 0.5f);
    }
}

}  // namespace samples
