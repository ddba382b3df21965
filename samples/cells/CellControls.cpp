#include "samples/cells/CellControls.h"

#include "content/sky/Weathers.h"
#include "engine/device/Input.h"
#include "game/core/events/Time.h"
#include "game/vehicle/lights/LightsController.h"
#include "game/vehicle/lights/TrailerLights.h"
#include "game/vehicle/trailer/TrailerTruck.h"
#include "game/world/cells/GridSpawnPoints.h"

namespace samples {
namespace {

constexpr float RidingSpeed = 25, FlyingSpeed = 40;  // metres a second
constexpr float OutOfTheDepot = 180;                 // metres
constexpr float HoursASecond = 3;
constexpr float Hours[] = {6.2f, 11, 18.2f, 23};

constexpr const char
    *FlyingKeys = "W A S D fly  ·  Q E sink, rise  ·  Shift fast  ·  arrows or drag look\nEnter puts a rig on the road",
    *DrivingKeys = "W S or Up Down drive and brake  ·  A D or Left Right steer\nEnter leaves the rig",
    *SkyKeys = "\nN time of day  ·  , . turn the clock  ·  Y weather  ·  H hides this";

float Between(Key less, Key more) {
    return float(Service<Input>().IsHeld(more)) - float(Service<Input>().IsHeld(less));
}

float HourAfter(float hour) {
    const auto next = std::ranges::upper_bound(Hours, hour);
    return next == std::end(Hours) ? Hours[0] : *next;
}

}  // namespace

void CellControls::Created() {
    notice = Notice::Load(*Owner().Parent());
    Ride(OutOfTheDepot);
    UpdateNotice();
}

void CellControls::Frame() {
    const Input& input = Service<Input>();
    if (input.WasPressed(Key::Enter) && !change.IsRunning()) change = Start(BringOrRemoveRig());
    if (input.WasPressed(Key::H)) ShowNotice(!notice->IsLive());
    if (input.WasPressed(Key::Y)) SetWeather((weather + 1) % content::Weathers().size());
    if (input.WasPressed(Key::N)) SetHour(HourAfter(sky->Hour()));
    if (const float turn = Between(Key::Comma, Key::Period); turn != 0)
        SetHour(Repeat(sky->Hour() + turn * HoursASecond * Time::Delta(), 24));
    rig ? Drive() : Fly();
    UpdateNotice();
}

void CellControls::SetHour(float hour) {
    sky->SetHour(hour);
    sky->Update();
}

void CellControls::SetWeather(size_t index) { content::ShowWeather(*sky, content::Weathers()[weather = index].name); }

void CellControls::UpdateNotice() {
    const int minutes = int(sky->Hour() * 6 + 0.01f) * 10;
    std::string state = Concat(visit.NearestPlace(Owner().Position()), "  ·  ", minutes / 60, ':', minutes % 60 / 10,
                               "0  ·  ", content::Weathers()[weather].name);
    if (rig) state += Concat("  ·  ", int(std::abs(rig->driver.Speed())), " KM/H");
    notice->Show(state, Concat(rig ? DrivingKeys : FlyingKeys, SkyKeys));
}

void CellControls::Ride(float metres) {
    const RoadPose pose = road.PoseAt(ridden = metres, 20);
    Owner().SetPosition(pose.At({-1.5f, 4.6f, -20}));
    Owner().LookAt(pose.At({-0.5f, 2.4f, 10}));
}

void CellControls::Chase(RoadPose pose, float share) {
    Owner().SetPosition(Lerp(Owner().Position(), pose.At({-2, 6.5f, -25}), share));
    Owner().LookAt(pose.At({0, 2.5f, 4}));
}

Routine CellControls::BringOrRemoveRig() {
    riding = false;
    if (rig) {
        Destroy(rig->driver.trailer->Owner());
        Destroy(rig->driver.truck->Owner());
        rig.reset();
        co_return;
    }
    const Vec3 eye = Owner().Position();
    rig = co_await CellRig::Bring(visit.RouteFrom({eye.x, eye.z}, Owner().WorldEuler().y, 60).PoseAt(25, 15));
    if (visit.Grid().isNight) game::Vant::Events::Time::OnSunset.Raise();  // the new rig has not heard of it
}

void CellControls::Drive() {
    rig->Drive(Between(Key::S, Key::W) + Between(Key::Down, Key::Up),
               Between(Key::A, Key::D) + Between(Key::Left, Key::Right));
    FollowWithLights(visit.Grid().isNight);
    Chase(rig->Pose(), std::min(4 * Time::Delta(), 1.f));
}

// The switch goes round: off, dipped, main beam.
void CellControls::FollowWithLights(bool on) {
    auto* lights = rig->driver.truck->Owner().GetInChildren<game::LightsController>();
    if (lights && (lights->status != game::FrontLightStatus::offLight) != on) lights->ChangeFrontLightStatus();
    // Coupled like a bot's, the trailer is not told by the truck.
    if (auto* rear = rig->driver.trailer->Owner().Get<game::TrailerLights>()) rear->ShowMarkerLamps(on);
}

void CellControls::Fly() {
    const Input& input = Service<Input>();
    const Vec3 move(Between(Key::A, Key::D), Between(Key::Q, Key::E), Between(Key::S, Key::W));
    Vec3 turn = Vec3(Between(Key::Up, Key::Down), Between(Key::Left, Key::Right), 0) * 70.0f * Time::Delta();
    if (input.Pointer().held) turn += Vec3(input.Pointer().movement.y, input.Pointer().movement.x, 0) * 0.15f;
    riding &= move == Vec3(0) && turn == Vec3(0);
    if (riding) return Ride(Repeat(ridden + RidingSpeed * Time::Delta(), road.Length()));
    if (move == Vec3(0) && turn == Vec3(0)) return;
    const Vec3 angles = Owner().WorldEuler() + turn;
    Owner().SetWorldEuler({Clamp(DeltaAngle(0, angles.x), -89, 89), angles.y, 0});
    Owner().SetPosition(
        Owner().PointToWorld(move * FlyingSpeed * Time::Delta() * (input.IsHeld(Key::Shift) ? 10.0f : 1.0f)));
}

}  // namespace samples
