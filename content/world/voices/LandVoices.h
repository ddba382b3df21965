// What of the land can be heard. How it sounds is for game/sound/LandSounds.h to say.
#pragma once

#include "content/world/Records.h"

namespace content::world {

/// The numbers are those by which landscapes name their models. One may have several voices, and follows on itself
/// then.
struct LandVoice {
    int model = 0;
    std::string voice;  // "tree", "flag", "fan" or "roof"
    float height = 0;   // above its foot
    FIELDS(LandVoice, model, voice, height)
};

struct LandVoices : JsonAsset<LandVoices> {
    static constexpr std::string_view assetType = "land voices";
    std::vector<LandVoice> things, plants;  // by model
    FIELDS(LandVoices, things, plants)
};

inline constexpr const char* VoicesKey = "world/voices";

}  // namespace content::world
