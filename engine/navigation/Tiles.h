// The library's side of a navigation mesh: its tiles, and the cache from which they are made. Only this folder sees it.
#pragma once

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/DetourTileCache.h>
#include <recastnavigation/DetourTileCacheBuilder.h>

#include "engine/navigation/NavMesh.h"

namespace engine {

/// The library keeps area 0 for "no ground".
constexpr uint8_t LibraryArea(uint8_t area) { return area + 1; }

struct LayerCompressor final : dtTileCacheCompressor {
    int maxCompressedSize(int size) override;
    dtStatus compress(const uint8_t* layer, int size, uint8_t* packed, int room, int* packedSize) override;
    dtStatus decompress(const uint8_t* packed, int packedSize, uint8_t* layer, int room, int* size) override;
};

struct NavMesh::Tiles final : dtTileCacheMeshProcess {
    /// With room for so many layers, and none in it.
    Tiles(const NavSettings& settings, const Bounds& bounds, size_t layerCount);

    dtCompressedTileRef AddLayer(const Bytes& layer);
    void AddTile(const Bytes& tile);
    glm::ivec2 TileAt(Vec3 point) const;
    void Rebuild(glm::ivec2 tile);
    void SetCuts(std::span<const NavBox> wanted);
    void SetJumps(std::span<const NavJump> wanted);
    /// The library joins a jump only to the tiles round its start. This joins the others, after any change of tiles.
    void LandFarJumps();

    NavSettings settings;
    dtNavMesh mesh;
    dtNavMeshQuery query;
    dtTileCache cache;

private:
    /// Gives the polygons of a new tile their flags, and the tile its jumps.
    void process(dtNavMeshCreateParams* tile, uint8_t* areas, uint16_t* flags) override;
    void FinishCuts();
    bool IsFar(Vec3 from, Vec3 to) const;
    void Land(dtMeshTile& tile, const dtOffMeshConnection& jump);

    dtTileCacheAlloc memory;
    LayerCompressor compressor;
    std::vector<std::pair<NavBox, dtObstacleRef>> cuts;
    std::vector<NavJump> jumps;

    /// The jumps, as the library reads them.
    struct {
        std::vector<Vec3> ends;
        std::vector<float> radii;
        std::vector<uint16_t> flags;
        std::vector<uint8_t> areas, directions;
    } columns;
};

}  // namespace engine
