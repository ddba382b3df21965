// The first thing on the screen, and the gate that tells the start-up when it is over.
#pragma once

#include "engine/sound/AudioSource.h"
#include "game/core/Manager.h"
#include "game/core/PayloadEnums.h"
#include "game/ui/VantPanel.h"

namespace game {

/// Initialised when the animation has ended, with or without a connection.
class SplashManager final : public ManagerOf<SplashManager> {
public:
    void Init() override;

private:
    void Enabled() override;
    void OnCompleted() { initialized = true; }
    void OnConnectionStatusChanged(ConnectionStatus status);
    void OnRetried(ConnectionStatus status);

    bool isInternetAvailable = false;
    bool isSplashPlaying = false;
};

/// A road at dusk with five signs passing, then the logo. It plays from the moment it is enabled; a tap or
/// a key ends the wait for it.
class SplashAnimation : public VantPanel {
public:
    /// Clears the screen for the logo.
    void StartSplashAnimation();
    void SkipAnimation();
    void ActivateLogo() { finalLogo->SetActive(true); }

private:
    void Created() override;
    void Enabled() override;
    void Physics() override;
    void Frame() override;
    void ShowOpeningFrame();
    /// Each picture stays for `factor` physics steps.
    Routine PlayLogo(float factor);
    void ShowDownloadPanel() { _circle->SetActive(false); }
    void CloseDownloadPanel() { _circle->SetActive(isSplashAnimationFinished); }

    Ref<Button> skipButton;
    Ref<Image> VideoPanel, LogoPanel;
    Ref<Object> LogoPanelFade, _BGAnimPanel, _circle, _text, finalLogo, animLight;
    Ref<Object> software, art, product, ep, vant;
    std::vector<Ref<Object>> _particles;
    Ref<AudioSource> _splashAudioSource;
    std::string videoName, logoName;
    int videoPictures = 1;  // they repeat
    int videoCount = 120;
    int logoCount = 0;
    FIELDS(SplashAnimation, skipButton, VideoPanel, LogoPanel, LogoPanelFade, _BGAnimPanel, _circle, _text, finalLogo,
           animLight, software, art, product, ep, vant, _particles, _splashAudioSource, videoName, logoName,
           videoPictures, videoCount, logoCount)

    std::vector<Handle<Texture>> _imgSetVideo;
    std::vector<Handle<Texture>> _imgSet;
    bool isSplashAnimationFinished = false;
    int steps = 0;
    int nextFrame = 0;
};

}  // namespace game
