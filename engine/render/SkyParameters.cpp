#include "engine/render/SkyParameters.h"

#include "engine/object/Json.h"

namespace engine {
namespace {

constexpr float HighSun = 48;     // degrees: day gradients begin here
constexpr float DeepNight = -16;  // and night gradients end here
constexpr float MorningSun = 24, SettingSun = 7, DuskSun = -3;

/// What every weather has in common at a height of the sun.
struct HourRow {
    float sunHeight, exposure, haze, hazeFall, lamps, stars, saturation;
    Vec3 shadowTint, lightTint;
};

constexpr HourRow HourRows[] = {
    {DeepNight, 1.55f, 0.00050f, 0.012f, 1.00f, 1.0f, 0.98f, {0.95f, 1.00f, 1.08f}, {1.04f, 1, 0.95f}},
    {DuskSun, 1.05f, 0.00060f, 0.012f, 0.85f, 0.3f, 1.06f, {0.95f, 0.98f, 1.10f}, {1.05f, 1, 0.93f}},
    {SettingSun, 0.72f, 0.00060f, 0.020f, 0.20f, 0.0f, 1.04f, {0.97f, 1.00f, 1.07f}, {1.04f, 1, 0.93f}},
    {14, 0.69f, 0.00055f, 0.016f, 0.00f, 0.0f, 1.06f, {0.97f, 1.00f, 1.06f}, {1.03f, 1, 0.94f}},
    {MorningSun, 0.66f, 0.00045f, 0.012f, 0.00f, 0.0f, 1.08f, {0.97f, 1.00f, 1.06f}, {1.03f, 1, 0.95f}},
    {HighSun, 0.62f, 0.00022f, 0.012f, 0.00f, 0.0f, 1.08f, {0.97f, 1.00f, 1.06f}, {1.03f, 1, 0.95f}},
};

template <class T>
T AtHeight(float sunHeight, T HourRow::* column) {
    size_t upper = 1;
    while (upper + 1 < std::size(HourRows) && HourRows[upper].sunHeight < sunHeight) ++upper;
    const HourRow &below = HourRows[upper - 1], &above = HourRows[upper];
    return Lerp(below.*column, above.*column, InverseLerp(below.sunHeight, above.sunHeight, sunHeight));
}

float DayTime(float sunHeight) { return InverseLerp(HighSun, 0, sunHeight); }
float NightTime(float sunHeight) { return InverseLerp(0, DeepNight, sunHeight); }

Vec3 Saturated(Vec3 color, float saturation) {
    return glm::mix(Vec3(glm::dot(color, Vec3(0.2126f, 0.7152f, 0.0722f))), color, saturation);
}

using Hours = SkyParameters::Hours;

template <class T>
T& FieldOf(RecordView record, const Field& field) {
    return *static_cast<T*>(record.At(field));
}

/// Every number and gradient of a group, by its field table.
template <class Group>
void BlendGroup(Group& into, const Group& from, const Group& to, float share) {
    const RecordView target = FieldsOf(into), start = FieldsOf(from), end = FieldsOf(to);
    for (const Field& field : target.table->fields) {
        if (field.kind == &KindOf<float>()) {
            FieldOf<float>(target, field) = Lerp(FieldOf<float>(start, field), FieldOf<float>(end, field), share);
        } else if (field.kind == &KindOf<Gradient>()) {
            FieldOf<Gradient>(target, field)
                .Blend(FieldOf<Gradient>(start, field), FieldOf<Gradient>(end, field), share);
        } else {
            field.kind->Copy(target.At(field), end.At(field), {});
        }
    }
}

}  // namespace

void SkyParameters::Encode(ByteWriter& writer) const { writer.Write(ToJson(*this)); }

SkyParameters SkyParameters::Decode(ByteReader& reader) {
    SkyParameters parameters;
    if (const ReadResult result = FromJson(reader.Get<std::string>(), parameters); !result)
        throw InputError(result.error);
    return parameters;
}

SkyParameters::SkyParameters() {
    PassThrough(moods::Noon(), moods::Morning(), moods::Sunset(), moods::Dusk(), moods::Night());
}

void SkyParameters::PassThrough(const Mood& noon, const Mood& morning, const Mood& sunset, const Mood& dusk,
                                const Mood& dark) {
    const auto fill = [&](Gradient Hours::* gradient, Vec3 Mood::* value) {
        const Color onHorizon =
            Lerp(ColorOfLight(sunset.*value), ColorOfLight(dusk.*value), InverseLerp(SettingSun, DuskSun, 0));
        (day.*gradient).colors = {{0, ColorOfLight(noon.*value)},
                                  {DayTime(MorningSun), ColorOfLight(morning.*value)},
                                  {DayTime(SettingSun), ColorOfLight(sunset.*value)},
                                  {1, onHorizon}};
        (night.*gradient).colors = {
            {0, onHorizon}, {NightTime(DuskSun), ColorOfLight(dusk.*value)}, {1, ColorOfLight(dark.*value)}};
    };
    fill(&Hours::lightColor, &Mood::sun);
    fill(&Hours::rayColor, &Mood::glow);
    fill(&Hours::skyColor, &Mood::zenith);
    fill(&Hours::cloudColor, &Mood::cloudTint);
    fill(&Hours::fogColor, &Mood::horizon);
    fill(&Hours::ambientColor, &Mood::ambient);
    day.discColor.colors = {{0, Color{}}};
    night.discColor.colors = {{0, Color{1, 0.95f, 0.84f}}};
}

void SkyParameters::Blend(const SkyParameters& from, const SkyParameters& to, float share) {
    BlendGroup(atmosphere, from.atmosphere, to.atmosphere, share);
    BlendGroup(day, from.day, to.day, share);
    BlendGroup(night, from.night, to.night, share);
    BlendGroup(sun, from.sun, to.sun, share);
    BlendGroup(moon, from.moon, to.moon, share);
    BlendGroup(stars, from.stars, to.stars, share);
    BlendGroup(clouds, from.clouds, to.clouds, share);
    BlendGroup(fog, from.fog, to.fog, share);
    BlendGroup(ambient, from.ambient, to.ambient, share);
}

Mood SkyParameters::MoodAt(float sunHeight) const {
    const Hours& hours = sunHeight >= 0 ? day : night;
    const float time = sunHeight >= 0 ? DayTime(sunHeight) : NightTime(sunHeight);
    const auto color = [&](const Gradient& gradient) { return gradient.Evaluate(time).Linear(); };
    const bool moonShines = sunHeight < MoonTakesOver;

    Mood mood;
    mood.sun = color(hours.lightColor) * hours.lightIntensity;
    mood.horizon = color(hours.fogColor);
    mood.glow = color(hours.rayColor);
    mood.zenith = glm::max(glm::mix(mood.horizon, color(hours.skyColor), atmosphere.rayleighMultiplier), 0.0f);
    mood.ambient = color(hours.ambientColor) * hours.ambientMultiplier;
    mood.ambient *= Saturated(mood.AmbientUp(), ambient.saturation) / glm::max(mood.AmbientUp(), 1e-6f);
    mood.flatAmbient = ambient.mode == AmbientMode::Flat;
    mood.shadowStrength = hours.shadowStrength;
    mood.reflection = hours.reflectionMultiplier;
    mood.overcast = Clamp01(1 - atmosphere.mieMultiplier);

    // Eyes that are wide open at night gain less from a dull sky.
    const float lamps = AtHeight(sunHeight, &HourRow::lamps);
    mood.exposure = AtHeight(sunHeight, &HourRow::exposure) * Lerp(atmosphere.brightness, 1, lamps * 0.7f);
    mood.night = std::max(lamps, 0.38f * mood.overcast);
    mood.saturation = AtHeight(sunHeight, &HourRow::saturation) * atmosphere.contrast;
    mood.shadowTint = AtHeight(sunHeight, &HourRow::shadowTint);
    mood.lightTint = Lerp(AtHeight(sunHeight, &HourRow::lightTint), Vec3(1), mood.overcast);
    mood.fog = AtHeight(sunHeight, &HourRow::haze) + atmosphere.fogginess / 1000;
    mood.fogFall = AtHeight(sunHeight, &HourRow::hazeFall) * (1 - Clamp01(fog.heightBias));
    mood.fogFromSky = fog.mode == FogMode::Atmosphere;
    mood.sceneFog = fog.weight;

    mood.moon = moonShines;
    mood.halo = std::max(1.0f, atmosphere.mieMultiplier) * (moonShines ? moon.haloBrightness : 1);
    mood.haloTightness = atmosphere.directionality / (moonShines ? std::max(moon.haloSize, 0.01f) : 1);
    mood.disc =
        moonShines ? color(night.discColor) * moon.brightness * 5.0f : color(day.discColor) * sun.brightness * 12.0f;
    mood.discRadius *= moonShines ? moon.size : sun.size;
    mood.discSharpness = moonShines ? moon.contrast : sun.contrast;
    mood.stars = AtHeight(sunHeight, &HourRow::stars) * stars.brightness;
    mood.starSize = stars.size;

    mood.clouds = clouds.coverage;
    mood.cloudTint = color(hours.cloudColor) * clouds.brightness;
    mood.cloudSize = clouds.size;
    mood.cloudOpacity = clouds.opacity;
    mood.cloudSharpness = clouds.sharpness;
    mood.cloudSunlight = clouds.coloring;
    mood.cloudSkylight = 1 - 0.6f * clouds.attenuation;
    mood.cloudSaturation = clouds.saturation;
    mood.cloudScattering = clouds.scattering;
    return mood;
}

SkyParameters Blend(const SkyParameters& from, const SkyParameters& to, float share) {
    SkyParameters blend = from;
    blend.Blend(from, to, share);
    return blend;
}

namespace moods {

Mood Noon() { return {}; }

Mood Morning() {
    return {.sunHeight = MorningSun,
            .sunSide = 290,
            .sun = {4.9f, 3.9f, 2.7f},
            .zenith = {0.20f, 0.38f, 0.78f},
            .horizon = {0.80f, 0.86f, 0.94f},
            .glow = {1.25f, 1.05f, 0.80f},
            .exposure = 0.66f,
            .clouds = 0.38f,
            .fog = 0.0005f};
}

Mood Sunset() {
    return {.sunHeight = SettingSun,
            .sunSide = -22,
            .sun = {5.4f, 2.45f, 0.85f},
            .zenith = {0.13f, 0.22f, 0.44f},
            .horizon = {0.47f, 0.45f, 0.50f},
            .glow = {1.8f, 0.90f, 0.36f},
            .ambient = Vec3(0.95f),
            .exposure = 0.72f,
            .clouds = 0.42f,
            .fog = 0.0006f,
            .fogFall = 0.02f,
            .night = 0.25f,
            .shadowTint = {0.97f, 1.0f, 1.07f},
            .lightTint = {1.04f, 1.0f, 0.93f},
            .saturation = 1.04f};
}

Mood Dusk() {
    return {.sunHeight = 5,
            .sunSide = 155,
            .sun = {0.42f, 0.24f, 0.20f},
            .zenith = {0.055f, 0.105f, 0.26f},
            .horizon = {0.20f, 0.25f, 0.35f},
            .glow = {0.78f, 0.40f, 0.22f},
            .exposure = 1.05f,
            .clouds = 0.40f,
            .fog = 0.0006f,
            .night = 0.85f,
            .shadowTint = {0.95f, 0.98f, 1.10f},
            .lightTint = {1.05f, 1.0f, 0.93f},
            .saturation = 1.06f,
            .disc = Vec3(0),
            .stars = 0.3f};
}

Mood Night() {
    return {.sunHeight = 14,
            .sunSide = 15,
            .sun = {0.20f, 0.24f, 0.31f},
            .zenith = {0.016f, 0.026f, 0.052f},
            .horizon = {0.060f, 0.080f, 0.115f},
            .glow = {0.075f, 0.092f, 0.125f},
            .exposure = 1.55f,
            .clouds = 0.36f,
            .fog = 0.0008f,
            .night = 1,
            .shadowTint = {0.95f, 1.0f, 1.08f},
            .lightTint = {1.04f, 1.0f, 0.95f},
            .saturation = 0.98f,
            .disc = {5.0f, 4.4f, 3.4f},
            .discSharpness = 0.93f,
            .moon = 1,
            .stars = 1};
}

}  // namespace moods

}  // namespace engine
