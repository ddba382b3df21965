// Hears what a player would hear, while nobody has a loudspeaker: the game's own mix, rendered frame by frame.
#pragma once

#include <span>

#include "engine/object/Engine.h"
#include "engine/object/Event.h"

namespace engine {
class OfflineDevice;
}

namespace stories {

/// From its first use on, the mixer plays into it.
class Microphone final : public engine::System {
public:
    Microphone();

    /// Once a frame. Left and right take turns.
    engine::Event<std::span<const float>> heard{"Microphone.heard"};

private:
    void Run(engine::Stage stage) override;

    engine::OfflineDevice* device;
    double owed = 0;  // samples of each speaker
    std::vector<float> samples;
};

}  // namespace stories
