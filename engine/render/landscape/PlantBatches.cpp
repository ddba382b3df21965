#include "engine/render/landscape/PlantBatches.h"

#include <algorithm>

namespace engine {
namespace {

constexpr float GrowsOver = 0.3f;  // of the distance to which it is seen
// Of the distance from which on a coarser detail is enough. Nearer by, the finer one's leaves grow over this share, and
// the coarser one's shrink over as much again: neither is missed, and nobody sees a crown change at once.
constexpr float LeavesGrowOver = 0.08f;
constexpr float SmallestShadow = 0.7f;  // a plant's radius

/// A shadow view keeps the camera's axes; only its projection knows where the sun is.
Vec3 AlongLight(const View& view) { return glm::normalize(Vec3(glm::transpose(view.viewProjection)[2])); }

/// A square that stands on its lower side and looks along z. The normals are those of the right corners.
MeshData Card(Vec3 lowNormal, Vec3 highNormal, float lowLight) {
    MeshData card;
    for (const Vec2& corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)}) {
        const bool low = corner.y == 0;
        card.vertices.push_back({{corner.x - 0.5f, corner.y - 0.02f, 0},
                                 glm::normalize((low ? lowNormal : highNormal) * Vec3(2 * corner.x - 1, 1, 1)),
                                 GreeneryUv(Greenery::Leaves, 0.008f + corner * 0.984f),
                                 PackColor(Vec3(low ? lowLight : 1), low ? lowLight : 1),
                                 Made::Leaf});
    }
    card.AddTriangles(std::array<uint32_t, 6>{0, 1, 2, 0, 2, 3});
    return card;
}

}  // namespace

// Crowns take the light like balls, tufts like the ground that they stand on.
PlantBatches::PlantBatches(std::span<const MeshData> plantModels)
    : models(plantModels.begin(), plantModels.end()),
      crowns(Card({1, 0.15f, 0.7f}, {0.8f, 0.9f, 0.4f}, 0.62f)),
      tufts(Card({0, 1, 0.2f}, {0, 1, 0.2f}, 0.9f)) {}

void PlantBatches::Add(const View& view, const Plant& plant) {
    const PlantKind& kind = *plant.kind;
    const float distance = view.DetailDistance(plant.foot);
    const bool isCard = kind.model == PlantKind::NoModel || distance >= kind.card.from;
    const bool shadow = view.kind == View::Kind::Shadow;
    if (distance >= kind.seenTo || (shadow && (isCard || plant.radius < SmallestShadow))) return;
    if (!view.frustum.Touches(plant.Middle(), plant.radius)) return;

    const float grown = std::min(1.0f, (1 - distance / kind.seenTo) / GrowsOver);
    if (isCard || (shadow && kind.card.throwsShadow)) {
        const Vec3 facing = shadow ? plant.foot - AlongLight(view) : view.eye;
        (kind.model == PlantKind::NoModel ? tufts : crowns).seen[0].push_back(plant.AsCard(grown, facing));
        return;
    }
    // The coarsest detail throws all shadows, so that they cost one draw for each model.
    Batch& batch = models.at(kind.model);
    if (shadow) return batch.seen.back().push_back(plant.AsModel(grown));

    const MeshData& model = batch.mesh->Data();
    const size_t level = size_t(model.LevelAt(distance));
    const bool isCoarsest = level + 1 == batch.seen.size();
    const float leaves = (1 - distance / (isCoarsest ? kind.card.from : model.levelDistances[level])) / LeavesGrowOver;
    batch.seen[level].push_back(plant.AsModel(grown, leaves));
    if (leaves >= 2) return;
    if (isCoarsest) {
        crowns.seen[0].push_back(plant.AsCard(grown, view.eye, 2 - leaves));
    } else {
        batch.seen[level + 1].push_back(plant.AsModel(grown, 2 - leaves));
    }
}

void PlantBatches::Draw(const View& view, std::span<const Handle<Material>> material, DrawList& list) {
    const auto draw = [&](Batch& batch, bool nearestFirst) {
        for (size_t level = 0; level < batch.seen.size(); ++level) {
            std::vector<Instance>& seen = batch.seen[level];
            if (nearestFirst)  // what is hidden then costs no colour
                std::ranges::sort(seen, {},
                                  [&](const Instance& one) { return glm::dot(one.Position(), view.forward); });
            list.Add(*batch.mesh, int(level), material, seen);
            seen.clear();
        }
    };
    for (Batch& batch : models) draw(batch, view.kind == View::Kind::Picture);
    draw(tufts, true);
    draw(crowns, false);
}

}  // namespace engine
