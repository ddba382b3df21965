#include "engine/render/MeshRenderer.h"

#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"

namespace engine {
namespace {

constexpr float ClusterSide = 64;
constexpr float SmallestPosed = 4;  // times the smallest radius that a view shows

Vec3 LinearOrWhite(Color color) { return color == Color{} ? Vec3(1) : color.Linear(); }

std::pair<int, int> ClusterOf(const Instance& instance) {
    const Vec3 square = glm::floor(instance.Position() / ClusterSide);
    return {int(square.z), int(square.x)};
}

}  // namespace

REGISTER_COMPONENT(MeshRenderer);
REGISTER_COMPONENT(SkinnedRenderer);
REGISTER_COMPONENT(InstancedRenderer);

Mesh& MeshRenderer::OwnMesh() {
    if (!mesh.IsDone()) Service<Assets>().Complete(mesh);
    if (!OwnsMesh()) ownMesh = mesh = MakeMesh(mesh ? mesh->Data() : MeshData());
    return *mesh;
}

Bounds MeshRenderer::WorldBounds() const {
    return mesh ? mesh->LocalBounds().Transformed(Owner().WorldMatrix()) : Bounds();
}

void MeshRenderer::Collect(const View& view, DrawList& list) { CollectMesh(view, list, 0, {}); }

void MeshRenderer::CollectMesh(const View& view, DrawList& list, float slack, std::span<const JointPose> joints) const {
    const Mesh* shown = mesh.Get();
    if (!shown || (onlyAtNight && view.night < 0.5f)) return;
    Instance instance(Owner().WorldMatrix(), Vec3(1), Vec3(1), lamps, flakes);
    const Vec3 centre = instance.ToWorld(shown->LocalBounds().Centre());
    const float distance = view.DetailDistance(centre);
    if (distance < showFrom || distance >= showTo) return;
    const float radius = shown->Radius() * instance.LargestScale();
    if (!view.Sees(centre, radius + slack * instance.LargestScale())) return;
    // Each pose is a draw of its own, too much for a few pixels.
    if (!joints.empty() && radius < SmallestPosed * view.smallestAngle * glm::distance(centre, view.eye)) return;

    instance.paint = LinearOrWhite(paint);
    instance.accent = LinearOrWhite(accent);
    list.Add(*shown, shown->Data().LevelAt(distance), materials, {&instance, 1}, joints);
}

void MeshRenderer::CopiedFrom(const Component& original, const Copies& copies) {
    Renderer::CopiedFrom(original, copies);
    if (static_cast<const MeshRenderer&>(original).OwnsMesh()) OwnMesh();
}

void SkinnedRenderer::Collect(const View& view, DrawList& list) {
    if (!mesh || mesh->Data().skin.empty()) return MeshRenderer::Collect(view, list);
    const Animator* animator = joints.empty() ? Owner().GetInParents<Animator>() : nullptr;
    const std::span<const JointPose> pose = animator ? animator->Skin() : std::span<const JointPose>(joints);
    ASSERT(pose.size() <= MostJoints, Owner().Path(), " has too many joints");
    CollectMesh(view, list, reach, pose);
}

void InstancedRenderer::SetInstances(std::vector<Instance> copies) {
    instances = std::move(copies);
    std::ranges::stable_sort(instances, {}, ClusterOf);
    clusters.clear();
    for (size_t i = 0; i < instances.size(); ++i) {
        if (i == 0 || ClusterOf(instances[i]) != ClusterOf(instances[i - 1])) clusters.push_back({i, 0, {}, 0});
        Cluster& cluster = clusters.back();
        ++cluster.count;
        cluster.places.Add(instances[i].Position());
        cluster.largestScale = std::max(cluster.largestScale, instances[i].LargestScale());
    }
}

void InstancedRenderer::Collect(const View& view, DrawList& list) {
    if (!mesh) return;
    seenByLevel.resize(mesh->Data().LevelCount());
    for (std::vector<Instance>& seen : seenByLevel) seen.clear();

    const float farthest = view.kind == View::Kind::Shadow ? std::min(showTo, shadowsTo) : showTo;
    const float meshReach = glm::length(mesh->LocalBounds().Centre()) + mesh->Radius();
    for (const Cluster& cluster : clusters) {
        const float margin = meshReach * cluster.largestScale;
        const Bounds box{cluster.places.min - margin, cluster.places.max + margin};
        if (view.DetailDistance(glm::clamp(view.eye, box.min, box.max)) < farthest && view.Sees(box))
            SortIntoLevels(cluster, view, farthest);
    }
    for (size_t level = 0; level < seenByLevel.size(); ++level)
        list.Add(*mesh, int(level), materials, seenByLevel[level]);
}

void InstancedRenderer::SortIntoLevels(const Cluster& cluster, const View& view, float farthest) {
    const Mesh& shown = *mesh;
    const Vec3 middle = shown.LocalBounds().Centre();
    for (const Instance& instance : std::span(instances).subspan(cluster.first, cluster.count)) {
        const Vec3 centre = instance.ToWorld(middle);
        const float distance = view.DetailDistance(centre);
        if (distance < farthest && view.Sees(centre, shown.Radius() * cluster.largestScale))
            seenByLevel[shown.Data().LevelAt(distance)].push_back(instance);
    }
}

void InstancedRenderer::CopiedFrom(const Component& original, const Copies& copies) {
    Renderer::CopiedFrom(original, copies);
    SetInstances(static_cast<const InstancedRenderer&>(original).instances);
}

}  // namespace engine
