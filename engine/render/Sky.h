// Sun, moon, stars, clouds and haze by the hour. The enabled sky lights the world; without one it is indoors.
#pragma once

#include "engine/assets/Handle.h"
#include "engine/render/Light.h"
#include "engine/render/SkyParameters.h"

namespace engine {

/// +z is north. Its light is a child object named "Light", which it makes if there is none.
class Sky final : public Component {
public:
    /// Hours with their fraction, 0 to 24. Setting them is a jump: nothing is announced.
    float Hour() const { return hour; }
    void SetHour(float value);
    void SetDate(int newDay, int newMonth, int newYear);
    int Day() const { return day; }
    int Month() const { return month; }
    /// Lets time pass, over midnight too, and announces each sunrise and sunset on the way.
    void Advance(double hours);

    float Sunrise() const { return 24 - Sunset(); }
    float Sunset() const;
    bool IsNight() const { return hour < Sunrise() || hour >= Sunset(); }
    bool IsDay() const { return !IsNight(); }

    /// Shows this light whatever the hour, until it is given none: for the menu's yard and for photographs.
    void Hold(std::optional<Mood> mood);
    /// Works out sun, moon and colours at once. Each picture does so by itself.
    void Update();
    const Mood& CurrentMood() const { return mood; }
    Light& SunLight();

    Event<> sunrise{"Sky.sunrise"};
    Event<> sunset{"Sky.sunset"};

    /// What hangs over the camera besides the weather: by this share its sky is seen instead of `parameters`.
    struct Storm {
        Handle<SkyParameters> sky;
        float share = 0;
    };

    SkyParameters parameters;
    Storm storm;
    float latitude = 40;                // degrees; 0 gives days from 6 to 18 o'clock all year
    bool seasons = false;               // the date moves the sun; else every day is one in late April
    float north = 0;                    // degrees by which the whole sky is turned
    bool runs = false;                  // time passes by itself with each physics step
    float dayLength = 30;               // minutes
    Color land = Color::Hex(0x6F7950);  // what paint mirrors below the horizon

private:
    void Created() override { Update(); }
    void Enabled() override;
    void Disabled() override;
    void Physics() override;
    float Declination() const;
    Vec3 DirectionAt(float atHour, float declination) const;
    Vec3 ToMoon() const;
    const SkyParameters& Overhead();
    Mood MoodOfHour();
    void NextDay();

    float hour = 11;
    double hourRest = 0;  // what a float cannot hold of many small steps
    int day = 21, month = 4, year = 2025;
    SkyParameters darkened;  // by the storm
    std::optional<Mood> held;
    Mood mood;
    Ref<Light> light;
    FIELDS(Sky, parameters, hour, day, month, year, latitude, seasons, north, runs, dayLength, land)
};

}  // namespace engine
