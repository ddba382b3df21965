// One plant where it stands. Its turn, its width and its shade follow from that place.
#pragma once

#include "engine/render/MeshData.h"
#include "engine/render/landscape/PlantKinds.h"

namespace engine {

/// 0..1, always the same for one place and question.
float LuckAt(Vec2 place, uint32_t question);

/// A plant that the graphics chip turns to the eye; shaders/Model.glsl reads it. The distances are metres.
struct PlantCard {
    Vec3 foot{0};
    float seenTo = 0;
    Vec2 size{0};        // the width is negative where the picture is mirrored
    float from = 0;      // nearer by it is a model
    float shadowTo = 0;  // that it throws in the model's place
    Vec3 leaves{0};
    float snow = 0;
    Vec3 accent{0};
    float tile = 0;
};

struct Plant {
    static constexpr float GrowsOver = 0.3f;  // of the distance to which it is seen
    // Of the distance from which on a coarser detail is enough. Nearer by, the finer one's leaves grow over this share,
    // and the coarser one's shrink over as much again: neither is missed, and nobody sees a crown change at once.
    static constexpr float LeavesGrowOver = 0.08f;

    /// `growth` multiplies width and height. The kind must outlast the plant.
    Plant(const PlantKind& kind, Vec3 foot, Vec2 growth);

    Vec3 Middle() const { return foot + Axis::Up * size.y * kind->card.size.y / 2.0f; }
    /// `leaves` is the share of them that is there, where one detail takes over from another.
    Instance AsModel(float grown, float leaves = 1) const;
    PlantCard AsCard() const;

    bool IsTuft() const { return kind->model == PlantKind::NoModel; }
    /// Metres; 0 if it throws none.
    float ShadowTo() const;

    const PlantKind* kind;
    Vec3 foot;
    Vec2 size;
    float radius;  // around its middle
    Vec2 ahead;
    Vec3 tint, accent;
};

}  // namespace engine
