#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>
#include <fcntl.h>
#include <unistd.h>

#include <condition_variable>

#include "engine/sound/SoundDevice.h"

namespace engine {
namespace {

constexpr int ChannelCount = SoundDevice::VoiceCount * 2;  // sounds that fade or ring out need one, too
constexpr size_t FramesInBuffer = 512;
constexpr int BuffersInQueue = 8;  // 90 ms: more than the system takes at once, less than a pedal may lag
constexpr double FadeOutSeconds = 0.06, SlowFadeSeconds = 0.4;
constexpr float WidestSide = 0.7f;  // on earphones, too, both ears hear what stands beside a head
constexpr auto TendingInterval = std::chrono::milliseconds(10);

// The library spreads one channel over both speakers with less than its full level on each, as two channels get it.
constexpr float GainOfOneChannel = 1.68f;

// One source of the library.
class Channel {
public:
    Channel() {
        alGenSources(1, &source);
        alGenBuffers(BuffersInQueue, queue.data());
        alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
        alSourcei(source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);
        alSourcef(source, AL_MAX_GAIN, GainOfOneChannel);
    }
    ~Channel() {
        alDeleteSources(1, &source);
        alDeleteBuffers(BuffersInQueue, queue.data());
    }
    Channel(const Channel&) = delete;

    bool IsFree() const { return state == State::Free; }
    bool IsEnding() const { return state == State::FadingOut || state == State::RingingOut; }

    void Start(VoiceSound given, ALuint buffer, const VoiceSettings& settings, ALuint reverbSlot) {
        Clear();
        sound = std::move(given);
        state = State::Playing;
        Adjust(settings, reverbSlot);
        if (sound.feed) return;
        alSourcei(source, AL_BUFFER, ALint(buffer));
        alSourcei(source, AL_LOOPING, sound.loop);
        alSourcef(source, AL_SEC_OFFSET, float(sound.fromSeconds));
        alSourcePlay(source);
    }

    void Adjust(const VoiceSettings& settings, ALuint reverbSlot) {
        const int channels = sound.feed ? sound.feed->channels : sound.recording->channels;
        gain = settings.gain * (channels == 1 ? GainOfOneChannel : 1);
        fadeSeconds = settings.fadesSlowly ? SlowFadeSeconds : FadeOutSeconds;
        alSourcef(source, AL_GAIN, gain);
        alSourcef(source, AL_PITCH, settings.pitch);
        // Two speakers tell only left from right, so every sound stands in front, which for the library is -z.
        const float side = settings.side * WidestSide;
        alSource3f(source, AL_POSITION, side, 0, std::abs(side) - 1);
        alSource3i(source, AL_AUXILIARY_SEND_FILTER, ALint(settings.reverberates ? reverbSlot : 0), 0, AL_FILTER_NULL);
    }

    void FadeOut() {
        state = State::FadingOut;
        secondsLeft = fadeSeconds;
    }
    void RingOut() { state = State::RingingOut; }

    void Tend(double seconds) {
        if (state == State::Free) return;
        if (sound.feed) Refill();
        if (state == State::FadingOut) {
            secondsLeft -= seconds;
            alSourcef(source, AL_GAIN, gain * float(std::max(0.0, secondsLeft / fadeSeconds)));
            if (secondsLeft <= -FadeOutSeconds) Clear();  // by then the library has glided there
        }
        if (state == State::RingingOut && Ask(AL_SOURCE_STATE) != AL_PLAYING) Clear();
    }

private:
    enum class State { Free, Playing, FadingOut, RingingOut };

    ALint Ask(ALenum what) const {
        ALint answer = 0;
        alGetSourcei(source, what, &answer);
        return answer;
    }

