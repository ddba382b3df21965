// `--record FILE.wav`
#include <sndfile.h>

#include "engine/sound/DeskDevice.h"
#include "engine/sound/Recorder.h"
#include "stories/hearing/Microphone.h"

namespace stories {
namespace {

using namespace engine;

class WavRecorder final : public Recorder {
public:
    explicit WavRecorder(const std::filesystem::path& path) : path(path) {
        SF_INFO format{};
        format.samplerate = OfflineDevice::SampleRate;
        format.channels = 2;
        format.format = SF_FORMAT_WAV | SF_FORMAT_FLOAT;  // keeps peaks that a loudspeaker would cut
        file = sf_open(path.c_str(), SFM_WRITE, &format);
        if (!file) Fail();
        sf_command(file, SFC_SET_UPDATE_HEADER_AUTO, nullptr, SF_TRUE);  // it can be heard even if the run is killed
    }
    ~WavRecorder() override { sf_close(file); }
    WavRecorder(const WavRecorder&) = delete;

    void Enter() override { Service<Microphone>().heard.Add<&WavRecorder::Write>(this); }

private:
    void Write(std::span<const float> samples) {
        if (sf_write_float(file, samples.data(), std::ssize(samples)) != std::ssize(samples)) Fail();
    }
    void Fail() const { throw InputError(path.string(), " cannot be written."); }

    const std::filesystem::path path;
    SNDFILE* file;
};

[[maybe_unused]] const auto Registered = Recorder::make =
    [](const std::filesystem::path& file) -> std::unique_ptr<Recorder> { return std::make_unique<WavRecorder>(file); };

}  // namespace
}  // namespace stories
