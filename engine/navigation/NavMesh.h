// A loaded navigation mesh. Game code asks Navigation, which finds the right one.
#pragma once

#include <memory>
#include <optional>

#include "engine/navigation/NavMeshData.h"

namespace engine {

enum class PathStatus { Complete, Partial, Invalid };

struct NavPath {
    float Length() const;

    PathStatus status = PathStatus::Invalid;
    /// From start to end. The last of a partial path is the reachable point nearest to the target.
    std::vector<Vec3> corners;
};

struct NavHit {
    Vec3 point;
    Vec3 normal;  // of the edge that stopped the ray
};

struct NavBox {
    bool operator==(const NavBox&) const = default;

    Vec3 centre;
    Vec3 size;
    float yaw = 0;  // degrees
};

struct NavJump {
    bool operator==(const NavJump&) const = default;

    Vec3 from, to;
    float radius = 1;  // how far from an end the mesh may lie
    uint8_t area = 0;
    bool bothWays = true;
};

class NavMesh {
public:
    static constexpr std::string_view assetType = NavMeshData::assetType;
    static constexpr float SnapDistance = 20;  // from start and end of a path to the mesh

    explicit NavMesh(const NavMeshData& data);
    NavMesh(NavMesh&&);
    ~NavMesh();
    static NavMesh Decode(ByteReader& reader);

    NavPath FindPath(Vec3 from, Vec3 to, NavAreas areas = AllNavAreas) const;
    std::optional<Vec3> Nearest(Vec3 point, float radius, NavAreas areas = AllNavAreas) const;
    /// Where a straight walk is stopped; none if it arrives.
    std::optional<NavHit> Ray(Vec3 from, Vec3 to, NavAreas areas = AllNavAreas) const;
    /// Three corners each, for drawing.
    std::vector<Vec3> Triangles() const;

    /// Makes the tiles anew in which these differ from the last call.
    void SetCutsAndJumps(std::span<const NavBox> cuts, std::span<const NavJump> jumps);

private:
    friend struct NavMeshData;
    struct Tiles;

    std::unique_ptr<Tiles> tiles;
};

}  // namespace engine
