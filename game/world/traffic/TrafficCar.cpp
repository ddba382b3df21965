#include "game/world/traffic/TrafficCar.h"

#include "content/tables/Layers.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Wheel.h"
#include "game/vehicle/lights/Lamps.h"

namespace game {
namespace {

namespace Layer = content::Layer;

constexpr float NearWithin = 90;      // metres: further than the truck's assistant looks
constexpr float EngineWithin = 45;    // metres: of a street full of cars a few have a voice for it
constexpr float WheelsTo = 130;       // metres of detail distance
constexpr float GroundLightTo = 160;  // metres
constexpr float BlinkSeconds = 0.7f;
constexpr float Resting = 1;  // m/s below which a crash is over
constexpr Vec3 Mirrored{-1, 1, 1};
constexpr Vec3 White{1, 0.93f, 0.8f}, Red{1, 0.1f, 0.05f}, Amber{1, 0.55f, 0.05f};

}  // namespace

TrafficCar::TrafficCar(Shared<CarModels> allModels, const CarModel& model, const Lanes& lanes, const Lookout& lookout,
                       Random& dice)
    : models(std::move(allModels)),
      model(model),
      lanes(lanes),
      lookout(lookout),
      driver(lanes, lookout, NatureOf(model, dice), dice.Bits()),
      blinkPhase(dice.Value()),
      paint(CarModels::PaintFor(model, dice.Value()).Linear()) {}

CarDriver::Nature TrafficCar::NatureOf(const CarModel& model, Random& dice) {
    return {.halfWidth = model.box.max.x,
            .halfLength = model.box.max.z,
            .wheelBase = model.frontHub.z - model.rearHub.z,
            .acceleration = model.IsHeavy() ? 1.3f : dice.Range(1.9f, 2.7f),
            .haste = model.IsHeavy() ? dice.Range(0.82f, 0.92f) : dice.Range(0.9f, 1.12f)};
}

void TrafficCar::Created() {
    Owner().SetLayer(Layer::Traffic_AI);
    body = Owner().Make<Body>([this](Body& made) {
        made.SetEnabled(false);
        made.SetKinematic(true);
        made.mass = model.mass;
        made.centerOfMass = Axis::Up * model.frontHub.y;
        made.angularDrag = 1;
        made.interpolate = true;
    });
    box = Owner().Make<BoxCollider>([this](BoxCollider& made) {
        made.SetEnabled(false);
        made.center = model.box.Centre();
        made.size = model.box.Size();
    });
    const auto loop = [this](const char* clip, float heardTo) -> AudioSource& {
        return Owner().Make<AudioSource>([&](AudioSource& made) {
            made.clip = Handle<AudioClip>(clip);
            made.loop = made.playOnStart = true;
            made.volume = 0;
            made.group = SoundGroup::Traffic;
            made.spatialBlend = 1;
            made.minDistance = 6;
            made.maxDistance = heardTo;
        });
    };
    tyres = loop("roll_asphalt", NearWithin);
    motor = loop(model.IsHeavy() ? "lorry_engine" : "car_engine", EngineWithin);
}

void TrafficCar::Enabled() {
    Renderer::Enabled();
    Listen<&TrafficCar::Crash>(body->onCollisionStart);
}

void TrafficCar::SetOut(int point) {
    SetEnabled(true);
    lift = 0;
    up = Axis::Up;
    driver.Begin(lanes[point].position, lanes.Heading(point), lanes[point].followers.front(), Endless);
    FollowDriver(0);
}

void TrafficCar::LeaveRoad() {
    SetNear(false);
    Silence();
    SetEnabled(false);
}

void TrafficCar::Drive(float seconds, float metresFromPlayer) {
    if (HasCrashed()) return Recover(seconds);
    SetNear(metresFromPlayer < NearWithin + (isNear ? 10 : 0));
    driver.Drive(seconds);
    FollowDriver(seconds);
}

void TrafficCar::SetNear(bool near) {
    if (std::exchange(isNear, near) == near) return;
    body->SetEnabled(near);
    box->SetEnabled(near);
    wantedLift = 0;
    wantedUp = Axis::Up;
}

void TrafficCar::FollowDriver(float seconds) {
    constexpr float Settling = 6;  // a second
    if (isNear) FeelTheRoad(seconds);
    Sound(seconds);
    rolled += driver.Speed() * seconds;
    lift = Lerp(lift, wantedLift, Settling * seconds);
    up = Lerp(up, wantedUp, Settling * seconds);
    const Footprint& place = User().body;
    Owner().SetPose(place.middle + Axis::Up * lift, LookRotation(place.ahead, up));
}

// Each gear reaches half as far again as the one below it.
void TrafficCar::Sound(float seconds) {
    constexpr float FullSound = 22, FirstGear = 6;                 // m/s
    constexpr float Idle = 0.5f, ShiftsAt = 1.3f, Revving = 0.3f;  // of the clip's revs; seconds
    const float speed = std::abs(driver.Speed());
    tyres->volume = Clamp01(speed / FullSound);
    tyres->pitch = 0.7f + 0.5f * tyres->volume;
    float gear = FirstGear;
    while (gear < speed) gear *= 1.5f;
    motor->volume = 1;
    motor->pitch = Lerp(motor->pitch, std::max(Idle, ShiftsAt * speed / gear), seconds / Revving);
}

void TrafficCar::Silence() { tyres->volume = motor->volume = 0; }

void TrafficCar::FeelTheRoad(float seconds) {
    constexpr float Every = 0.25f, Reach = 0.8f;  // seconds, metres
    if ((feelsIn -= seconds) > 0) return;
    feelsIn = Every;
    const Vec3 soon = User().body.middle + User().velocity * Every;
    const auto hit = Raycast(soon + Axis::Up * Reach, Axis::Down, 2 * Reach, MaskOf(Layer::Way));
    wantedLift = hit ? Reach - hit->distance : 0;
    wantedUp = hit ? hit->normal : Axis::Up;
}

// Crashes

void TrafficCar::Brace(const RoadUser& other, float seconds) {
    constexpr float Margin = 0.08f;  // metres
    if (!isNear || HasCrashed()) return;
    Footprint soon = other.body;
    soon.middle += (other.velocity - User().velocity) * (seconds + 2 * Time::PhysicsStep);
    if (User().body.Overlaps(soon, Margin)) Crash();
}

void TrafficCar::Crash() {
    if (HasCrashed()) return;
    restedFor = 0;
    headingBeforeCrash = User().body.ahead;
    Silence();
    PutOnLockedWheels();
    body->SetKinematic(false);
    body->SetVelocity(User().velocity);
    driver.user.intent = driver.user.request = {};
    driver.user.waitsFor = {};
    driver.user.wantsToReverse = driver.user.hasClaim = driver.user.isQueuing = false;
}

void TrafficCar::PutOnLockedWheels() {
    constexpr float Travel = 0.2f;  // metres
    for (const Vec3& hub : {model.frontHub, model.frontHub * Mirrored, model.rearHub, model.rearHub * Mirrored}) {
        Owner().AddChild("Wheel").Make<Wheel>([&](Wheel& wheel) {
            wheel.center = hub + Axis::Up * (Travel / 2);
            wheel.radius = hub.y;
            wheel.suspensionDistance = Travel;
            wheel.spring = SuspensionSpring::Carrying(model.mass / 4, Travel / 2);
            wheel.forceAppPointDistance = hub.y / 2;
            wheel.brakeTorque = model.mass * Gravity * hub.y;
        });
    }
}

// A car that still stands on its wheels and near its lane drives on, when it has got over the shock.
void TrafficCar::Recover(float seconds) {
    constexpr float Shock = 6, LooksAhead = 12, NearLane = 6, Beside = 1.5f;  // seconds, metres, metres, metres
    RoadUser& user = driver.user;
    user.body.middle = Owner().Position();
    user.body.ahead = Owner().Forward();
    user.velocity = body->Velocity();
    const int triesBefore = int(restedFor / Shock);
    restedFor = user.Speed() < Resting ? restedFor + seconds : 0;
    if (restedFor < Shock || Owner().Up().y < 0.9f || EdgeAway()) return;
    if (int(restedFor / Shock) <= triesBefore || glm::dot(user.body.ahead, headingBeforeCrash) < 0) return;

    const int point = lanes.Ahead(user.body.middle + headingBeforeCrash * LooksAhead, headingBeforeCrash);
    if (point == Lanes::None || lanes.IsPrivate(point)) return;
    const Vec3 toLane = lanes[point].position - user.body.middle;
    if (glm::length(ProjectOnPlane(toLane, lanes.Heading(point))) > NearLane) return;
    body->SetKinematic(true);
    Owner().DestroyChildren();
    lift = wantedLift = 0;
    // Whoever turned back to its lane beside a truck's nose would run into it again and again.
    const bool isBeside = std::ranges::any_of(lookout.users, [&](const RoadUser* other) {
        return other != &user && user.body.Overlaps(other->body, Beside);
    });
    driver.Begin(user.body.middle, user.body.ahead, point, 0, isBeside ? 2 * user.body.halfLength : 0);
}

// Whoever it touches may well be waiting for it to go. False if it is clear of all.
bool TrafficCar::EdgeAway() {
    constexpr float Clear = 0.3f, Speed = 0.8f * Resting;  // metres, m/s
    const Footprint& own = User().body;
    const auto touched = std::ranges::find_if(
        lookout.users, [&](const RoadUser* other) { return other != &User() && own.Overlaps(other->body, Clear); });
    if (touched == lookout.users.end()) return false;
    const Footprint& other = (*touched)->body;
    const Vec3 half = own.ahead * own.halfLength;
    const Vec3 away =
        other.DistanceTo(own.middle + half) >= other.DistanceTo(own.middle - half) ? own.ahead : -own.ahead;
    body->SetVelocity({away.x * Speed, body->Velocity().y, away.z * Speed});
    return true;
}

// The picture

/// Who follows closely comes to where the eye stands that looks at the truck from outside, and would be all it sees.
bool TrafficCar::IsRoundEye(const View& view) {
    constexpr float Touching = 0.4f, Clear = 0.7f;  // m; any nearer it is cut open, and in between it doesn't flicker
    if (!view.onScreen || view.kind != View::Kind::Picture) return false;
    const Vec3 eye = Owner().PointToLocal(view.eye), nearest = glm::clamp(eye, model.box.min, model.box.max);
    return isRoundEye = glm::distance(eye, nearest) < (isRoundEye ? Clear : Touching);
}

void TrafficCar::Collect(const View& view, DrawList& list) {
    constexpr float Flakes = 0.4f;
    const Mesh& mesh = *model.body;
    const Instance instance(Owner().WorldMatrix(), paint, Vec3(1), headLamps ? 0.8f : 0, Flakes);
    const Vec3 centre = instance.ToWorld(mesh.LocalBounds().Centre());
    if (view.kind != View::Kind::Shadow) AddLamps(view, list);
    if (!view.Sees(centre, mesh.Radius()) || IsRoundEye(view)) return;
    const float distance = view.DetailDistance(centre);
    list.Add(mesh, mesh.Data().LevelAt(distance), *models->bodyMaterial, {&instance, 1});
    if (view.kind != View::Kind::Shadow && distance < WheelsTo) AddWheels(list);
}

void TrafficCar::AddWheels(DrawList& list) const {
    const CarModels::Wheel& shared = models->WheelOf(model);
    const float radius = model.frontHub.y, steering = HasCrashed() ? 0 : driver.Steering();
    const Quat spin = AngleAxis(Degrees(rolled / radius), Axis::Right), aboutTurn = AngleAxis(180, Axis::Up);
    const auto wheel = [&](Vec3 hub, Quat rotation) {
        return Instance(Owner().WorldMatrix() * Compose(hub, rotation, Vec3(radius / shared.radius)));
    };
    const Quat front = AngleAxis(steering, Axis::Up) * spin;
    const Instance wheels[] = {wheel(model.frontHub, front), wheel(model.frontHub * Mirrored, front * aboutTurn),
                               wheel(model.rearHub, spin), wheel(model.rearHub * Mirrored, spin * aboutTurn)};
    list.Add(*shared.mesh, 0, *models->wheelMaterial, wheels);
}

void TrafficCar::AddLamps(const View& view, DrawList& list) const {
    const auto glow = [&](Vec3 place, Vec3 color, float radius, float strength) {
        const Vec3 facing = place.z > 0 ? Owner().Forward() : -Owner().Forward();
        lamps::AddHalo(view, list, Owner().PointToWorld(place), facing, color, radius, strength);
    };
    const bool brakes = HasCrashed() || driver.IsBraking();
    const bool blinks = Repeat(float(std::fmod(Time::Now(), BlinkSeconds)) / BlinkSeconds + blinkPhase, 1) < 0.5f;
    for (const auto& [side, mirror] : {std::pair(CarDriver::Left, Vec3(1)), {CarDriver::Right, Mirrored}}) {
        if (headLamps) glow(model.headLamp * mirror, White, 0.6f, 1);
        if (headLamps || brakes) glow(model.tailLamp * mirror, Red, brakes ? 0.45f : 0.32f, brakes ? 1 : 0.55f);
        if (!blinks || !(HasCrashed() || driver.Indicates() == side)) continue;
        for (const Vec3& lamp : {model.frontIndicator, model.rearIndicator}) glow(lamp * mirror, Amber, 0.35f, 1);
    }

    constexpr Vec2 Beam{7, 14}, BrakeGlow{3.6f, 3.2f};
    if (!headLamps || view.night < 0.5f || glm::distance(view.eye, Owner().Position()) > GroundLightTo) return;
    LightGround(view, list, models->beam, model.box.max.z + Beam.y / 2, Beam);
    if (brakes) LightGround(view, list, models->brakeGlow, model.box.min.z - 0.4f * BrakeGlow.y, BrakeGlow);
}

void TrafficCar::LightGround(const View& view, DrawList& list, const Handle<Material>& light, float ahead,
                             Vec2 size) const {
    const Instance patch(Owner().WorldMatrix() * Compose({0, 0.12f, ahead}, Euler(90, 180, 0), {size, 1}));
    if (light && view.Sees(patch.Position(), size.y)) list.Add(*models->groundLight, 0, *light, {&patch, 1});
}

}  // namespace game
