#include "engine/sound/Mixer.h"

#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/sound/Playback.h"
#include "engine/sound/ReverbZone.h"

namespace engine {
namespace {

constexpr float FaintestGain = 0.0005f;
constexpr float LowestPitch = 0.01f, HighestPitch = 4;
constexpr float ClaimOfAVoiceHeld = 1.2f;  // keeps two sounds of about one level from taking turns
constexpr float ReverbGlide = 0.4f;        // seconds from none to full

// Turns what is not a number into the low end, too.
float Within(float value, float low, float high) { return value > low ? std::min(value, high) : low; }

}  // namespace

Playback::~Playback() { LoseVoice(); }

void Playback::LoseVoice() {
    if (Mixer* mixer = ExistingService<Mixer>()) mixer->FreeVoice(*this, &SoundDevice::Stop);
}

Mixer::Mixer() : device(std::make_unique<SilentDevice>()), mixedUntil(Time::RealNow()) {
    volumes.fill(1);
    FindSpeakers();
    Device& machine = Service<Device>();
    machine.paused.Add<&Mixer::Pause>(this);
    machine.resumed.Add<&Mixer::Resume>(this);
    if (machine.IsPaused()) Pause();
}

Mixer::~Mixer() {
    Service<Device>().paused.Remove<&Mixer::Pause>(this);
    Service<Device>().resumed.Remove<&Mixer::Resume>(this);
}

void Mixer::UseDevice(std::unique_ptr<SoundDevice> other) {
    for (Playback* playback : voices)
        if (playback) playback->LoseVoice();
    device = std::move(other);
    reverb = {};
}

// They may be unplugged, and come back.
void Mixer::FindSpeakers() {
    if (Engine::Current().settings.headless || Time::RealNow() < nextSearch) return;
    if (device->IsLost()) UseDevice(std::make_unique<SilentDevice>());
    if (!Silent()) return;
    nextSearch = Time::RealNow() + SecondsBetweenSearches;
    if (std::unique_ptr<SoundDevice> speakers = OpenSpeakers()) UseDevice(std::move(speakers));
}

void Mixer::Pause() { device->SetPaused(true); }

// Frames may or may not have run meanwhile, so the next one counts for nothing.
void Mixer::Resume() {
    device->SetPaused(false);
    mixedUntil.reset();
}

void Mixer::Run(Stage stage) {
    if (stage != Stage::Sound || Service<Device>().IsPaused()) return;
    FindSpeakers();
    const double seconds = Time::RealNow() - mixedUntil.value_or(Time::RealNow());
    mixedUntil = Time::RealNow();
    FollowListener();
    audible.clear();
    std::erase(emitters, nullptr);
    for (const Ref<SoundEmitter>& emitter : emitters) Advance(*emitter, seconds);
    ShareOutVoices();
    FollowZones();
    device->Deliver();
}

void Mixer::FollowListener() {
    const Camera* camera = listener ? nullptr : Camera::Main();
    const Object* ear = camera ? &camera->Owner() : listener.Get();
    if (!ear) return;
    listenerPosition = ear->Position();
    listenerRotation = ear->Rotation();
}

void Mixer::Advance(SoundEmitter& emitter, double seconds) {
    emitter.BeforeMixing();
    if (!emitter.Owner().IsActiveInHierarchy()) emitter.playbacks.clear();
    if (emitter.playbacks.empty()) {
        emitter.lastDistance.reset();
        emitter.recedingSpeed = 0;
        return;
    }
    const VoiceSettings shared = SettingsOf(emitter);
    std::erase_if(emitter.playbacks, [&](const std::unique_ptr<Playback>& playback) {
        if (!playback->Advance(seconds * playback->settings.pitch)) {
            FreeVoice(*playback, &SoundDevice::RingOut);
            return true;
        }
        VoiceSettings settings = shared;
        settings.gain = Within(shared.gain * playback->Scale(), 0, 1);
        settings.wish = playback->Wish();
        if (settings.gain < FaintestGain) playback->LoseVoice();
        const bool hasVoice = playback->voice != Playback::NoVoice;
        if (!hasVoice) playback->settings = settings;
        if (settings.gain >= FaintestGain)
            audible.push_back({playback.get(), settings, settings.gain * (hasVoice ? ClaimOfAVoiceHeld : 1)});
        return false;
    });
}

VoiceSettings Mixer::SettingsOf(SoundEmitter& emitter) const {
    const Vec3 offset = glm::conjugate(listenerRotation) * (emitter.Owner().Position() - listenerPosition);
    const float distance = Within(glm::length(offset), 0, 1e9f);
    const float groupVolume = emitter.group == SoundGroup::Master ? 1 : Volume(emitter.group);
    const float blend = Within(emitter.spatialBlend, 0, 1);
    // What is within its smallest distance surrounds the listener.
    const float nearest = std::max({distance, emitter.minDistance, 0.01f});
    const bool isMusic = emitter.group == SoundGroup::Music || emitter.group == SoundGroup::Radio;
    return {.gain = Clamp01(emitter.volume) * emitter.GainAt(distance) * groupVolume * Volume(SoundGroup::Master),
            .pitch = Within(emitter.pitch * emitter.DopplerPitch(distance), LowestPitch, HighestPitch),
            .side = distance > 0 ? offset.x / nearest * blend : 0,
            .reverberates = blend > 0 && !isMusic,
            .fadesSlowly = isMusic};
}

void Mixer::ShareOutVoices() {
    if (audible.size() > voices.size()) {
        const auto firstUnheard = audible.begin() + std::ssize(voices);
        std::ranges::nth_element(audible, firstUnheard, std::greater(), &Candidate::claim);
        for (const Candidate& unheard : std::span(firstUnheard, audible.end())) {
            unheard.playback->LoseVoice();
            unheard.playback->settings = unheard.settings;
        }
        audible.erase(firstUnheard, audible.end());
    }
    for (const Candidate& candidate : audible) GiveVoice(candidate);
}

void Mixer::GiveVoice(const Candidate& candidate) {
    Playback& playback = *candidate.playback;
    if (playback.voice == Playback::NoVoice) {
        playback.voice = int(std::ranges::find(voices, nullptr) - voices.begin());
        voices[playback.voice] = &playback;
        playback.isNew = true;
    }
    if (std::exchange(playback.isNew, false)) {
        device->Start(playback.voice, playback.Begin(), candidate.settings);
    } else if (playback.settings != candidate.settings) {
        device->Adjust(playback.voice, candidate.settings);
    }
    playback.settings = candidate.settings;
}

void Mixer::FreeVoice(Playback& playback, void (SoundDevice::*end)(int)) {
    if (playback.voice == Playback::NoVoice) return;
    (*device.*end)(playback.voice);
    voices[std::exchange(playback.voice, Playback::NoVoice)] = nullptr;
}

void Mixer::FollowZones() {
    Reverb wanted{0, reverb.decaySeconds};
    for (const ReverbZone* zone : zones) {
        const float distance = glm::distance(zone->Owner().Position(), listenerPosition);
        const float nearness =
            distance <= zone->minDistance ? 1 : InverseLerp(zone->maxDistance, zone->minDistance, distance);
        const float strength = Clamp01(zone->strength) * nearness;
        if (strength > wanted.strength) wanted = {strength, zone->decaySeconds};
    }
    wanted.strength = MoveToward(reverb.strength, wanted.strength, Time::RealDelta() / ReverbGlide);
    if (wanted != reverb) device->SetReverb(reverb = wanted);
}

}  // namespace engine
