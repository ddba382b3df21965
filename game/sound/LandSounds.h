// What stands in the land sounds from its place: birds in the trees, a flag, a fan, and roofs in the rain.
#pragma once

#include "content/world/voices/LandVoices.h"
#include "engine/render/landscape/Landscape.h"
#include "engine/sound/AudioSource.h"
#include "records/Record.h"

namespace game {

/// Where snow lies, neither birds nor crickets are heard.
bool IsSnowyLand();

/// The land has thousands of them, so a few sources go along with the listener, each at the nearest place that suits
/// it.
class LandSounds final : public Component {
private:
    struct Place {
        std::string_view voice;
        Vec3 position;
    };
    struct Speaker {
        Ref<AudioSource> source;
        std::optional<Vec3> place;
    };

    void Created() override;
    void Frame() override;

    void FindLand();
    void LookRound();
    void Gather(const LandscapeTile& tile);
    void Settle(size_t row);
    std::optional<Vec3> NearestFor(size_t row) const;

    Handle<content::world::LandVoices> voices;
    Ref<Landscape> land;
    std::vector<Speaker> speakers;
    std::vector<Place> places;  // within earshot
    Vec3 ear{0};
    double nextLook = 0;  // real seconds
};

}  // namespace game
