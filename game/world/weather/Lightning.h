// Bolts of lightning, and the point on the ground round which they strike.
#pragma once

#include "engine/assets/Template.h"
#include "engine/sound/AudioSource.h"
#include "records/Record.h"

namespace game {

struct Segment {
    Vec3 start, end;
    bool isBranch = false;
};

/// A bolt from its object downwards. It is gone, with its object, half a second later.
class Lightning final : public Component {
public:
    static constexpr float Length = 230;  // metres

    /// Breaks the line in two `passes` times, across the main camera's view, and draws the pieces.
    void GenerateLightning(Vec3 start, Vec3 end, int passes, float offsetAmount, float splitProb);
    static Vec3 RotatePointAroundPivot(Vec3 point, Vec3 pivot, Vec3 angles);

    Ref<Object> lineRenderer;  // each piece is a copy
    std::vector<Segment> lightningSegments;
    std::vector<Ref<Object>> lineRenderers;
    Vec3 startPos{0}, endPos{0};
    int generations = 4;
    float maximumOffset = 60;       // metres to either side in the first pass; each further one has half
    float splitProbability = 0.8f;  // of a branch, for each piece in each pass
    float width = 0.8f;
    float smallWidth = 0.3f;  // of branches
    FIELDS(Lightning, lineRenderer, generations, maximumOffset, splitProbability, width, smallWidth)

private:
    void Started() override;
    void Frame() override;
    void Disabled() override;
    void Draw();

    double struckAt = Time::Now();
};

/// Strikes now and again, round its object on the ground. The thunder follows.
class AddLightning final : public Component {
public:
    Handle<Template> lightningObj;
    float timer = 0;  // seconds since the last strike
    float timeUntilLightning = 5;
    FIELDS(AddLightning, lightningObj, timer, timeUntilLightning)

private:
    void Created() override { thunder = Owner().Add<AudioSource>(); }
    void Frame() override;
    Routine Thunder(Vec3 foot);

    Ref<AudioSource> thunder;
};

}  // namespace game
