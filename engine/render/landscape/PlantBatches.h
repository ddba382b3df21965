// Gathers the plants that one view sees into few draws: one for each model and detail, one for crowns, one for tufts.
#pragma once

#include "engine/render/DrawList.h"
#include "engine/render/landscape/Plant.h"

namespace engine {

class PlantBatches {
public:
    explicit PlantBatches(std::span<const MeshData> models);

    void Add(const View& view, const Plant& plant);
    /// Hands over all that was added.
    void Draw(const View& view, std::span<const Handle<Material>> material, DrawList& list);

private:
    struct Batch {
        explicit Batch(const MeshData& model) : mesh(std::make_unique<Mesh>(model)), seen(model.LevelCount()) {}

        std::unique_ptr<Mesh> mesh;
        std::vector<std::vector<Instance>> seen;  // for each detail
    };

    std::vector<Batch> models;
    Batch crowns, tufts;
};

}  // namespace engine
