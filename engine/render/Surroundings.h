// What all cameras share besides the sky: fog, reflections, wind, and what the weather leaves on the ground.
#pragma once

#include "engine/render/Material.h"

namespace engine {

/// The picture that polished things mirror holds all directions on one square, an unfolded octahedron with the zenith
/// in its middle. Where its alpha is 0 the sky of the hour and the land below it show through.
Vec3 ReflectionDirection(Vec2 uv);
/// A pixel of it, from light after exposure: 1 is about white, lamps are 10 and more.
Vec4 ReflectionPixel(Vec3 light, float alpha = 1);

struct Surroundings {
    /// On top of the sky's haze.
    struct Fog {
        bool enabled = false;
        float density = 0.0015f;  // a metre
        Color color{0.9f, 0.85f, 0.8f};
    };

    /// Red is water, green snow and blue dust: the picture, which repeats every 90 m, times the tint. Snow lies evenly:
    /// everywhere as much as on average.
    struct GroundCover {
        Handle<Texture> picture;
        Color tint{0, 0, 0};
        float snow = 0;  // at least so much lies, 0..1
    };

    Fog fog;
    GroundCover cover;
    Handle<Texture> reflection;  // none: sky and land alone
    Vec3 flash{0};               // of lightning, on the sky and all below it; 1 is about white
    Vec3 wind{1.5f, 0, 0.8f};    // metres a second
    float shadowDistance = 220;  // metres; each change of the quality level writes it
};

}  // namespace engine
