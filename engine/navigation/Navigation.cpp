#include "engine/navigation/Navigation.h"

namespace engine {

REGISTER_COMPONENT(NavSurface);
REGISTER_COMPONENT(NavObstacle);
REGISTER_COMPONENT(NavLink);

void NavPart::Enabled() { Service<Navigation>().parts.push_back(this); }
void NavPart::Disabled() { std::erase(Service<Navigation>().parts, this); }

NavBox NavObstacle::InWorld() const {
    const Object& object = Owner();
    return {object.PointToWorld(center), glm::abs(size * object.WorldScale()), object.WorldEuler().y};
}

NavJump NavLink::InWorld() const {
    ASSERT(area < NavAreaCount, "the area of ", Owner().Path());
    return {Owner().PointToWorld(start), Owner().PointToWorld(end), width / 2, area, bothWays};
}

NavPath Navigation::FindPath(Vec3 from, Vec3 to, NavAreas areas) {
    const NavMesh* mesh = MeshNear(from, NavMesh::SnapDistance, areas);
    return mesh ? mesh->FindPath(from, to, areas) : NavPath();
}

std::optional<Vec3> Navigation::Nearest(Vec3 point, float radius, NavAreas areas) {
    const NavMesh* mesh = MeshNear(point, radius, areas);
    return mesh ? mesh->Nearest(point, radius, areas) : std::nullopt;
}

std::optional<NavHit> Navigation::Ray(Vec3 from, Vec3 to, NavAreas areas) {
    const NavMesh* mesh = MeshNear(from, NavMesh::SnapDistance, areas);
    return mesh ? mesh->Ray(from, to, areas) : NavHit{from};
}

void Navigation::Run(Stage stage) {
    if (stage == Stage::Navigation) WorkInChanges();
}

void Navigation::WorkInChanges() {
    wanted.meshes.clear();
    wanted.cuts.clear();
    wanted.jumps.clear();
    for (const NavPart* part : parts) {
        if (const auto* obstacle = dynamic_cast<const NavObstacle*>(part)) wanted.cuts.push_back(obstacle->InWorld());
        if (const auto* link = dynamic_cast<const NavLink*>(part)) wanted.jumps.push_back(link->InWorld());
        if (const auto* surface = dynamic_cast<const NavSurface*>(part); surface && surface->mesh)
            wanted.meshes.push_back(surface->mesh);
    }
    if (wanted == shape) return;
    shape = wanted;
    for (const Handle<NavMesh>& mesh : shape.meshes) mesh->SetCutsAndJumps(shape.cuts, shape.jumps);
    ++version;
}

const NavMesh* Navigation::MeshNear(Vec3 point, float radius, NavAreas areas) {
    WorkInChanges();
    const NavMesh* nearest = nullptr;
    for (const Handle<NavMesh>& mesh : shape.meshes) {
        const std::optional<Vec3> onMesh = mesh->Nearest(point, radius, areas);
        if (!onMesh) continue;
        radius = glm::distance(*onMesh, point);
        nearest = mesh.Get();
    }
    return nearest;
}

}  // namespace engine
