// Scenes with things to stand on and to hold.
#include <algorithm>

#include <glm/gtx/spline.hpp>

#include "content/fleet/trucks/Pieces.h"
#include "content/people/Names.h"
#include "content/people/moves/Moves.h"

namespace content::people {
namespace {

constexpr float Standing = 0.945f;  // height of the hips
constexpr float Quarter = Pi / 2;
constexpr Handhold Free;

float Ease(float share) {
    const float t = Clamp01(share);
    return t * t * t * (t * (t * 6 - 15) + 10);
}

// The hips never stop on the way.
vec3 HipsSpeed(const Script& script, size_t moment) {
    if (moment == 0 || moment + 1 == script.size()) return vec3(0);
    const Moment &before = script[moment - 1], &after = script[moment + 1];
    return (after.hips - before.hips) / (after.time - before.time);
}

// In an arc that clears the edge of a step.
void Step(Posture& pose, Side side, const Foothold& from, const Foothold& to, float share, vec3 knee) {
    const float way = glm::distance(from.ankle, to.ankle), eased = Ease(share);
    const float climbed = Ease(share * 1.45f - (to.ankle.y > from.ankle.y ? 0 : 0.45f));
    vec3 ankle = mix(from.ankle, to.ankle, vec3(eased, climbed, eased));
    ankle.y += std::min(0.1f, way * 0.28f) * std::sin(Pi * eased);
    const float dangle = 0.5f * std::min(way, 0.5f) * std::sin(Pi * Clamp01(share * 1.3f));
    const Quat axes =
        Yaw(mix(from.yaw, to.yaw, eased) + SignOf(side) * 0.1f) * Pitch(dangle - mix(from.toesUp, to.toesUp, eased));
    pose.PlaceFoot(side, ankle, axes, knee);
}

// It opens before it leaves.
void MoveHand(Posture& pose, Side side, const Handhold& from, const Handhold& to, float share, vec3 elbow) {
    const Handhold &first = from.grip < 0 ? to : from, &last = to.grip < 0 ? from : to;
    const float eased = Ease(share);
    const bool changesHold = first.grip < 1 || last.grip < 1;
    const float open =
        changesHold ? Smooth(0.02f, 0.15f, glm::distance(first.bar, last.bar)) * std::sin(Pi * eased) : 0;
    Posture holding = pose;
    holding.Hold(side, mix(first.bar, last.bar, eased), glm::slerp(first.axes, last.axes, eased), elbow,
                 mix(first.grip, last.grip, eased) * (1 - open));
    pose.BlendArm(side, holding, mix(from.grip < 0 ? 0.f : 1.f, to.grip < 0 ? 0.f : 1.f, eased));
}

Foothold OnGround(float x, float z, float yaw) { return {{x, AnkleHeight, z}, yaw}; }

Script SeenFrom(const JointPose& place, float yaw, Script script) {
    const JointPose back = place.Inverse();
    const auto move = [&](vec3& point) { point = back.position + back.rotation * point; };
    for (Moment& moment : script) {
        move(moment.hips);
        move(moment.gaze);
        moment.yaw -= yaw;
        for (Side side : BothSides) {
            move(moment.feet[side].ankle);
            move(moment.hands[side].bar);
            moment.feet[side].yaw -= yaw;
            moment.hands[side].axes = back.rotation * moment.hands[side].axes;
        }
    }
    return script;
}

// What there is to stand on and to hold at the door of a truck.
struct Doorway {
    explicit Doorway(const TruckLayout& truck)
        : steps(StepPlaces(truck)),
          hinge(truck.cab.Outside().Above({truck.door.x, truck.door.y + 0.3f}, 0)),
          latch(truck.cab.Outside().Above(truck.Handle(), 0.04f)),
          seat(truck.InCab(DriverHips)),
          hub(truck.InCab(SteeringHub)),
          floor(truck.Carpet()) {}

    Handhold Handle(float time) const {
        const Quat swing = Yaw(DoorAngle(time));
        return {hinge + swing * (latch - hinge), swing * HandAxes({1, 0.1f, 0}, {0, 0.35f, -1}), 0.8f};
    }
    Handhold Strap(float time) const {
        return {mix(hinge, Handle(time).bar, 0.65f) + vec3(0.1f, 0.2f, 0), HandAxes({-1, 0, 0.3f}, Axis::Up), 0.8f};
    }
    Handhold Pillar() const { return {hinge + vec3(0.05f, 0.3f, -0.05f), HandAxes({1, 0.1f, 0.2f}, Axis::Up), 0.95f}; }
    Handhold Cushion() const {
        return {seat + vec3(-0.24f, -0.07f, 0.16f), HandAxes({1, -0.15f, 0}, Axis::Forward), 0.35f};
    }
    Handhold Rim(Side side) const {
        return {hub + OnSide(side, vec3(0.222f, 0, 0)), HandOnWheel(side, SignOf(side) * Quarter), 0.95f};
    }
    Foothold OnStep(size_t step, float along) const {
        return {steps[step] + vec3(-0.14f, AnkleHeight, along), Quarter};
    }
    Foothold OnFloor(float x, float z, float yaw) const { return {{x, floor + AnkleHeight, seat.z + z}, yaw}; }
    Foothold OnPedal(Side side) const {
        return {{seat.x + SignOf(side) * 0.125f, floor + 0.12f, seat.z + 0.53f}, 0, 0.35f};
    }

