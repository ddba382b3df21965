// What the sky's light shines on, by where the player is.
#pragma once

#include "content/tables/Layers.h"

namespace content::SunlitLayers {

inline constexpr engine::LayerMask Outside = engine::AllLayers;
/// Open enough to let the sun onto the rig.
inline constexpr engine::LayerMask InTwoLightGarage = ~MaskOf(Layer::Garage, Layer::Truck_Interiors);
/// Only on the land that is seen through the gate.
inline constexpr engine::LayerMask InGarage =
    InTwoLightGarage & ~MaskOf(Layer::MTC, Layer::MTC_HEAD, Layer::Rim, Layer::Trailer);

}  // namespace content::SunlitLayers
