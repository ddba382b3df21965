#include "engine/navigation/Tiles.h"

#include <recastnavigation/DetourNavMeshBuilder.h>
#include <zstd.h>

#include <bit>
#include <set>

#include <glm/gtc/type_ptr.hpp>

namespace engine {
namespace {

constexpr size_t MostTiles = 1 << 15;
constexpr int ReferenceBits = 22;  // for tile and polygon together
constexpr int MostCuts = 256;
constexpr int MostSearchNodes = 65535;

/// The library frees what it is given.
uint8_t* CopyForLibrary(const Bytes& bytes) {
    return static_cast<uint8_t*>(std::memcpy(dtAlloc(bytes.size(), DT_ALLOC_PERM), bytes.data(), bytes.size()));
}

bool Contains(std::span<const NavJump> jumps, const NavJump& jump) { return std::ranges::count(jumps, jump) > 0; }

}  // namespace

int LayerCompressor::maxCompressedSize(int size) { return int(ZSTD_compressBound(size)); }

dtStatus LayerCompressor::compress(const uint8_t* layer, int size, uint8_t* packed, int room, int* packedSize) {
    const size_t result = ZSTD_compress(packed, room, layer, size, 3);
    *packedSize = int(result);
    return ZSTD_isError(result) ? DT_FAILURE : DT_SUCCESS;
}

dtStatus LayerCompressor::decompress(const uint8_t* packed, int packedSize, uint8_t* layer, int room, int* size) {
    const size_t result = ZSTD_decompress(layer, room, packed, packedSize);
    *size = int(result);
    return ZSTD_isError(result) ? DT_FAILURE : DT_SUCCESS;
}

NavMesh::Tiles::Tiles(const NavSettings& settings, const Bounds& bounds, size_t layerCount) : settings(settings) {
    if (layerCount > MostTiles) throw InputError("a navigation mesh has ", layerCount, " tiles: make them larger");
    const int room = int(std::bit_ceil(std::max<size_t>(layerCount, 64)));
    const float tileSize = float(settings.tileCells) * settings.cellSize;
    const Vec3 origin = bounds.min;

    const dtNavMeshParams meshParams{
        {origin.x, origin.y, origin.z}, tileSize, tileSize, room, (1 << ReferenceBits) / room};
    const dtTileCacheParams cacheParams{.orig = {origin.x, origin.y, origin.z},
                                        .cs = settings.cellSize,
                                        .ch = settings.cellHeight,
                                        .width = settings.tileCells,
                                        .height = settings.tileCells,
                                        .walkableHeight = settings.agentHeight,
                                        .walkableRadius = settings.agentRadius,
                                        .walkableClimb = settings.stepHeight,
                                        .maxSimplificationError = settings.edgeError,
                                        .maxTiles = room,
                                        .maxObstacles = MostCuts};
    if (dtStatusFailed(mesh.init(&meshParams)) ||
        dtStatusFailed(cache.init(&cacheParams, &memory, &compressor, this)) ||
        dtStatusFailed(query.init(&mesh, MostSearchNodes)))
        throw InputError("a navigation mesh has impossible settings");
}

dtCompressedTileRef NavMesh::Tiles::AddLayer(const Bytes& layer) {
    uint8_t* copy = CopyForLibrary(layer);
    dtCompressedTileRef added = 0;
    if (dtStatusSucceed(cache.addTile(copy, int(layer.size()), DT_COMPRESSEDTILE_FREE_DATA, &added))) return added;
    dtFree(copy);
    throw InputError("a layer of a navigation mesh is damaged");
}

void NavMesh::Tiles::AddTile(const Bytes& tile) {
    uint8_t* copy = CopyForLibrary(tile);
    const bool fits = reinterpret_cast<const dtMeshHeader*>(copy)->polyCount <= mesh.getParams()->maxPolys;
    if (fits && dtStatusSucceed(mesh.addTile(copy, int(tile.size()), DT_TILE_FREE_DATA, 0, nullptr))) return;
    dtFree(copy);
    throw InputError("a tile of a navigation mesh ", fits ? "is damaged" : "has too many polygons");
}

glm::ivec2 NavMesh::Tiles::TileAt(Vec3 point) const {
    glm::ivec2 tile;
    mesh.calcTileLoc(&point.x, &tile.x, &tile.y);
    return tile;
}

void NavMesh::Tiles::Rebuild(glm::ivec2 tile) {
    if (dtStatusFailed(cache.buildNavMeshTilesAt(tile.x, tile.y, &mesh)))
        LOG_ERROR("Tile ", tile.x, ", ", tile.y, " of a navigation mesh cannot be made");
}

void NavMesh::Tiles::SetCuts(std::span<const NavBox> wanted) {
    std::erase_if(cuts, [&](const auto& cut) {
        if (std::ranges::count(wanted, cut.first) > 0) return false;
        cache.removeObstacle(cut.second);
        FinishCuts();
        return true;
    });
    for (const NavBox& box : wanted) {
        if (std::ranges::any_of(cuts, [&box](const auto& cut) { return cut.first == box; })) continue;
        const Vec3 reach = box.size / 2.0f + Vec3(settings.agentRadius, settings.stepHeight, settings.agentRadius);
        dtObstacleRef added = 0;
        if (dtStatusFailed(cache.addBoxObstacle(&box.centre.x, &reach.x, Radians(box.yaw), &added)))
            return LOG_ERROR("A navigation mesh takes no more than ", MostCuts, " obstacles");
        cuts.emplace_back(box, added);
        FinishCuts();
    }
}

// One at a time, since the library drops what its short queues cannot hold.
void NavMesh::Tiles::FinishCuts() {
    for (bool isDone = false; !isDone;)
        if (dtStatusFailed(cache.update(0, &mesh, &isDone))) LOG_ERROR("An obstacle cannot be cut out");
}

void NavMesh::Tiles::SetJumps(std::span<const NavJump> wanted) {
    const std::vector<NavJump> before = std::exchange(jumps, {});
    for (NavJump jump : wanted) {
        // A link lies in the tile of its start, so the way back from afar needs a jump of its own.
        if (IsFar(jump.from, jump.to) && std::exchange(jump.bothWays, false))
            jumps.push_back({jump.to, jump.from, jump.radius, jump.area, false});
        jumps.push_back(jump);
    }
    columns = {};
    for (const NavJump& jump : jumps) {
        columns.ends.insert(columns.ends.end(), {jump.from, jump.to});
        columns.radii.push_back(jump.radius);
        columns.flags.push_back(NavAreas(1 << jump.area));
        columns.areas.push_back(LibraryArea(jump.area));
        columns.directions.push_back(jump.bothWays ? DT_OFFMESH_CON_BIDIR : 0);
    }
    std::set<std::pair<int, int>> changed;
    const auto noteChanges = [&](std::span<const NavJump> these, std::span<const NavJump> others) {
        for (const NavJump& jump : these)
            if (!Contains(others, jump))
                for (const Vec3& end : {jump.from, jump.to}) changed.emplace(TileAt(end).x, TileAt(end).y);
    };
    noteChanges(before, jumps);
    noteChanges(jumps, before);
    for (const auto& [x, y] : changed) Rebuild({x, y});
}

bool NavMesh::Tiles::IsFar(Vec3 from, Vec3 to) const {
    const glm::ivec2 apart = glm::abs(TileAt(from) - TileAt(to));
    return std::max(apart.x, apart.y) > 1;
}

void NavMesh::Tiles::LandFarJumps() {
    for (int index = 0; index < mesh.getMaxTiles() && !jumps.empty(); ++index) {
        dtMeshTile& tile = const_cast<dtMeshTile&>(*std::as_const(mesh).getTile(index));
        if (!tile.header) continue;
        for (const dtOffMeshConnection& jump : std::span(tile.offMeshCons, tile.header->offMeshConCount))
            if (IsFar(glm::make_vec3(jump.pos), glm::make_vec3(jump.pos + 3))) Land(tile, jump);
    }
}

// To the library a jump is a polygon of two corners, and the link from the second is its landing.
void NavMesh::Tiles::Land(dtMeshTile& tile, const dtOffMeshConnection& jump) {
    constexpr uint8_t End = 1, NoSide = 0xFF;
    dtPoly& polygon = tile.polys[jump.poly];
    if (const unsigned first = polygon.firstLink; first != DT_NULL_LINK && tile.links[first].edge == End) {
        polygon.firstLink = std::exchange(tile.links[first].next, tile.linksFreeList);
        tile.linksFreeList = first;
    }

    const dtQueryFilter anyGround;
    const Vec3 reach(jump.rad, settings.stepHeight, jump.rad);
    dtPolyRef ground = 0;
    Vec3 landing;
    query.findNearestPoly(jump.pos + 3, &reach.x, &anyGround, &ground, &landing.x);
    if (!ground || std::hypot(landing.x - jump.pos[3], landing.z - jump.pos[5]) > jump.rad) return;
    std::copy_n(&landing.x, 3, &tile.verts[polygon.verts[End] * 3]);
    const unsigned link = tile.linksFreeList;
    if (link == DT_NULL_LINK) return LOG_ERROR("A tile of a navigation mesh has no room for another link");
    tile.linksFreeList = tile.links[link].next;
    tile.links[link] = {.ref = ground, .next = std::exchange(polygon.firstLink, link), .edge = End, .side = NoSide};
}

void NavMesh::Tiles::process(dtNavMeshCreateParams* tile, uint8_t* areas, uint16_t* flags) {
    for (int i = 0; i < tile->polyCount; ++i) flags[i] = areas[i] > 0 ? NavAreas(1 << (areas[i] - 1)) : 0;
    if (jumps.empty()) return;
    tile->offMeshConCount = int(jumps.size());
    tile->offMeshConVerts = &columns.ends[0].x;
    tile->offMeshConRad = columns.radii.data();
    tile->offMeshConFlags = columns.flags.data();
    tile->offMeshConAreas = columns.areas.data();
    tile->offMeshConDir = columns.directions.data();
}

}  // namespace engine
