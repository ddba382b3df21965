#include <SDL2/SDL.h>
#include <fcntl.h>
#include <unistd.h>

#include "engine/sound/DeskDevice.h"

namespace engine {
namespace {

constexpr int FramesAtOnce = 1024;

// On a machine without sound the drivers print a page of complaints, where the mixer has one line to say.
class Quiet {
public:
    Quiet() : errors(dup(STDERR_FILENO)) {
        const int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
        dup2(nowhere, STDERR_FILENO);
        close(nowhere);
    }
    ~Quiet() {
        dup2(errors, STDERR_FILENO);
        close(errors);
    }
    Quiet(const Quiet&) = delete;

private:
    const int errors;
};

// The desk works on the speakers' own thread.
class Speakers final : public DeskDevice {
public:
    Speakers() {
        const Quiet quiet;
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
        SDL_AudioSpec wanted{.freq = 48000, .format = AUDIO_F32SYS, .channels = 2, .samples = FramesAtOnce}, given;
        wanted.userdata = this;
        wanted.callback = [](void* self, uint8_t* bytes, int size) {
            static_cast<Speakers*>(self)->Fill({reinterpret_cast<float*>(bytes), size_t(size) / sizeof(float)});
        };
        device = SDL_OpenAudioDevice(nullptr, false, &wanted, &given, SDL_AUDIO_ALLOW_FREQUENCY_CHANGE);
        if (device == 0) return;
        desk.emplace(given.freq);
        SetPaused(false);
    }
    ~Speakers() override {
        SDL_CloseAudioDevice(device);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    void SetPaused(bool paused) override { SDL_PauseAudioDevice(device, paused); }
    bool IsLost() const override { return SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED; }

private:
    void Send(Bytes orders) override {
        const std::lock_guard lock(mutex);
        inbox.push_back(std::move(orders));
    }

    void Fill(std::span<float> samples) {
        std::vector<Bytes> orders;
        {
            const std::lock_guard lock(mutex);
            orders.swap(inbox);
        }
        for (const Bytes& each : orders) desk->Obey(each);
        desk->Mix(samples);
    }

    SDL_AudioDeviceID device = 0;
    std::optional<Desk> desk;
    std::vector<Bytes> inbox;
    std::mutex mutex;
};

}  // namespace

const double SecondsBetweenSearches = 3;

std::unique_ptr<SoundDevice> OpenSpeakers() {
    auto speakers = std::make_unique<Speakers>();
    if (!speakers->IsLost()) return speakers;
    static bool hasTold = false;
    if (!std::exchange(hasTold, true))
        LOG_WARNING("There is no sound device; the game goes on without sound until there is one");
    return nullptr;
}

}  // namespace engine
