#include "engine/render/landscape/PlantBatches.h"

#include <algorithm>

namespace engine {
namespace {

/// Squares that stand on their lower sides and look along z. The normals are those of the right corners.
MeshData ClumpOfCards(Vec3 lowNormal, Vec3 highNormal, float lowLight) {
    MeshData clump;
    std::vector<uint32_t> triangles;
    for (uint32_t card = 0; card < Grove::InClump; ++card) {
        for (const Vec2& corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)}) {
            const bool low = corner.y == 0;
            clump.vertices.push_back({{corner.x - 0.5f, corner.y - 0.02f, 0},
                                      glm::normalize((low ? lowNormal : highNormal) * Vec3(2 * corner.x - 1, 1, 1)),
                                      GreeneryUv(Greenery::Leaves, 0.008f + corner * 0.984f),
                                      PackColor(Vec3(low ? lowLight : 1), low ? lowLight : 1),
                                      Made::Leaf});
        }
        for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(4 * card + corner);
    }
    clump.AddTriangles(triangles);
    return clump;
}

}  // namespace

// Crowns take the light like balls, tufts like the ground that they stand on.
PlantBatches::PlantBatches(std::span<const MeshData> plantModels)
    : models(plantModels.begin(), plantModels.end()),
      crowns(ClumpOfCards({1, 0.15f, 0.7f}, {0.8f, 0.9f, 0.4f}, 0.62f)),
      tufts(ClumpOfCards({0, 1, 0.2f}, {0, 1, 0.2f}, 0.9f)) {}

void PlantBatches::Add(const View& view, const Grove& grove, const PlantCards::Bed& bed) {
    const bool shadow = view.kind == View::Kind::Shadow;
    grove.ForSeen(view, [&](const Grove::Clump& clump, float distance) {
        const Bounds& bounds = clump.bounds;
        const Vec3 farthest = glm::mix(bounds.max, bounds.min, glm::step(bounds.Centre(), view.eye));
        if (shadow ? clump.cardsThrowShadows : view.DetailDistance(farthest) > clump.cardsFrom) {
            Cards& cards = clump.areTufts ? tufts : crowns;
            cards.seen.emplace_back(glm::dot(bounds.Centre(), view.forward), bed.FirstClump() + clump.number);
            cards.bounds.Add(bounds);
        }
        if (shadow ? clump.modelsThrowShadows : distance < clump.modelsTo)
            for (const Plant& plant : grove.ModelsOf(clump)) AddModel(view, plant);
    });
}

void PlantBatches::AddModel(const View& view, const Plant& plant) {
    const PlantKind& kind = *plant.kind;
    const float distance = view.DetailDistance(plant.foot);
    const bool shadow = view.kind == View::Kind::Shadow;
    if (distance >= std::min(kind.card.from, kind.seenTo)) return;
    if (shadow && (kind.card.throwsShadow || distance >= plant.ShadowTo())) return;
    if (!view.frustum.Touches(plant.Middle(), plant.radius)) return;

    const float grown = std::min(1.0f, (1 - distance / kind.seenTo) / Plant::GrowsOver);
    // The coarsest detail throws all shadows, so that they cost one draw for each model.
    Models& batch = models.at(kind.model);
    if (shadow) return batch.seen.back().push_back(plant.AsModel(grown));

    const MeshData& model = batch.mesh->Data();
    const size_t level = size_t(model.LevelAt(distance));
    const bool isCoarsest = level + 1 == batch.seen.size();
    const float coarserFrom = isCoarsest ? kind.card.from : model.levelDistances[level];
    const float leaves = (1 - distance / coarserFrom) / Plant::LeavesGrowOver;
    batch.seen[level].push_back(plant.AsModel(grown, leaves));
    if (leaves < 2 && !isCoarsest) batch.seen[level + 1].push_back(plant.AsModel(grown, 2 - leaves));
}

void PlantBatches::Draw(const View& view, std::span<const Handle<Material>> material, DrawList& list) {
    for (Models& batch : models) {
        for (size_t level = 0; level < batch.seen.size(); ++level) {
            std::vector<Instance>& seen = batch.seen[level];
            if (view.kind == View::Kind::Picture)  // what is hidden then costs no colour
                std::ranges::sort(seen, {},
                                  [&](const Instance& one) { return glm::dot(one.Position(), view.forward); });
            list.Add(*batch.mesh, int(level), material, seen);
            seen.clear();
        }
    }
    for (Cards* batch : {&tufts, &crowns}) {
        std::ranges::sort(batch->seen);
        numbers.clear();
        for (const auto& [ahead, number] : batch->seen) numbers.push_back(number);
        cards.Show(numbers);
        list.AddPlants(batch->mesh, cards, material, numbers, batch->bounds);
        batch->seen.clear();
        batch->bounds = {};
    }
}

}  // namespace engine