    Line3 steps;
    vec3 hinge, latch, seat, hub;
    float floor;
};

Handhold Filling() {
    constexpr vec3 spout(0, -0.099f, 0.202f);
    const Quat axes = HandAxes({-0.05f, -1, 0.3f}, {0, -0.3f, 1});
    return {TankMouth - axes * spout, axes, 1};
}

Moment AtTheTank(float time) {
    return {time,
            {0, Standing - 0.014f, 0},
            0,
            0.14f,
            0,
            {OnGround(-0.12f, 0.1f, 0), OnGround(0.09f, -0.1f, 0)},
            {Free, Filling()},
            TankMouth};
}

}  // namespace

Posture Act(const Script& script, float seconds) {
    size_t index = 0;
    while (index + 2 < script.size() && script[index + 1].time <= seconds) index++;
    const Moment &from = script[index], &to = script[index + 1];
    const float span = to.time - from.time, share = Clamp01((seconds - from.time) / span);
    const auto between = [&](float Moment::* value) { return mix(from.*value, to.*value, Smooth(0, 1, share)); };
    const float lean = between(&Moment::lean), tilt = between(&Moment::tilt), seated = between(&Moment::seated);
    const Quat facing = Yaw(between(&Moment::yaw));

    Posture pose;
    pose.HipsPlace() =
        glm::hermite(from.hips, HipsSpeed(script, index) * span, to.hips, HipsSpeed(script, index + 1) * span, share);
    pose[Hips] = facing * Pitch(lean * 0.45f - 0.24f * seated) * Roll(tilt);
    pose[Spine] = Pitch(lean * 0.3f + 0.1f * seated) * Roll(-tilt * 0.6f);
    pose[Chest] = Pitch(lean * 0.25f + 0.12f * seated) * Roll(-tilt * 0.5f) *
                  Yaw((to.yaw - from.yaw) * 0.2f * std::sin(Pi * share));
    pose[Neck] = Pitch(-lean * 0.3f);
    for (Side side : BothSides) {
        const vec3 knee = facing * OnSide(side, vec3(0.2f + 0.1f * seated, 0.1f + 0.9f * seated, 1));
        Step(pose, side, from.feet[side], to.feet[side], share, knee);
        pose.HangArm(side, 0.16f, 0.1f + 0.4f * lean, 0.33f);
        MoveHand(pose, side, from.hands[side], to.hands[side], share, facing * OnSide(side, vec3(0.8f, -1, -0.45f)));
    }
    pose.LookAt(mix(from.gaze, to.gaze, Ease(share * 1.6f)));  // the eyes go first
    return pose;
}

// The inner foot opens the way, and the other one follows.
Script TurnOnTheSpot(float angle) {
    const auto foot = [](Side side, float yaw) {
        return Foothold{Yaw(yaw) * OnSide(side, vec3(0.1f, AnkleHeight, -0.02f)), yaw};
    };
    const auto ahead = [](float yaw) { return Yaw(yaw) * vec3(0, 1.6f, 5); };
    const float way = glm::sign(angle), left = std::min(angle, 0.f), right = std::max(angle, 0.f);
    const vec3 hips(0, Standing, 0), aside = hips + vec3(-0.03f * way, -0.006f, 0);
    return {
        {0, hips, 0, 0, 0, {foot(Left, 0), foot(Right, 0)}, {}, ahead(0)},
        {0.45f, aside, angle * 0.55f, 0.03f, -0.04f * way, {foot(Left, left), foot(Right, right)}, {}, ahead(angle)},
        {0.95f, hips, angle, 0, 0, {foot(Left, angle), foot(Right, angle)}, {}, ahead(angle)}};
}

// clang-format off
Script GetIn() {
    const Doorway door{TruckLayout(TruckShapes().front())};
    const vec3 low = door.steps[0], high = door.steps[1], seat = door.seat, inside = seat + vec3(0.3f, 0.4f, 0.5f);
    const vec3 start(door.latch.x - 0.7f, 0, door.latch.z);
    const auto hips = [&](float x, float z) { return start + vec3(x, Standing - 0.006f, z); };
    const auto foot = [&](float x, float z) { return OnGround(start.x + x, start.z + z, Quarter); };
    const Foothold leftPedal = door.OnPedal(Left), rightPedal = door.OnPedal(Right);
    return SeenFrom({start, Yaw(Quarter)}, Quarter, {
        {0.0f, hips(0, 0), Quarter, 0, 0, {foot(0, 0.1f), foot(0, -0.1f)}, {}, door.latch},
        {0.5f, hips(0.07f, 0.02f), Quarter, 0.08f, 0, {foot(0, 0.1f), foot(0, -0.1f)},
         {door.Handle(0.5f), Free}, door.latch},
        {1.3f, hips(-0.1f, -0.02f), Quarter, 0, 0, {foot(-0.05f, 0.1f), foot(-0.18f, -0.14f)},
         {door.Handle(1.3f), Free}, inside},
        {1.8f, hips(0.08f, 0.28f), Quarter, 0.04f, 0, {foot(0.15f, 0.52f), foot(-0.08f, 0.18f)}, {}, low},
        {2.4f, {low.x - 0.4f, Standing - 0.02f, low.z - 0.2f}, Quarter, 0.1f, 0,
         {door.OnStep(0, -0.04f), OnGround(low.x - 0.42f, low.z - 0.32f, Quarter)}, {door.Pillar(), Free}, inside},
        {3.1f, low + vec3(-0.24f, 0.81f, -0.2f), Quarter, 0.24f, 0, {door.OnStep(0, -0.04f), door.OnStep(1, -0.2f)},
         {door.Pillar(), door.Cushion()}, inside},
        {3.8f, high + vec3(-0.1f, 0.83f, -0.26f), Quarter, 0.42f, 0,
         {door.OnFloor(-0.86f, 0.66f, Quarter - 0.3f), door.OnStep(1, -0.2f)}, {door.Pillar(), door.Cushion()}, inside},
        {4.6f, {-0.82f, door.floor + 0.7f, seat.z + 0.24f}, Quarter - 0.55f, 0.62f, 0,
         {door.OnFloor(-0.84f, 0.62f, 0.87f), door.OnFloor(-0.56f, 0.46f, 0.67f)},
         {door.Pillar(), door.Rim(Right)}, door.hub},
        {5.3f, seat + vec3(-0.03f, 0.02f, 0), 0.25f, 0.15f, -0.05f, {leftPedal, rightPedal},
         {door.Strap(5.5f), door.Rim(Right)}, door.Strap(5.5f).bar, 0.9f},
        {6.2f, seat + vec3(-0.02f, 0, 0), -0.1f, 0.05f, -0.08f, {leftPedal, rightPedal},
         {door.Strap(6.2f), door.Rim(Right)}, door.Strap(6).bar, 1},
        {7.0f, seat, 0, 0, 0, {leftPedal, rightPedal}, {door.Rim(Left), door.Rim(Right)}, door.hub + vec3(0, 0.2f, 6), 1},
    });
}

Script Refuel() {
    const auto waiting = [](float time, vec3 gaze) {
        Moment moment = AtTheTank(time);
        moment.hips += vec3(-0.02f, 0.002f, -0.01f);
        moment.yaw = -0.42f;
        moment.lean = 0.04f;
        moment.tilt = -0.06f;
        moment.gaze = gaze;
        moment.hands[Left] = {moment.hips + Yaw(moment.yaw) * vec3(-0.185f, 0.075f, 0.015f),
                              Yaw(moment.yaw) * HandAxes({0.3f, -0.45f, 0.85f}, {0, 0.8f, -0.2f}), 0.15f};
        return moment;
    };
    return {AtTheTank(0), AtTheTank(1.2f), waiting(2.5f, {-3, 1.6f, 0.2f}), waiting(4.2f, {-3, 1.5f, -0.8f}),
            AtTheTank(5.4f)};
}

Script Dig() {
    // The left hand holds the end of the shovel, and the right one its middle.
    const auto stroke = [](float time, float lean, float yaw, vec3 end, vec3 blade) {
        const vec3 shaft = glm::normalize(blade - end), hips(0, Standing - 0.03f - 0.1f * lean, 0.04f - 0.12f * lean);
        const auto hold = [&](Side side, vec3 bar) {
            const vec3 shoulder = hips + OnSide(side, vec3(0.2f, 0.4f, 0.35f * lean));
            return Handhold{bar, HandAxes(ProjectOnPlane(bar - shoulder, shaft), shaft), 1};
        };
        return Moment{time, hips, yaw, lean, 0, {OnGround(-0.17f, -0.14f, -0.5f), OnGround(0.15f, 0.2f, 0)},
                      {hold(Left, end), hold(Right, end + shaft * 0.42f)}, blade};
    };
    const auto raised = [&](float time) { return stroke(time, 0.3f, -0.3f, {-0.2f, 1.2f, 0.16f}, {0.2f, 0.25f, 0.8f}); };
    return {raised(0),
            stroke(0.45f, 0.8f, -0.3f, {-0.12f, 0.98f, 0.26f}, {0.22f, 0, 0.88f}),
            stroke(1.15f, 1.05f, -0.35f, {-0.2f, 0.82f, 0.14f}, {0.25f, 0.12f, 0.98f}),
            stroke(1.95f, 0.45f, -0.3f, {-0.24f, 0.98f, 0.12f}, {0.4f, 0.7f, 1}),
            stroke(2.45f, 0.3f, 0.2f, {-0.14f, 1, 0.22f}, {0.9f, 0.9f, 0.7f}),
            raised(3.4f)};
}
// clang-format on

}  // namespace content::people
