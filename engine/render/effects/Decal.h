// Throws a picture along its forward axis onto ground and buildings: a stain, a marking, the patch of light of a lamp.
#pragma once

#include "engine/render/Renderer.h"

namespace engine {

/// Its material is a "Decal", which covers, or a "Projector", which adds light. Without a picture it throws a soft
/// spot. What it falls on is drawn once more, so a few of them are fine and hundreds are not.
class Decal final : public Renderer {
public:
    void Collect(const View& view, DrawList& list) override;

    Vec3 size{2, 2, 1};  // metres, of the box round its object in which it takes effect
    LayerMask layers = AllLayers;
    MORE_FIELDS(Decal, Renderer, size, layers)
};

}  // namespace engine
