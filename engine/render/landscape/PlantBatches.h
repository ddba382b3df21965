// Gathers the plants that one view sees into few draws: one for each model and detail, one for crowns, one for tufts.
#pragma once

#include "engine/render/DrawList.h"
#include "engine/render/landscape/PlantCards.h"

namespace engine {

class PlantBatches {
public:
    explicit PlantBatches(std::span<const MeshData> models);

    void Add(const View& view, const Grove& grove, const PlantCards::Bed& bed);
    /// Hands over all that was added.
    void Draw(const View& view, std::span<const Handle<Material>> material, DrawList& list);

    PlantCards cards;

private:
    struct Models {
        explicit Models(const MeshData& model) : mesh(std::make_unique<Mesh>(model)), seen(model.LevelCount()) {}

        std::unique_ptr<Mesh> mesh;
        std::vector<std::vector<Instance>> seen;  // for each detail
    };
    struct Cards {
        explicit Cards(const MeshData& clump) : mesh(clump) {}

        Mesh mesh;
        std::vector<std::pair<float, float>> seen;  // how far ahead, and the clump's number
        Bounds bounds;
    };

    void AddModel(const View& view, const Plant& plant);

    std::vector<Models> models;
    Cards crowns, tufts;
    std::vector<float> numbers;
};

}  // namespace engine
