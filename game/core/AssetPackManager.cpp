#include "game/core/AssetPackManager.h"

#include "engine/assets/Assets.h"
#include "game/core/events/Splash.h"
#include "game/core/events/UIInitialize.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(AssetPackManager);

namespace {

constexpr float RetrySeconds = 3;
constexpr int PatientTicks = 10;

PackService& Packs() { return *Service<Kits>().packs; }

bool IsComplete(const PackReport& pack) { return pack.status == PackStatus::Completed; }

void DownloadAnew(const std::string& name) {
    Packs().Cancel(name);
    Packs().Remove(name);
    Packs().Download({name});
}

}  // namespace

void AssetPackManager::Enabled() {
    Listen<&AssetPackManager::DownloadInfo>(Packs().reported);
    Listen<&AssetPackManager::OnStates>(Packs().stateKnown);
    Listen<&AssetPackManager::OnStatesFailed>(Packs().stateFailed);
    Listen<&AssetPackManager::OnMobileDataAnswer>(Packs().mobileDataAnswered);
    Listen<&AssetPackManager::SplashAnimationCompleted>(Splash::SplashAnimationCompleted);
}

// The hub is fetched while the player reads the first screens.
void AssetPackManager::SplashAnimationCompleted() {
    isSplashAnimationFinished = true;
    Packs().Expect({"hub"});
}

void AssetPackManager::Init() {
    if (Packs().BuiltInComplete()) {
        AllAssetPackageDownloaded();
    } else {
        Packs().Download(packNames);
    }
    Start(CheckDownloadStatus());
    Start(PollUntilComplete());
}

void AssetPackManager::AllAssetPackageDownloaded() {
    if (std::exchange(initialized, true)) return;
    for (const std::string& name : packNames) {
        const std::filesystem::path folder = Packs().PathOf(name);
        if (!std::filesystem::exists(folder) || !Service<Assets>().Mount(folder))
            LOG_INFO("The pack ", name, " holds no assets.");
    }
}

// The service answers in the order of asking.
Task<AssetPackManager::PackStates> AssetPackManager::AskForStates() {
    Reply<PackStates> answer = openQuestions.emplace_back();
    Packs().State(packNames);
    co_return co_await answer;
}

void AssetPackManager::OnStates(const std::vector<PackReport>& states) {
    if (openQuestions.empty()) return;
    openQuestions.front().Give(states);
    openQuestions.pop_front();
}

void AssetPackManager::OnStatesFailed(const std::string& error) {
    LOG_WARNING("The state of the packs is unknown: ", error);
    if (openQuestions.empty()) return;
    openQuestions.front().Give(std::nullopt);
    openQuestions.pop_front();
}

Routine AssetPackManager::CheckDownloadStatus() {
    const PackStates states = co_await AskForStates();
    if (states && std::ranges::all_of(*states, IsComplete)) co_return;
    co_await Until([this] { return isSplashAnimationFinished; });
    if (!initialized) UIInitialize::ShowDownloadPanel.Raise();
}

Routine AssetPackManager::PollUntilComplete() {
    while (!totalPackageCount || std::ssize(downloadedPackageList) < *totalPackageCount) {
        co_await Seconds(1);
        const PackStates states = co_await AskForStates();
        if (!states) continue;
        totalPackageCount = static_cast<int>(states->size());
        for (const PackReport& pack : *states) {
            if (IsComplete(pack) && std::ranges::count(downloadedPackageList, pack.name) == 0)
                downloadedPackageList.push_back(pack.name);
        }
    }
    UIInitialize::CloseDownloadPanel.Raise();
    AllAssetPackageDownloaded();
}

void AssetPackManager::DownloadInfo(const PackReport& report) {
    if (report.status == PackStatus::Downloading) {
        downloadInfoBytesDownloaded = report.bytes;
        downloadInfoName = report.name;
        if (!std::exchange(downloadCheck, true)) Start(CheckAnyDownload());
    }
    UIInitialize::UpdateDownloadProgressBar.Raise(report);
    FollowUp(report);
}

void AssetPackManager::FollowUp(const PackReport& report) {
    LOG_TRACE("PACK STATUS => ", report.name, " ", NameOf(report.status), " ", report.bytes, "/", report.size);
    if (report.status == PackStatus::WaitingForWifi) Packs().AskMobileData();
    if (report.status == PackStatus::Unknown) LOG_ERROR("The pack ", report.name, " is unavailable for this app.");
    if (report.status == PackStatus::Failed) {
        LOG_WARNING("The download of the pack ", report.name, " failed: ", report.error);
        AfterReal(RetrySeconds, [name = report.name] { DownloadAnew(name); });
    }
}

void AssetPackManager::OnMobileDataAnswer(bool allowed) {
    if (!allowed) LOG_INFO("Request to use mobile data was denied.");
}

// Restarts a download whose bytes have stopped coming, once in a run.
Routine AssetPackManager::CheckAnyDownload() {
    std::optional<int64_t> lastBytes;
    for (int stillTicks = 0; stillTicks <= PatientTicks;) {
        co_await Seconds(1);
        if (initialized) co_return;
        stillTicks = lastBytes == downloadInfoBytesDownloaded ? stillTicks + 1 : 0;
        lastBytes = downloadInfoBytesDownloaded;
    }
    LOG_WARNING("The download of the pack ", downloadInfoName, " has stalled and begins again.");
    DownloadAnew(downloadInfoName);
}

}  // namespace game
