// Light and air of one hour in one weather: all that the shaders know of the sky. The defaults are a fair noon.
#pragma once

#include "engine/object/Maths.h"

namespace engine {

/// The way back from Color::Linear.
Color ColorOfLight(Vec3 linear);

/// Colours are linear light before exposure.
struct Mood {
    /// A hall with no sun: what there is while no Sky is enabled.
    static Mood Indoors();

    Vec3 ToSun() const;
    /// The light of the sky on a level surface, and that of the ground from below.
    Vec3 AmbientUp() const;
    Vec3 AmbientDown() const;
    /// The film curve and grading that every shader ends in.
    Vec3 OnScreen(Vec3 light) const;

    float sunHeight = 48;  // degrees; by night the moon's
    float sunSide = 220;   // degrees clockwise from +z
    Vec3 sun{5.2f, 4.7f, 3.9f};
    Vec3 zenith{0.16f, 0.36f, 0.86f};
    Vec3 horizon{0.72f, 0.86f, 1.02f};
    Vec3 glow{1.0f, 0.96f, 0.9f};    // the horizon below the sun
    Vec3 land{0.16f, 0.19f, 0.08f};  // what paint mirrors below the horizon
    Vec3 ambient{1};                 // a factor
    float exposure = 0.62f;
    float clouds = 0.45f;    // 0.3 clear to 0.75 closed
    float overcast = 0;      // 1 hides the sun's disc and halo
    float fog = 0.00022f;    // a metre, at the eye's height
    float fogFall = 0.012f;  // a metre upwards
    float wet = 0;
    float snow = 0;
    float night = 0;  // how far the lamps of streets and houses are on
    Vec3 shadowTint{0.97f, 1.0f, 1.06f};
    Vec3 lightTint{1.03f, 1.0f, 0.95f};
    float saturation = 1.08f;

    float shadowStrength = 1;
    float reflection = 1;
    bool flatAmbient = false;  // the same from below as from above
    float halo = 1;
    float haloTightness = 1;
    Vec3 disc{12};             // times the sun's light
    float discRadius = 1.05f;  // degrees
    float discSharpness = 0.85f;
    float moon = 0;   // 1: the disc shows the moon's face
    float stars = 0;  // brightness
    float starSize = 1;
    float starTurn = 0;      // degrees
    bool fogFromSky = true;  // the scene's fog takes the sky's colour instead of its own
    float sceneFog = 1;      // a factor of its density

    std::optional<float> cloudSide;  // degrees: where their lit side looks, if not to sunSide
    Vec3 cloudTint{1};
    float cloudSize = 1;
    float cloudOpacity = 1;
    float cloudSharpness = 0;  // 0 as baked, 1 hard edges
    float cloudSunlight = 1;
    float cloudSkylight = 1;
    float cloudSaturation = 1;
    float cloudScattering = 0;  // silver edges towards the sun
};

}  // namespace engine