    // A queue that ran dry has stopped, and is started again.
    void Refill() {
        for (ALint done = queued > 0 ? Ask(AL_BUFFERS_PROCESSED) : 0; done > 0; --done, --queued) {
            ALuint played = 0;
            alSourceUnqueueBuffers(source, 1, &played);
        }
        while (queued < BuffersInQueue && QueueOne()) ++queued;
        if (queued > 0 && Ask(AL_SOURCE_STATE) != AL_PLAYING) alSourcePlay(source);
    }

    bool QueueOne() {
        Feed& feed = *sound.feed;
        float samples[FramesInBuffer * 2];
        const size_t count = feed.Read({samples, FramesInBuffer * size_t(feed.channels)});
        if (count == 0) return false;
        const ALuint buffer = queue[nextBuffer++ % queue.size()];
        const ALenum format = feed.channels == 1 ? AL_FORMAT_MONO_FLOAT32 : AL_FORMAT_STEREO_FLOAT32;
        alBufferData(buffer, format, samples, ALsizei(count * sizeof(float)), feed.sampleRate);
        alSourceQueueBuffers(source, 1, &buffer);
        return true;
    }

    void Clear() {
        alSourceRewind(source);
        alSourcei(source, AL_BUFFER, 0);
        alSourcei(source, AL_LOOPING, AL_FALSE);
        sound = {};
        queued = 0;
        state = State::Free;
    }

    ALuint source = 0;
    std::array<ALuint, BuffersInQueue> queue{};
    size_t nextBuffer = 0;
    int queued = 0;
    VoiceSound sound;
    State state = State::Free;
    float gain = 0;
    double fadeSeconds = 0, secondsLeft = 0;
};

// A thread of its own keeps the queues filled, so that a long frame is not heard.
class OpenAlDevice final : public OfflineDevice {
public:
    OpenAlDevice(ALCdevice* device, ALCcontext* context) : device(device), context(context) {
        alcMakeContextCurrent(context);
        alDistanceModel(AL_NONE);
        alGenAuxiliaryEffectSlots(1, &reverbSlot);
        alGenEffects(1, &reverbEffect);
        channels = std::vector<Channel>(ChannelCount);
    }

    ~OpenAlDevice() override {
        tender = {};
        channels.clear();
        for (const auto& [recording, buffer] : buffers) alDeleteBuffers(1, &buffer);
        alDeleteAuxiliaryEffectSlots(1, &reverbSlot);
        alDeleteEffects(1, &reverbEffect);
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context);
        alcCloseDevice(device);
    }

    void TendInBackground() {
        tender = std::jthread([this](const std::stop_token& stop) {
            std::unique_lock lock(mutex);
            std::condition_variable_any never;
            while (!never.wait_for(lock, stop, TendingInterval, [&] { return stop.stop_requested(); }))
                Tend(std::chrono::duration<double>(TendingInterval).count());
        });
    }

    void Render(std::span<float> samples) override {
        for (size_t at = 0; at < samples.size(); at += FramesInBuffer * 2) {
            const size_t frames = std::min(FramesInBuffer, (samples.size() - at) / 2);
            Tend(double(frames) / SampleRate);
            alcRenderSamplesSOFT(device, &samples[at], ALCsizei(frames));
        }
    }

    void Start(int voice, VoiceSound sound, const VoiceSettings& settings) override {
        const std::lock_guard lock(mutex);
        auto channel = std::ranges::find_if(channels, &Channel::IsFree);
        if (channel == channels.end()) channel = std::ranges::find_if(channels, &Channel::IsEnding);
        const ALuint buffer = sound.feed ? 0 : BufferOf(sound.recording);
        channel->Start(std::move(sound), buffer, settings, reverbSlot);
        voices[voice] = &*channel;
    }

    void Adjust(int voice, const VoiceSettings& settings) override {
        const std::lock_guard lock(mutex);
        voices[voice]->Adjust(settings, reverbSlot);
    }

    void Stop(int voice) override {
        const std::lock_guard lock(mutex);
        voices[voice]->FadeOut();
    }

