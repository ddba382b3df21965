#include "stories/hearing/Microphone.h"

#include "engine/sound/Mixer.h"

namespace stories {

using namespace engine;

// The mixer is asked for first, and so works before it in each frame.
Microphone::Microphone() {
    Mixer& mixer = Service<Mixer>();
    mixer.UseDevice(std::make_unique<SilentDevice>());  // the speakers, if there are any, end first
    std::unique_ptr<OfflineDevice> opened = OpenOfflineDevice();
    if (!opened) throw InputError("The sound library cannot mix into memory here.");
    device = opened.get();
    mixer.UseDevice(std::move(opened));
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
