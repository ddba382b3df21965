// Draws a baked country out to its horizon: ground, roads, houses, plants, and at night its lamps.
//
// Tiles get finer towards the eye. Each is unpacked and meshed on a worker when it is first wanted, and its parent
// stands in until all four children are there. A tile costs two or three draws, whatever stands on it; all plants of
// one model and detail cost one, and so do all far plants together. The landscape lies in the world as it was baked,
// wherever its object stands.
#pragma once

#include <unordered_map>

#include "engine/render/Renderer.h"
#include "engine/render/landscape/PlantBatches.h"
#include "engine/render/landscape/Reflectors.h"
#include "engine/render/landscape/TileContent.h"

namespace engine {

/// Its materials are those of ground, buildings and plants, in this order.
class Landscape final : public Renderer {
public:
    /// Everything wanted from the last viewpoint is there.
    bool IsComplete() const { return missing.empty(); }

    void Collect(const View& view, DrawList& list) override;

    Handle<LandscapeData> data;
    Handle<LandscapeModels> models;
    std::vector<Handle<Material>> barriers;  // see Reflectors.h
    MORE_FIELDS(Landscape, Renderer, data, models, barriers)

private:
    struct Wish {
        uint32_t tile;
        TileGrade grade;
    };
    struct Tile {
        Tile(TileGrade grade, TileContent made, PlantCards& cards);

        TileGrade grade;
        Mesh ground, structures;
        TileContent content;  // without its meshes and cards
        PlantCards::Bed bed;
        std::optional<LampMap> lampMap;
        int64_t wantedInRound = 0;
    };
    struct Work;

    void Disabled() override;

    void Follow(const View& view);
    void Choose();
    bool Choose(uint32_t index);
    bool StandIn(uint32_t index);
    void BuildNow();
    void BuildInBackground();
    void Keep(Wish wish, TileContent content);

    void CollectLamps(const View& view, const Tile& tile, DrawList& list) const;

    Vec3 eye{1e9f};
    float detailScale = 1;
    int64_t round = 0;
    bool stale = true;
    std::optional<PlantBatches> plants;
    std::unordered_map<uint32_t, std::unique_ptr<Tile>> built;
    std::vector<const Tile*> shown;
    std::vector<Wish> missing;
    std::shared_ptr<Work> work;
};

}  // namespace engine