    void RingOut(int voice) override {
        const std::lock_guard lock(mutex);
        voices[voice]->RingOut();
    }

    // Without strength the effect is taken out, as it would go on costing time.
    void SetReverb(const Reverb& reverb) override {
        const bool isOn = reverb.strength > 0;
        alEffecti(reverbEffect, AL_EFFECT_TYPE, isOn ? AL_EFFECT_REVERB : AL_EFFECT_NULL);
        if (isOn) {
            const float decay = Clamp(reverb.decaySeconds, AL_REVERB_MIN_DECAY_TIME, AL_REVERB_MAX_DECAY_TIME);
            alEffectf(reverbEffect, AL_REVERB_DECAY_TIME, decay);
        }
        alAuxiliaryEffectSlotf(reverbSlot, AL_EFFECTSLOT_GAIN, reverb.strength);
        alAuxiliaryEffectSloti(reverbSlot, AL_EFFECTSLOT_EFFECT, ALint(reverbEffect));
    }

    void SetPaused(bool paused) override {
        if (tender.joinable()) paused ? alcDevicePauseSOFT(device) : alcDeviceResumeSOFT(device);
    }

    bool IsLost() const override {
        ALCint isConnected = ALC_TRUE;
        alcGetIntegerv(device, ALC_CONNECTED, 1, &isConnected);
        return !isConnected;
    }

private:
    void Tend(double seconds) {
        for (Channel& channel : channels) channel.Tend(seconds);
        std::erase_if(buffers, [](const auto& entry) {
            const bool isReleased = entry.first.expired();
            if (isReleased) alDeleteBuffers(1, &entry.second);
            return isReleased;
        });
    }

    ALuint BufferOf(const std::shared_ptr<const Recording>& recording) {
        const auto [entry, isNew] = buffers.try_emplace(recording);
        if (!isNew) return entry->second;
        alGenBuffers(1, &entry->second);
        alBufferData(entry->second, recording->channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16,
                     recording->samples.data(), ALsizei(std::span(recording->samples).size_bytes()),
                     recording->sampleRate);
        return entry->second;
    }

    ALCdevice* device;
    ALCcontext* context;
    ALuint reverbSlot = 0, reverbEffect = 0;
    std::vector<Channel> channels;
    std::array<Channel*, VoiceCount> voices{};
    std::map<std::weak_ptr<const Recording>, ALuint, std::owner_less<>> buffers;
    std::mutex mutex;
    std::jthread tender;
};

// On a machine without sound the drivers print a page of complaints, where the mixer has one line to say.
ALCdevice* OpenDefaultQuietly() {
    const int errors = dup(STDERR_FILENO), nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
    dup2(nowhere, STDERR_FILENO);
    ALCdevice* device = alcOpenDevice(nullptr);
    dup2(errors, STDERR_FILENO);
    close(nowhere);
    close(errors);
    return device;
}

std::unique_ptr<OpenAlDevice> Open(ALCdevice* device, const ALCint* attributes) {
    if (!device) return nullptr;
    if (ALCcontext* context = alcCreateContext(device, attributes))
        return std::make_unique<OpenAlDevice>(device, context);
    alcCloseDevice(device);
    return nullptr;
}

}  // namespace

std::unique_ptr<SoundDevice> OpenSpeakers() {
    std::unique_ptr<OpenAlDevice> device = Open(OpenDefaultQuietly(), nullptr);
    if (device) device->TendInBackground();
    return device;
}

std::unique_ptr<OfflineDevice> OpenOfflineDevice() {
    constexpr ALCint Attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                                     ALC_STEREO_SOFT,
                                     ALC_FORMAT_TYPE_SOFT,
                                     ALC_FLOAT_SOFT,
                                     ALC_FREQUENCY,
                                     OfflineDevice::SampleRate,
                                     0};
    return Open(alcLoopbackOpenDeviceSOFT(nullptr), Attributes);
}

}  // namespace engine
