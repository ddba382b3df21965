// Bands that face the camera. However many there are, those with the same picture are one draw.
#pragma once

#include "engine/object/Curve.h"
#include "engine/render/Renderer.h"

namespace engine {

/// What lines and trails share. Curve and gradient run from the first point (0) to the last (1).
class Ribbon : public Renderer {
public:
    /// Straight from one width to another.
    void SetWidths(float start, float end);
    void SetColors(Color start, Color end);

    Curve width;  // metres; without keys 1
    float widthMultiplier = 1;
    Gradient color;
    float softness = 0;       // 0 has hard edges; the higher, the tighter the core
    float pictureLength = 0;  // metres after which its picture repeats; 0 stretches it over the whole
    MORE_FIELDS(Ribbon, Renderer, width, widthMultiplier, color, softness, pictureLength)

protected:
    bool TakesPartIn(const View& view, DrawList::Options& options) const override;
    void AddRibbon(std::span<const Vec3> path, const View& view, DrawList& list) const;

    std::vector<Vec3> inWorld;  // kept, so that drawing allocates nothing
};

class LineRenderer final : public Ribbon {
public:
    void Collect(const View& view, DrawList& list) override;

    std::vector<Vec3> points;
    bool worldSpace = true;
    MORE_FIELDS(LineRenderer, Ribbon, points, worldSpace)
};

/// Follows its object, which is its first point.
class Trail final : public Ribbon {
public:
    void Clear() { marks.clear(); }

    void Collect(const View& view, DrawList& list) override;

    float lifetime = 1;    // seconds
    float spacing = 0.2f;  // metres between points, at least
    bool emitting = true;
    MORE_FIELDS(Trail, Ribbon, lifetime, spacing, emitting)

private:
    struct Mark {
        Vec3 position;
        double time;
    };

    void FrameEnd() override;
    void Disabled() override;

    std::vector<Mark> marks;  // the oldest first
};

}  // namespace engine
