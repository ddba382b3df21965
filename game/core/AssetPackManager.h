// Sees to it that the map's three regions, which the app store delivers after the installation, are on the device.
#pragma once

#include "engine/device/kits/Kits.h"
#include "game/core/Manager.h"

namespace game {

class AssetPackManager final : public ManagerOf<AssetPackManager> {
public:
    static inline const std::vector<std::string> packNames{"GridScenesEurope", "GridScenesMiddleEast",
                                                           "GridScenesNorthAmerica"};

    /// Initialised when all packs are complete, however long that takes.
    void Init() override;

    // For the download panel
    std::optional<int> totalPackageCount;
    std::vector<std::string> downloadedPackageList;

private:
    using PackStates = std::optional<std::vector<PackReport>>;  // none: the service gave an error

    void Enabled() override;

    void AllAssetPackageDownloaded();
    void SplashAnimationCompleted();
    void DownloadInfo(const PackReport& report);
    void FollowUp(const PackReport& report);
    void OnMobileDataAnswer(bool allowed);

    Task<PackStates> AskForStates();
    void OnStates(const std::vector<PackReport>& states);
    void OnStatesFailed(const std::string& error);
    Routine CheckDownloadStatus();
    Routine PollUntilComplete();
    Routine CheckAnyDownload();

    std::deque<Reply<PackStates>> openQuestions;
    bool isSplashAnimationFinished = false;
    bool downloadCheck = false;               // the watchdog has been started
    int64_t downloadInfoBytesDownloaded = 0;  // of the latest report of a running download
    std::string downloadInfoName;
};

}  // namespace game
