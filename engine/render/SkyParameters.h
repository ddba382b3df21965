// The sky of one weather through a whole day. Presets are these, baked; a Sky turns one into the Mood of its hour.
//
// Day gradients run from the highest sun (0) down to the horizon (1), night gradients from there (0) to the dead of
// night (1). Their colours may be brighter than white.
#pragma once

#include "engine/assets/Bytes.h"
#include "engine/object/Curve.h"
#include "engine/render/Mood.h"

namespace engine {

ENUM(MoonPosition, OppositeToSun, Realistic);
ENUM(StarsPosition, Static, Rotating);
/// Atmosphere: the scene's fog takes the colour of the sky behind it. Plain: its own.
ENUM(FogMode, Atmosphere, Plain);
/// Gradient: the sky from above and the ground from below. Flat: one colour from all sides.
ENUM(AmbientMode, Gradient, Flat);

struct SkyParameters {
    static constexpr std::string_view assetType = "sky";
    void Encode(ByteWriter& writer) const;
    static SkyParameters Decode(ByteReader& reader);

    static constexpr float MoonTakesOver = -7;  // degrees of the sun

    struct Atmosphere {
        float rayleighMultiplier = 1;  // the depth of the blue
        float mieMultiplier = 1;       // the halo of sun and moon; 0 is a closed sky
        float brightness = 1;          // a factor of the exposure
        float contrast = 1;            // a factor of the picture's saturation
        float directionality = 1;      // how tightly the halo keeps to the sun
        float fogginess = 0;           // haze a kilometre, on top of that of the hour
        FIELDS(Atmosphere, rayleighMultiplier, mieMultiplier, brightness, contrast, directionality, fogginess)
    };

    struct Hours {
        Gradient discColor;     // of sun or moon
        Gradient lightColor;    // what it shines with
        Gradient rayColor;      // the horizon below it
        Gradient skyColor;      // the zenith
        Gradient cloudColor;    // a factor
        Gradient fogColor;      // the horizon opposite
        Gradient ambientColor;  // a factor
        float lightIntensity = 1;
        float shadowStrength = 1;
        float ambientMultiplier = 1;
        float reflectionMultiplier = 1;
        FIELDS(Hours, discColor, lightColor, rayColor, skyColor, cloudColor, fogColor, ambientColor, lightIntensity,
               shadowStrength, ambientMultiplier, reflectionMultiplier)
    };

    struct Sun {
        float size = 1;
        float brightness = 1;
        float contrast = 0.85f;  // the sharpness of its edge, 0..1
        FIELDS(Sun, size, brightness, contrast)
    };

    struct Moon {
        float size = 1;
        float brightness = 1;
        float contrast = 0.93f;
        float haloSize = 1;
        float haloBrightness = 1;
        MoonPosition position = MoonPosition::OppositeToSun;
        FIELDS(Moon, size, brightness, contrast, haloSize, haloBrightness, position)
    };

    struct Stars {
        float size = 1;
        float brightness = 1;
        StarsPosition position = StarsPosition::Rotating;
        FIELDS(Stars, size, brightness, position)
    };

    struct Clouds {
        float size = 1;
        float opacity = 1;
        float coverage = 0.45f;  // 0.3 clear to 0.75 closed
        float sharpness = 0;
        float coloring = 1;     // how much sunlight they take
        float attenuation = 0;  // how dark their bellies are, 0..1
        float saturation = 1;
        float scattering = 0.3f;  // silver edges towards the sun
        float brightness = 1;
        FIELDS(Clouds, size, opacity, coverage, sharpness, coloring, attenuation, saturation, scattering, brightness)
    };

    struct Fog {
        FogMode mode = FogMode::Atmosphere;
        float heightBias = 0;  // 0 thins out within a hundred metres upwards, 1 not at all
        float weight = 1;      // a factor of the scene's fog density
        FIELDS(Fog, mode, heightBias, weight)
    };

    struct Ambient {
        AmbientMode mode = AmbientMode::Gradient;
        float saturation = 1;
        FIELDS(Ambient, mode, saturation)
    };

    /// Fair weather.
    SkyParameters();

    /// Sets the gradients so that the sky passes through these moods: with the sun high, at 24 and at 7 degrees, in
    /// the blue quarter of an hour, and at night.
    void PassThrough(const Mood& noon, const Mood& morning, const Mood& sunset, const Mood& dusk, const Mood& dark);
    /// Becomes the blend of two others, the first of which may be itself; modes are those of `to`. Allocates only while
    /// its gradients gain keys.
    void Blend(const SkyParameters& from, const SkyParameters& to, float share);
    /// With the sun so many degrees above the horizon, or below. Sides and heights are left to the caller.
    Mood MoodAt(float sunHeight) const;

    Atmosphere atmosphere;
    Hours day, night;
    Sun sun;
    Moon moon;
    Stars stars;
    Clouds clouds;
    Fog fog;
    Ambient ambient;
    FIELDS(SkyParameters, atmosphere, day, night, sun, moon, stars, clouds, fog, ambient)
};

SkyParameters Blend(const SkyParameters& from, const SkyParameters& to, float share);

/// The hours of a fair day. Other weathers are changes to these.
namespace moods {
Mood Noon();
Mood Morning();
Mood Sunset();
Mood Dusk();
Mood Night();
}  // namespace moods

}  // namespace engine
