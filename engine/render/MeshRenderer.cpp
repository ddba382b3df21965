#include "engine/render/MeshRenderer.h"

#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"

namespace engine {
namespace {

constexpr float SmallestPosed = 4;  // times the smallest radius that a view shows

Vec3 LinearOrWhite(Color color) { return color == Color{} ? Vec3(1) : color.Linear(); }

}  // namespace

REGISTER_COMPONENT(MeshRenderer);
REGISTER_COMPONENT(SkinnedRenderer);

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
    const Vec3 centre = Owner().PointToWorld(shown->LocalBounds().Centre());
    const float distance = view.DetailDistance(centre);
    if (distance < showFrom || distance >= showTo) return;
    Instance instance(Owner().WorldMatrix(), Vec3(1), Vec3(1), lamps, flakes);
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

}  // namespace engine
