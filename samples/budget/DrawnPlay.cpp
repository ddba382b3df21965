#include "samples/budget/DrawnPlay.h"

#include "engine/object/Session.h"
#include "engine/render/Rendering.h"
#include "game/cameras/CameraManager.h"
#include "game/ui/layers/LoadingPanel.h"

namespace samples {
namespace {

using namespace game;

bool Covers(const Ref<Object>& cover) {
    return cover && cover->IsActiveInHierarchy() && cover->Get<UIGroup>()->opacity == 1;
}

bool IsCovered() {
    const auto& cameras = CameraManager::Instance;
    const LoadingPanel* loading = FindFirst<LoadingPanel>();
    return (loading && loading->Owner().Get<UIGroup>()->opacity > 0) ||
           (cameras && (Covers(cameras->loadingPanel) || Covers(cameras->gridLoadingPanel)));
}

}  // namespace

DrawnPlay::DrawnPlay() : size(Engine::Current().settings.width, Engine::Current().settings.height) {
    EngineSettings& settings = Engine::Current().settings;
    std::tie(settings.width, settings.height) = std::pair(320, 180);  // the driver's share is not judged
    Service<Rendering>().drawsUnseen = true;
    while (Service<Rendering>().BuildAhead() < 1) {
    }  // as the loading screen before it would have done
    Service<FrameMeter>().onFrame = [this](const FrameTake& frame) { Take(frame); };
}

DrawnPlay::~DrawnPlay() {
    Enter("");
    Service<FrameMeter>().onFrame = {};
    Service<Rendering>().drawsUnseen = false;
    std::tie(Engine::Current().settings.width, Engine::Current().settings.height) = size;
}

void DrawnPlay::Enter(std::string name) {
    if (!part.empty()) Report(Concat("drawn.", part, ".longest_in_", longest.Longest()), longest.Milliseconds(), "ms");
    longest = {};
    part = std::move(name);
}

void DrawnPlay::Take(const FrameTake& frame) {
    // While the first frame after a loading screen is made, the player still sees that.
    const bool isSeen = !std::exchange(wasCovered, IsCovered()) && !wasCovered;
    if (part.empty() || !isSeen) return;
    if (frame.Milliseconds() > longest.Milliseconds()) longest = frame;
    longestOfAll = std::max(longestOfAll, frame.Milliseconds());
}

}  // namespace samples
