// A bank of fog that lies at its object's height and thickens with distance.
#pragma once

#include "engine/render/Renderer.h"

namespace engine {

/// Its material's _Color gives the hue and, by its alpha, how much the bank hides at most; the sky gives the
/// brightness.
class FogVolume final : public Renderer {
public:
    Color Tint() const;

    void Collect(const View&, DrawList&) override {}

    float depth = 150;  // metres from the eye at which it is thickest
    float height = 40;  // metres above the object at which it ends
    MORE_FIELDS(FogVolume, Renderer, depth, height)

private:
    void Enabled() override;
    void Disabled() override;
};

}  // namespace engine
