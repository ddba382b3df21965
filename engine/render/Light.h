// Things that shine: the sun, lamps, their halos and their beams.
#pragma once

#include "engine/render/Renderer.h"

namespace engine {

ENUM(LightKind, Point, Spot, Directional);

/// Shines along its object's forward axis. Of the directional ones the last enabled counts; a Sky has its own.
class Light final : public Drawable {
public:
    static constexpr float HeadLampByDay = 0.12f;

    /// Colour times intensity, as linear light.
    Vec3 Radiance() const { return color.Linear() * intensity; }

    void Collect(const View& view, DrawList& list) override;
    bool TakesPartIn(const View& view, DrawList::Options& options) const override;

    LightKind kind = LightKind::Point;
    Color color;
    float intensity = 5;   // a street lamp has about 6, a head lamp 25, the noon sun 5
    float range = 20;      // metres
    float spotAngle = 60;  // degrees from side to side
    LayerMask layers = AllLayers;
    float shadowStrength = 1;  // of a directional one; 0 saves the shadow passes
    bool onlyAtNight = false;
    float shareByDay = 1;  // that is left where the sun drowns it
    FIELDS(Light, kind, color, intensity, range, spotAngle, layers, shadowStrength, onlyAtNight, shareByDay)

private:
    void Enabled() override;
    void Disabled() override;
};

/// The halo of a lamp, which fades while something stands before it.
class LensFlare final : public Drawable {
public:
    /// 0 hidden to 1 in plain sight, as the screen last showed it.
    float Visibility() const { return visibility; }

    void Collect(const View& view, DrawList& list) override;

    Color color;
    float brightness = 1;
    float size = 0.6f;      // radius in metres; for a distant one, as if it were 2 m away
    float fadeSpeed = 8;    // a second
    float openAngle = 360;  // degrees round the forward axis from which it is seen
    bool distant = false;   // endlessly far behind its object, with ghosts across the picture: the sun
    bool onlyAtNight = false;
    FIELDS(LensFlare, color, brightness, size, fadeSpeed, openAngle, distant, onlyAtNight)

private:
    friend class FlareProbes;

    void Enabled() override;
    void Disabled() override;
    Vec3 PlaceIn(const View& view) const;
    float StrengthIn(const View& view) const;
    void AddSprites(const View& view, DrawList& list, float seenShare) const;
    void AddSunFlare(const View& view, DrawList& list, float strength) const;

    float visibility = 1;
    bool seen = true;
    bool asking = false;
    int64_t probedInFrame = -1000;
    gl::Name query{gl::Kind::Query};
};

/// The beam of a lamp in the air, along the forward axis. Its material is a "LightCone".
class LightCone final : public Renderer {
public:
    void Collect(const View& view, DrawList& list) override;

    float length = 14;  // metres
    float angle = 30;   // degrees from side to side
    MORE_FIELDS(LightCone, Renderer, length, angle)

private:
    void Created() override;
};

}  // namespace engine
