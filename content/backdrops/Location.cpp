#include "content/backdrops/Location.h"

#include <algorithm>

#include "content/world/Records.h"
#include "content/world/cells/CellLandscape.h"
#include "engine/assets/Assets.h"
#include "engine/render/landscape/Landscape.h"

namespace content {
namespace {

using namespace world;

constexpr size_t LanePoints = 12;

std::vector<Vec3> LaneAt(const std::vector<TrafficPoint>& points, const Location& location) {
    const auto away = [&](const TrafficPoint& point) {
        const bool fits =
            point.name.ends_with("Lane_0") && !point.followers.empty() &&
            dot(OnMap(points[point.followers[0]].position - point.position), Heading(location.heading)) > 0;
        return fits ? distance(OnMap(point.position), location.place) : FarAway;
    };
    const TrafficPoint* point = &*std::ranges::min_element(points, {}, away);
    std::vector<Vec3> lane;
    for (; lane.size() < LanePoints && !point->followers.empty(); point = &points[point->followers[0]])
        lane.push_back(point->position);
    return lane;
}

}  // namespace

std::vector<Vec3> PutLocation(Object& stage, const Location& location) {
    Assets& assets = Service<Assets>();
    const std::string cell = SceneKey(location.cell);
    Landscape& landscape = stage.AddChild("Landscape").Add<Landscape>();
    landscape.data = assets.LoadNow<LandscapeData>(cell + "/landscape");
    landscape.models = assets.LoadNow<LandscapeModels>(ModelsKey);
    for (const std::string& material : {cell + "/ground", std::string("world/buildings"), std::string("world/plants")})
        landscape.materials.push_back(assets.LoadNow<Material>(material));
    return LaneAt(assets.LoadNow<TrafficPoints>(TrafficKey(location.cell))->points, location);
}

}  // namespace content
