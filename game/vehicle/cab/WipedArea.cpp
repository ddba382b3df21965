#include "game/vehicle/cab/WipedArea.h"

#include "engine/render/MeshRenderer.h"

namespace game {
namespace {

/// As seen from the front, in the pane's own space.
struct Blade {
    /// Empty where it doesn't come.
    std::optional<float> ShareAt(Vec2 point) const {
        constexpr float BareArm = 0.26f;  // of its length
        const Vec2 way = point - root;
        const float reach = glm::length(way) / glm::length(rest);
        const float share = AngleTo(way) / AngleTo(raised);
        return reach > BareArm && reach < 1 && share > 0 && share < 1 ? std::optional(share) : std::nullopt;
    }
    float AngleTo(Vec2 way) const { return std::atan2(rest.x * way.y - rest.y * way.x, glm::dot(rest, way)); }

    Vec2 root, rest, raised;
};

Blade BladeOf(const Object& wiper, const Object& turned) {
    const Bounds& bounds = wiper.Get<MeshRenderer>()->mesh->LocalBounds();
    const Vec3 tip(bounds.Centre().x > 0 ? bounds.max.x : bounds.min.x, bounds.max.y, 0);
    return {wiper.LocalPosition(), tip, turned.LocalRotation() * tip};
}

}  // namespace

void MarkWipedArea(const TruckVisibleParts& cab) {
    MeshRenderer& pane = *cab.frontRainWindow->Get<MeshRenderer>();
    std::vector<Blade> blades;
    for (size_t i = 0; i < cab.wipers.size(); ++i)
        blades.push_back(BladeOf(*cab.wipers[i], *cab.wipersAnimatedPoint[i]));

    const Vec2 low = pane.mesh->LocalBounds().min, size = pane.mesh->LocalBounds().Size();
    ImageData mask(256, 96);
    mask.mipLevels = 1;
    mask.Paint([&](Vec2 uv) {
        for (const Blade& blade : blades)
            if (const auto share = blade.ShareAt(low + uv * size)) return Vec4(*share, 1, 0, 1);
        return Vec4(0, 0, 0, 1);
    });

    Material& material = pane.OwnMaterial();
    material.SetTexture(Property::DetailMask, MakeTexture(std::move(mask)));
    material.SetTextureScale(Property::DetailMask, 1.0f / size);
    material.SetTextureOffset(Property::DetailMask, -low / size);
}

}  // namespace game
