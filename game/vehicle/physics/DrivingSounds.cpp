// What the controller's drivetrain and wheels are heard to do: reversing, rough ground, turbo and nitrous.
#include "game/core/events/UIGamePlay.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/physics/MTC_CreateAudioSource.h"

namespace game {

using namespace MTC_CreateAudioSource;

namespace {

constexpr float Step = Time::PhysicsStep;

void KeepPlaying(AudioSource& source) {
    if (!source.IsPlaying()) source.Play();
}

}  // namespace

void MTC_CarControllerV3::AddSoundSources() {
    Object& truck = Owner();
    reversingSound = NewAudioSource(truck, "Reverse Sound AudioSource", {5, 50, 0, reversegSound});
    windSound = NewAudioSource(truck, "Wind Sound AudioSource", {1, 10, 0, MTCSettings().windClip, true, true});
    brakeSound = NewAudioSource(truck, "Brake Sound AudioSource", {1, 10, 0, MTCSettings().brakeClip, true, true});
}

void MTC_CarControllerV3::ReversingSound() {
    if (gear != Reverse || IsHeld()) {
        reversingSound->Stop();
        reversingSound->volume = reversingSound->pitch = 0;
    } else if (!reversingSound->IsPlaying()) {
        Vant::Events::UIGamePlay::Reverse.Raise();
        reversingSound->Play();
        reversingSound->volume = Lerp(0, 1, speed / 10);
        reversingSound->pitch = 1;
    }
}

void MTC_CarControllerV3::OffroadSound() {
    if (!offroadAudioSource) return;
    offroadAudioSource->Owner().SetActive(offroadValue > 0 || sandValue > 0);
    offroadAudioSource->volume = Clamp01(RollingSpeed() / 50) * std::min(offroadValue, 1.0f);
}

void MTC_CarControllerV3::Turbo() {
    constexpr float FullBoost = 30;
    if (!turboSound) {
        turboSoundDistance = 0.4f;
        turboSound = NewAudioSource(Owner(), "Turbo Sound AudioSource",
                                    {turboSoundDistance, 10, 0, MTCSettings().turboClip, true, true});
        NewHighPassFilter(turboSound, 10000, 10);
    }
    const float wanted = FullBoost * Clamp01(std::pow(_gasInput(), 10.0f) + std::pow(engineRPM / maxEngineRPM, 10.0f));
    turboBoost = Lerp(turboBoost, wanted, Step * 10) * turboLevelMultiplier;
    turboSound->volume = Lerp(turboSound->volume, turboBoost / FullBoost, Step * 5);
    turboSound->pitch = Lerp(Clamp(turboSound->pitch, 2, 3), 2 * turboBoost / FullBoost, Step * 5);
}

void MTC_CarControllerV3::NOS() {
    const MTC_Settings& settings = MTCSettings();
    if (!NOSSound) NOSSound = NewAudioSource(Owner(), "NOS Sound AudioSource", {30, 50, 1, settings.NOSClip, true});
    if (!NOSSoundTwo)
        NOSSoundTwo = NewAudioSource(Owner(), "NOS Sound AudioSource Two", {30, 50, 1, settings.NOSClipTwo, true});
    if (!NOSSoundStart)
        NOSSoundStart = NewAudioSource(Owner(), "NOS Start Sound AudioSource", {5, 10, 0.7f, settings.NOSStartClip});
    if (!blowSound) blowSound = NewAudioSource(Owner(), "NOS Blow", {1, 10, 0.75f});

    if (!(boostInput > 1.5f && _gasInput() >= 0.8f && NoS > 3)) return;
    NoS -= NoSConsumption * Step;
    KeepPlaying(*NOSSound);
    KeepPlaying(*NOSSoundTwo);
    if (std::exchange(nosSet, false)) NOSSoundStart->Play();
}

}  // namespace game
