#include "engine/render/Sky.h"

#include "engine/render/Rendering.h"

namespace engine {
namespace {

constexpr float EarthTilt = 23.44f;      // degrees
constexpr float SpringDeclination = 12;  // degrees
constexpr float LowestLight = 1.5f;      // degrees: lower light would come from below the land
constexpr float LowestMoon = 10;         // degrees: a night is never without its light
constexpr float MoonClimb = 0.16f;       // of its true height: it stays where a driver sees it through the windscreen
constexpr float HandOver = 4;            // degrees of the sun over which its light fades and the moon's comes
constexpr double DaysOfMoon = 29.530588;

using namespace std::chrono;

sys_days DateOf(int dayOfMonth, int monthOfYear, int yearNumber) {
    return year(yearNumber) / month(std::clamp(monthOfYear, 1, 12)) / day(std::clamp(dayOfMonth, 1, 31));
}

float HeightOf(Vec3 direction) { return Degrees(std::asin(Clamp(direction.y, -1, 1))); }
float SideOf(Vec3 direction) { return Degrees(std::atan2(direction.x, direction.z)); }

}  // namespace

REGISTER_COMPONENT(Sky);

void Sky::Enabled() {
    Service<Rendering>().Live<Sky>().push_back(this);
    SunLight().SetEnabled(true);
}

void Sky::Disabled() {
    std::erase(Service<Rendering>().Live<Sky>(), this);
    if (light) light->SetEnabled(false);
}

void Sky::Physics() {
    if (runs && dayLength > 0) Advance(24.0 * Time::PhysicsStep / (dayLength * 60.0));
}

Light& Sky::SunLight() {
    if (!light) {
        Object* child = Owner().Find("Light");
        light = (child ? *child : Owner().AddChild("Light")).GetOrAdd<Light>();
        light->kind = LightKind::Directional;
    }
    return *light;
}

void Sky::SetHour(float value) {
    hour = Repeat(value, 24);
    hourRest = 0;
}

void Sky::SetDate(int newDay, int newMonth, int newYear) {
    const year_month_day date = DateOf(newDay, newMonth, newYear);
    day = int(unsigned(date.day()));
    month = int(unsigned(date.month()));
    year = int(date.year());
}

void Sky::NextDay() {
    const year_month_day date = DateOf(day, month, year) + days(1);
    SetDate(int(unsigned(date.day())), int(unsigned(date.month())), int(date.year()));
}

// From one moment that matters to the next, so that handlers see the time of their event.
void Sky::Advance(double hours) {
    for (double left = hours + std::exchange(hourRest, 0); left > 0;) {
        const float next = hour < Sunrise() ? Sunrise() : hour < Sunset() ? Sunset() : 24;
        const double reached = hour + left;
        if (float(reached) < next) {
            hour = float(reached);
            hourRest = reached - hour;
            return;
        }
        left = reached - next;
        hour = next < 24 ? next : 0;
        if (next < 24) {
            (IsNight() ? sunset : sunrise).Raise();
        } else {
            NextDay();
        }
    }
}

float Sky::Declination() const {
    if (!seasons) return SpringDeclination;
    const auto sinceEquinox = float((DateOf(day, month, year) - DateOf(20, 3, year)).count());
    return EarthTilt * std::sin(2 * Pi * sinceEquinox / 365.24f);
}

float Sky::Sunset() const {
    const float cosine = -std::tan(Radians(latitude)) * std::tan(Radians(Declination()));
    return 12 + Degrees(std::acos(Clamp(cosine, -0.99f, 0.99f))) / 15;
}

Vec3 Sky::DirectionAt(float atHour, float declination) const {
    const float angle = Radians((atHour - 12) * 15), tilt = Radians(declination);
    const Vec3 atEquator(-std::cos(tilt) * std::sin(angle), std::cos(tilt) * std::cos(angle), std::sin(tilt));
    return Euler(-latitude, north, 0) * atEquator;
}

Vec3 Sky::ToMoon() const {
    if (parameters.moon.position == MoonPosition::OppositeToSun) return -DirectionAt(hour, Declination());
    const double sinceNewMoon = double((DateOf(day, month, year) - DateOf(6, 1, 2000)).count()) + hour / 24;
    return DirectionAt(hour - float(24 * std::fmod(sinceNewMoon / DaysOfMoon, 1)), -Declination());
}

const SkyParameters& Sky::Overhead() {
    if (!storm.sky || storm.share == 0) return parameters;
    darkened.Blend(parameters, *storm.sky, storm.share);
    return darkened;
}

Mood Sky::MoodOfHour() {
    const Vec3 toSun = DirectionAt(hour, Declination());
    const float sunHeight = HeightOf(toSun);
    Mood result = Overhead().MoodAt(sunHeight);
    result.land = land.Linear();
    result.starTurn = parameters.stars.position == StarsPosition::Rotating ? hour * 15 : 0;
    result.cloudSide = SideOf(toSun);

    const Vec3 toLight = result.moon > 0 ? ToMoon() : toSun;
    result.sunHeight =
        result.moon > 0 ? LowestMoon + MoonClimb * std::max(HeightOf(toLight), 0.0f) : std::max(sunHeight, LowestLight);
    result.sunSide = SideOf(toLight);
    if (result.moon == 0) result.disc *= InverseLerp(0, LowestLight, sunHeight);

    // Where the light changes sides it is out, and the horizon the same all round: nothing jumps.
    const float share = Clamp01(std::abs(sunHeight - SkyParameters::MoonTakesOver) / HandOver);
    result.sun *= share;
    result.glow = Lerp(result.horizon, result.glow, result.moon > 0 ? InverseLerp(-7, -16, sunHeight) : share);
    return result;
}

void Sky::Hold(std::optional<Mood> heldMood) {
    held = heldMood;
    Update();
}

void Sky::Update() {
    mood = held ? *held : MoodOfHour();
    Light& sun = SunLight();
    sun.intensity = std::max({mood.sun.r, mood.sun.g, mood.sun.b, 1e-6f});
    sun.color = ColorOfLight(mood.sun / sun.intensity);
    sun.shadowStrength = mood.shadowStrength;
    sun.Owner().SetRotation(LookRotation(-mood.ToSun()));
}

}  // namespace engine
