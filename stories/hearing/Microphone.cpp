#include "stories/hearing/Microphone.h"

#include "engine/sound/DeskDevice.h"
#include "engine/sound/Mixer.h"

namespace stories {

using namespace engine;

// The mixer is asked for first, and so works before it in each frame.
Microphone::Microphone() {
    auto opened = std::make_unique<OfflineDevice>();
    device = opened.get();
    Service<Mixer>().UseDevice(std::move(opened));
}

void Microphone::Run(Stage stage) {
    if (stage != Stage::Sound) return;
    owed += double(Time::RealDelta()) * OfflineDevice::SampleRate;
    const auto due = size_t(owed);
    owed -= double(due);
    samples.resize(2 * due);
    device->Render(samples);
    heard.Raise(samples);
}

}  // namespace stories
