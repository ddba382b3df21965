// Everything that is drawn of one tile from one distance, made from the baked data on any thread.
#pragma once

#include "engine/render/landscape/LandscapeData.h"

namespace engine {

/// How closely a tile is looked at.
struct TileGrade {
    int level = 0;      // things and plants of this reach and more are shown
    bool near = false;  // with the things' finest meshes, and grass

    bool operator==(const TileGrade&) const = default;
};

struct TileContent {
    struct Plant {
        Instance instance;
        int32_t model;
        float radius;  // of a sphere around it that stands on its foot
    };

    /// Throws InputError if the data is damaged or doesn't fit the models.
    static TileContent Make(const LandscapeData& data, const LandscapeModels& models, size_t tile, TileGrade grade);

    MeshData ground;      // with paving and water
    MeshData structures;  // with all things
    std::vector<Plant> plants;
    std::vector<Instance> grass;
    std::vector<LandscapeModels::Lamp> lamps;
    Bounds bounds;
};

}  // namespace engine
