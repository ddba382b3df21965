#include "game/ui/layers/RoadAheadPanel.h"

#include "engine/assets/Texts.h"
#include "game/core/events/VantScene.h"
#include "game/ui/AwaitedAnswer.h"

namespace game {

REGISTER_COMPONENT(RoadAheadPanel);

namespace {

PackService& Packs() { return *Service<Kits>().packs; }

bool IsHere(const std::string& pack) { return !Packs().PathOf(pack).empty(); }

std::string Megabytes(int64_t bytes) { return Service<Texts>().numbers.Fixed(double(bytes) / 1e6, 1); }

}  // namespace

void RoadAheadPanel::Created() {
    VantPanel::Created();
    Instance.LastWins(this);
}

void RoadAheadPanel::Enabled() {
    Listen<&RoadAheadPanel::Stay>(backButton->onClick);
    Listen(Packs().reported, [this](const PackReport& report) {
        if (const auto pack = coming.find(report.name); pack != coming.end()) pack->second = report;
    });
    // Whoever wanted to set out may be gone with the old one.
    Listen(Vant::Events::VantScene::SceneLoadStarted, [this] {
        if (waiting.IsRunning()) Stay();
    });
}

void RoadAheadPanel::WhenHere(const std::vector<std::string>& packs, std::function<void()> setOut) {
    coming.clear();
    for (const std::string& pack : packs)
        if (!IsHere(pack)) coming[pack];
    if (coming.empty()) return setOut();
    const auto names = coming | std::views::keys;
    Packs().Download({names.begin(), names.end()});
    Restart(waiting, Await(std::move(setOut)));
}

Routine RoadAheadPanel::Await(std::function<void()> setOut) {
    PanelActivator::ActivePopUpWithEffect(canvasGroup);
    while (!std::ranges::all_of(coming | std::views::keys, IsHere)) {
        ShowProgress();
        co_await NextFrame();
    }
    PanelActivator::DeActivePopUpWithEffect(canvasGroup);
    waiting = {};  // the scene that he sets out to doesn't call him back
    setOut();
}

void RoadAheadPanel::ShowProgress() {
    int64_t here = 0, all = 0;
    for (const PackReport& pack : coming | std::views::values) {
        here += pack.bytes;
        all += pack.size;
    }
    explanationText->SetKey(Concat("road_ahead_", NameOf(Packs().Trouble())));
    progressBar->SetFill(all > 0 ? float(double(here) / double(all)) : 0);
    progressText->SetText(
        Service<Texts>().GetWith("road_ahead_progress", {{"{HERE}", Megabytes(here)}, {"{ALL}", Megabytes(all)}}));
}

void RoadAheadPanel::Stay() {
    waiting.Stop();
    for (const std::string& pack : coming | std::views::keys) Packs().Cancel(pack);
    PanelActivator::DeActivePopUpWithEffect(canvasGroup);
    AwaitedAnswer::waitEnded.Raise();  // some cover or choose ahead for a journey that is ordered
}

}  // namespace game
