// Ways from here to there.
//
//   NavMeshData   baked from triangles by a recipe; the geometry need not be in the scene
//   NavSurface    puts a mesh to use, in the coordinates in which it was baked
//   NavObstacle   a box that is cut out of the meshes while it is enabled
//   NavLink       a way between two points where there is no mesh
//   NavAgent      walks to a point
//
//     const NavPath route = Service<Navigation>().FindPath(here, there);
//
// Obstacles and links that came, went or moved are worked in once a frame, and before any question. The same question
// to the same mesh has the same answer.
#pragma once

#include "engine/assets/Handle.h"
#include "engine/navigation/NavMesh.h"
#include "engine/object/Engine.h"
#include "engine/object/Object.h"

namespace engine {

/// Whatever shapes the meshes in use.
class NavPart : public Component {
protected:
    void Enabled() override;
    void Disabled() override;
};

class NavSurface : public NavPart {
public:
    Handle<NavMesh> mesh;
    FIELDS(NavSurface, mesh)
};

class NavObstacle : public NavPart {
public:
    NavBox InWorld() const;

    Vec3 center;
    Vec3 size{1};
    FIELDS(NavObstacle, center, size)
};

class NavLink : public NavPart {
public:
    NavJump InWorld() const;

    Vec3 start;  // in the object
    Vec3 end{0, 0, 1};
    float width = 2;
    uint8_t area = 0;
    bool bothWays = true;
    FIELDS(NavLink, start, end, width, area, bothWays)
};

class Navigation final : public System {
public:
    /// These three ask the mesh that is nearest to the first point.
    NavPath FindPath(Vec3 from, Vec3 to, NavAreas areas = AllNavAreas);
    std::optional<Vec3> Nearest(Vec3 point, float radius, NavAreas areas = AllNavAreas);
    std::optional<NavHit> Ray(Vec3 from, Vec3 to, NavAreas areas = AllNavAreas);

    /// Rises whenever the meshes change.
    int Version() const { return version; }

private:
    friend class NavPart;

    void Run(Stage stage) override;
    void WorkInChanges();
    const NavMesh* MeshNear(Vec3 point, float radius, NavAreas areas);

    struct Shape {
        bool operator==(const Shape&) const = default;

        std::vector<Handle<NavMesh>> meshes;
        std::vector<NavBox> cuts;
        std::vector<NavJump> jumps;
    };

    std::vector<NavPart*> parts;
    Shape shape, wanted;
    int version = 0;
};

}  // namespace engine
