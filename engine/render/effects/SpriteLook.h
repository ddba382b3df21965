// How a material dresses things that are drawn as sprites: its picture, its tint, and whether it adds or covers.
#pragma once

#include "engine/render/Material.h"

namespace engine {

struct SpriteLook {
    /// Without a material: white, covering, no picture.
    explicit SpriteLook(const Material* material) {
        if (!material) return;
        texture = material->GetTexture(Property::MainTex).Get();
        tint = material->GetColor(Property::Color).Rgba() * material->GetColor(Property::TintColor).Rgba();
        additive = material->UsedShader().blending == Blending::Additive;
        // A fog's material gives only the hue, to what drifts in it as to the fog itself.
        if (material->ShaderName() == "FogVolume")
            tint = Vec4(Vec3(tint) / std::max({tint.r, tint.g, tint.b, 1e-3f}), tint.a);
    }

    /// As a SpriteVertex wants it.
    Vec4 Premultiplied(Vec4 color) const {
        color *= tint;
        return {Vec3(color) * color.a, additive ? 0 : color.a};
    }

    const Texture* texture = nullptr;
    Vec4 tint{1};
    bool additive = false;
};

}  // namespace engine
