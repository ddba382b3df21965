// The one small picture that all plants are cut from.
#pragma once

#include "engine/render/ImageData.h"

namespace engine {

/// Four tiles a row, two rows.
enum class Greenery { Leaves, FirTwig, Grass, Scrub, FarFir, FarTree };

/// The uv of a Made::Leaf vertex. In a tile x runs across and y from the foot to the tip, both 0..1.
constexpr Vec2 GreeneryUv(Greenery tile, Vec2 inTile) {
    return (Vec2(int(tile) % 4, int(tile) / 4) + inTile) / Vec2(4, 2);
}

/// Two channels: brightness and cover. The plant shader has it by itself.
const ImageData& GreeneryPicture();

}  // namespace engine
