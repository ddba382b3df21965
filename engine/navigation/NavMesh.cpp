#include "engine/navigation/NavMesh.h"

#include <recastnavigation/DetourNode.h>

#include "engine/navigation/Tiles.h"

namespace engine {
namespace {

struct Spot {
    dtPolyRef polygon = 0;
    Vec3 point;
};

/// One question to the library.
class Search {
public:
    Search(const dtNavMeshQuery& query, const NavSettings& settings, NavAreas areas) : query(query) {
        filter.setIncludeFlags(areas);
        for (uint8_t area = 0; area < NavAreaCount; ++area)
            filter.setAreaCost(LibraryArea(area), settings.areaCosts[area]);
    }

    std::optional<Spot> Snap(Vec3 point, float radius) const {
        const Vec3 reach(radius);
        Spot spot;
        query.findNearestPoly(&point.x, &reach.x, &filter, &spot.polygon, &spot.point.x);
        return spot.polygon && InSphere(spot.point, point, radius) ? std::optional(spot) : std::nullopt;
    }

    std::vector<dtPolyRef> Corridor(const Spot& from, const Spot& to) const {
        std::vector<dtPolyRef> polygons(query.getNodePool()->getMaxNodes());
        int count = 0;
        query.findPath(from.polygon, to.polygon, &from.point.x, &to.point.x, &filter, polygons.data(), &count,
                       int(polygons.size()));
        polygons.resize(count);
        return polygons;
    }

    /// Of all that the last search has reached. The library's own choice goes by the middles of edges.
    Spot NearestReached(Spot best, Vec3 target) const {
        const dtNodePool& reached = *query.getNodePool();
        for (int i = 1; i <= reached.getNodeCount(); ++i) {
            Spot spot{reached.getNodeAtIdx(i)->id};
            query.closestPointOnPoly(spot.polygon, &target.x, &spot.point.x, nullptr);
            if (glm::distance(spot.point, target) < glm::distance(best.point, target)) best = spot;
        }
        return best;
    }

    std::vector<Vec3> Corners(const Spot& from, const Spot& to, const std::vector<dtPolyRef>& corridor) const {
        std::vector<Vec3> corners(2 * corridor.size() + 2);
        int count = 0;
        query.findStraightPath(&from.point.x, &to.point.x, corridor.data(), int(corridor.size()), &corners[0].x,
                               nullptr, nullptr, &count, int(corners.size()));
        corners.resize(count);
        return corners;
    }

    const dtNavMeshQuery& query;
    dtQueryFilter filter;
};

}  // namespace

float NavPath::Length() const {
    float length = 0;
    for (size_t i = 1; i < corners.size(); ++i) length += glm::distance(corners[i - 1], corners[i]);
    return length;
}

NavMesh::NavMesh(const NavMeshData& data)
    : tiles(std::make_unique<Tiles>(data.settings, data.bounds, data.layers.size())) {
    for (const Bytes& layer : data.layers) tiles->AddLayer(layer);
    for (const Bytes& tile : data.tiles) tiles->AddTile(tile);
}

NavMesh::NavMesh(NavMesh&&) = default;
NavMesh::~NavMesh() = default;

NavMesh NavMesh::Decode(ByteReader& reader) {
    NavMeshData data;
    reader.Read(data.settings, data.bounds, data.layers, data.tiles);
    return NavMesh(data);
}

NavPath NavMesh::FindPath(Vec3 from, Vec3 to, NavAreas areas) const {
    const Search search(tiles->query, tiles->settings, areas);
    const std::optional<Spot> start = search.Snap(from, SnapDistance);
    const std::optional<Spot> target = search.Snap(to, SnapDistance);
    if (!start || !target) return {};

    const std::vector<dtPolyRef> corridor = search.Corridor(*start, *target);
    if (corridor.empty()) return {};
    if (corridor.back() == target->polygon) return {PathStatus::Complete, search.Corners(*start, *target, corridor)};

    const Spot end = search.NearestReached(*start, target->point);
    return {PathStatus::Partial, search.Corners(*start, end, search.Corridor(*start, end))};
}

std::optional<Vec3> NavMesh::Nearest(Vec3 point, float radius, NavAreas areas) const {
    const std::optional<Spot> spot = Search(tiles->query, tiles->settings, areas).Snap(point, radius);
    return spot ? std::optional(spot->point) : std::nullopt;
}

std::optional<NavHit> NavMesh::Ray(Vec3 from, Vec3 to, NavAreas areas) const {
    const Search search(tiles->query, tiles->settings, areas);
    const std::optional<Spot> start = search.Snap(from, SnapDistance);
    if (!start) return NavHit{from};

    dtRaycastHit hit{};
    tiles->query.raycast(start->polygon, &start->point.x, &to.x, &search.filter, 0, &hit);
    if (hit.t >= 1) return std::nullopt;
    return NavHit{Lerp(start->point, to, hit.t), {hit.hitNormal[0], hit.hitNormal[1], hit.hitNormal[2]}};
}

std::vector<Vec3> NavMesh::Triangles() const {
    std::vector<Vec3> corners;
    const dtNavMesh& mesh = tiles->mesh;
    for (int index = 0; index < mesh.getMaxTiles(); ++index) {
        const dtMeshTile& tile = *mesh.getTile(index);
        if (!tile.header) continue;
        for (const dtPoly& polygon : std::span(tile.polys, tile.header->offMeshBase))
            for (int last = 2; last < polygon.vertCount; ++last)
                for (const int corner : {0, last - 1, last}) {
                    const float* point = &tile.verts[polygon.verts[corner] * 3];
                    corners.emplace_back(point[0], point[1], point[2]);
                }
    }
    return corners;
}

void NavMesh::SetCutsAndJumps(std::span<const NavBox> cuts, std::span<const NavJump> jumps) {
    tiles->SetCuts(cuts);
    tiles->SetJumps(jumps);
    tiles->LandFarJumps();
}

}  // namespace engine
