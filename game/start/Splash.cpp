#include "game/start/Splash.h"

#include "engine/device/Input.h"
#include "game/core/events/Connection.h"
#include "game/core/events/Splash.h"
#include "game/core/events/UIInitialize.h"

namespace game {

namespace Events = Vant::Events;

REGISTER_COMPONENT(SplashManager);
REGISTER_COMPONENT(SplashAnimation);

namespace {

constexpr int FrameOfLogo = 85;

}  // namespace

void SplashManager::Enabled() {
    Listen<&SplashManager::OnCompleted>(Events::Splash::SplashAnimationCompleted);
    Listen<&SplashManager::OnConnectionStatusChanged>(Events::Connection::OnConnectionStatusChanged);
    Listen<&SplashManager::OnRetried>(Events::Connection::OnFakeConnectionCoroutineCompleted);
}

void SplashManager::Init() {
    if (isInternetAvailable && !std::exchange(isSplashPlaying, true)) Events::Splash::StartSplashAnimation.Raise();
}

void SplashManager::OnConnectionStatusChanged(ConnectionStatus status) {
    isInternetAvailable = status == ConnectionStatus::Reachable;
    Init();
}

void SplashManager::OnRetried(ConnectionStatus status) {
    if (status == ConnectionStatus::Reachable) OnConnectionStatusChanged(status);
}

void SplashAnimation::Created() {
    VantPanel::Created();
    for (int frame = 0; frame < videoCount; ++frame)
        _imgSetVideo.emplace_back(Concat(videoName, frame % videoPictures));
    for (int frame = 0; frame < logoCount; ++frame) _imgSet.emplace_back(Concat(logoName, frame));
}

void SplashAnimation::Enabled() {
    Listen<&SplashAnimation::StartSplashAnimation>(Events::Splash::StartSplashAnimation);
    Listen<&SplashAnimation::ShowDownloadPanel>(Events::UIInitialize::ShowDownloadPanel);
    Listen<&SplashAnimation::CloseDownloadPanel>(Events::UIInitialize::CloseDownloadPanel);
    Listen<&SplashAnimation::SkipAnimation>(skipButton->onClick);
}

// A connection that comes late finds the logo standing already, and leaves it.
void SplashAnimation::StartSplashAnimation() {
    if (nextFrame > FrameOfLogo) return;
    for (const Ref<Object>& part : {_circle, _text, _BGAnimPanel, animLight, finalLogo}) part->SetActive(false);
    for (const Ref<Object>& particle : _particles) particle->SetActive(false);
}

void SplashAnimation::SkipAnimation() {
    if (!std::exchange(isSplashAnimationFinished, true)) Events::Splash::SplashAnimationCompleted.Raise();
}

void SplashAnimation::Frame() {
    for (const Key key : {Key::Space, Key::Enter, Key::Escape})
        if (Service<Input>().WasPressed(key)) SkipAnimation();
}

// Four pictures in ten steps: at the second, fourth, sixth and eighth.
void SplashAnimation::Physics() {
    steps = (steps + 1) % 10;
    if (steps != 0 && steps % 2 == 0 && nextFrame < videoCount) ShowOpeningFrame();
}

void SplashAnimation::ShowOpeningFrame() {
    const int frame = nextFrame++;
    if (_imgSetVideo[frame]) VideoPanel->SetPicture(_imgSetVideo[frame]);
    for (const auto& [at, caption] : {std::pair(1, software), {30, art}, {60, product}, {85, ep}, {104, vant}})
        if (frame == at) caption->SetActive(true);
    if (frame == 1) _splashAudioSource->Play();
    if (frame == FrameOfLogo) Start(PlayLogo(1.5f));
    if (nextFrame == videoCount) VideoPanel->Owner().SetActive(false);
}

// By the clock, so that a slow device skips pictures and does not keep its player waiting.
Routine SplashAnimation::PlayLogo(float factor) {
    const double start = Time::Now();
    LogoPanel->Owner().SetActive(true);
    LogoPanelFade->SetActive(true);
    for (int frame = 0; frame < logoCount; ++frame) {
        LogoPanel->SetPicture(_imgSet[frame]);
        while (Time::Now() < start + (frame + 1) * factor * Time::PhysicsStep) co_await NextFrame();
        if (frame == 1) {
            for (const Ref<Object>& particle : _particles) particle->SetActive(true);
            ActivateLogo();
        }
        if (frame == 23) _BGAnimPanel->SetActive(true);
        if (frame == 46) animLight->SetActive(true);
    }
    co_await Seconds(42 * Time::PhysicsStep);
    _circle->SetActive(true);
    _text->SetActive(true);
    co_await RealSeconds(0.1f);
    SkipAnimation();
}

}  // namespace game
