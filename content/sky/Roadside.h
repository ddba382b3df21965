// The materials of the road that change with the weather, and those of the barriers, which shine at night. The
// landscape of every cell follows the latter (engine/render/landscape/Reflectors.h).
#pragma once

#include "content/world/Records.h"

namespace content {

class Baking;

/// A material that snow and dust settle on. Material and textures are given by their keys.
struct Decals {
    std::string defaultMaterial;
    std::string snowTexture, dustTexture;  // empty: the weather's own cover
    // The shader that it returns to when it is bare.
    bool cutout = false, bumpSpecular = false, grass = false;
    FIELDS(Decals, defaultMaterial, snowTexture, dustTexture, cutout, bumpSpecular, grass)
};

struct Roadside : world::JsonAsset<Roadside> {
    static constexpr std::string_view assetType = "roadside", key = "Weather/Roadside";

    std::vector<Decals> decalForWeather;
    std::vector<std::string> barrierMat;                              // keys of materials
    std::string barrierMaterial, barrierMaterial2, barrierMaterial3;  // rails and posts, medians, chevrons
    engine::Color barrierEmissionColor, barrierNoEmissionColor;       // their _EmissionColor at night and by day
    FIELDS(Roadside, decalForWeather, barrierMat, barrierMaterial, barrierMaterial2, barrierMaterial3,
           barrierEmissionColor, barrierNoEmissionColor)
};

void AddRoadside(Baking& baking);

}  // namespace content
