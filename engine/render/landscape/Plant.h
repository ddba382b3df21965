// One plant where it stands. Its turn, its width and its shade follow from that place.
#pragma once

#include "engine/render/MeshData.h"
#include "engine/render/landscape/PlantKinds.h"

namespace engine {

/// 0..1, always the same for one place and question.
float LuckAt(Vec2 place, uint32_t question);

struct Plant {
    /// `growth` multiplies width and height. The kind must outlast the plant.
    Plant(const PlantKind& kind, Vec3 foot, Vec2 growth);

    Vec3 Middle() const { return foot + Axis::Up * size.y * kind->card.size.y / 2.0f; }
    /// `leaves` is the share of them that is there, where one detail takes over from another.
    Instance AsModel(float grown, float leaves = 1) const;
    Instance AsCard(float grown, Vec3 eye, float leaves = 1) const;

    const PlantKind* kind;
    Vec3 foot;
    Vec2 size;
    float radius;  // around its middle
    Vec2 ahead;
    Vec3 tint, accent;
};

}  // namespace engine
