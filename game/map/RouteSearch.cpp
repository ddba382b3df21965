#include "game/map/RouteSearch.h"

#include "content/tables/Layers.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"

namespace game {

Vec3 RouteSearch::pointFixRaycast(Vec3 p) {
    const auto road = Raycast(p + Axis::Up * 10.f, Axis::Down, Endless, MaskOf(content::Layer::NavMesh));
    return road && road->HitObject().name.starts_with("NAVMESH") ? road->point : p;
}

std::optional<Vec3> RouteSearch::NearestRoad(Vec3 point) {
    constexpr float Furthest = 640;
    for (float radius = NavMesh::SnapDistance; radius <= Furthest; radius *= 2)
        if (const auto road = Service<Navigation>().Nearest(point, radius)) return road;
    return std::nullopt;
}

void RouteSearch::AddObstacles(const RouteEnds& ends, Object& parent) {
    constexpr int MostObstacles = 30;
    const std::string pair = ends.fromTargetType == FromTargetType::Special ? "" : ends.start.id + ends.target.id;
    for (int n = 0; n < MostObstacles; n++) {
        const std::string key = Concat("NavigationObstacle/", pair, '_', n);
        if (!Service<Assets>().Exists<Template>(key)) return;
        InstantiateNow(key, {.parent = parent});
    }
}

std::vector<Vec3> RouteSearch::Corners(const FromTargetPosition& ends) {
    constexpr int MostPaths = 3;
    constexpr Vec3 OverTheGap{0.1f, 0, 0.1f};
    constexpr float SamePoint = 1e-5f;

    std::vector<Vec3> all;
    NavPath path{PathStatus::Partial};
    for (int n = 0; n < MostPaths && path.status == PathStatus::Partial; n++) {
        path = Service<Navigation>().FindPath(all.empty() ? ends.fromPosition : all.back() + OverTheGap,
                                              ends.targetPosition);
        all.insert(all.end(), path.corners.begin(), path.corners.end());
    }
    if (path.status != PathStatus::Complete) return {};

    // A point that comes twice is one where the way doubles back.
    std::vector<Vec3> single;
    std::ranges::copy_if(all, std::back_inserter(single), [&](Vec3 point) {
        return std::ranges::count_if(all, [point](Vec3 other) { return InSphere(other, point, SamePoint); }) == 1;
    });
    return single;
}

float RouteSearch::DistanceFromLine(std::span<const Vec3> corners, Vec3 point) {
    float nearest = Endless;
    for (size_t i = 1; i < corners.size(); i++) {
        const Vec3 way = corners[i] - corners[i - 1];
        const float share = glm::dot(point - corners[i - 1], way) / glm::dot(way, way);
        nearest = std::min(nearest, glm::distance(point, Lerp(corners[i - 1], corners[i], share)));
    }
    return nearest;
}

}  // namespace game
