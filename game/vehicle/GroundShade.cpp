#include "game/vehicle/GroundShade.h"

#include "content/fleet/Names.h"
#include "content/fleet/Rows.h"
#include "engine/assets/Template.h"

namespace game {

GroundShade* GroundShade::AddTo(Object& vehicle) {
    // All vehicles share one patch, and so all patches are one draw.
    Object* place = vehicle.FindBelow(content::names::GroundShade);
    const bool isLaid = place && InstantiateNow(content::names::GroundShade, {.parent = place});
    return isLaid ? &place->Add<GroundShade>() : nullptr;
}

/// Where the tyres touch the ground, in the vehicle's space.
void GroundShade::ForEachFoot(const auto& visit) const {
    for (const Ref<Object>& wheel : wheels)
        if (wheel) visit(Owner().Parent()->PointToLocal(wheel->Position()) + Axis::Down * content::WheelRadius);
}

void GroundShade::FrameEnd() {
    constexpr float Thrown = 0.5f;  // over on its side: a cosine
    Owner().Child(0)->SetActive(Owner().Parent()->Up().y > Thrown);
    if (wheels.empty()) return Owner().SetLocalPose(modelled, Quat(1, 0, 0, 0));

    // The plane y = ax + b + cz that is nearest to all of them.
    const auto across = [](Vec3 foot) { return Vec3(foot.x, 1, foot.z); };
    glm::mat3 squares(0);
    Vec3 products(0);
    ForEachFoot([&](Vec3 foot) {
        squares += glm::outerProduct(across(foot), across(foot));
        products += across(foot) * foot.y;
    });
    const Vec3 plane = glm::inverse(squares) * products;

    // A kerb below one wheel must not come through it.
    float lift = 0;
    ForEachFoot([&](Vec3 foot) { lift = std::max(lift, foot.y - glm::dot(plane, across(foot))); });

    constexpr float OverGround = 0.03f;  // m
    const float height = glm::dot(plane, across(modelled)) + lift + OverGround;
    Owner().SetLocalPose({modelled.x, height, modelled.z}, LookRotation({0, plane.z, 1}, {-plane.x, 1, -plane.z}));
}

}  // namespace game
