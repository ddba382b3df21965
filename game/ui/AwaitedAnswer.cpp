#include "game/ui/AwaitedAnswer.h"

#include "game/core/events/PlayFab.h"

namespace game {
namespace {

template <class Function>
void ForEachEnd(Function function) {
    using namespace Vant::Events;
    function(AwaitedAnswer::waitEnded);
    function(PlayFab::OnPlayFabError);
    function(PlayFab::OnPlayFabFunctionError);
    function(PlayFab::OnPlayFabFunctionContextError);
}

}  // namespace

void AwaitedAnswer::Await(std::function<void()> callback) {
    Settle();
    whenOver = std::move(callback);
    ForEachEnd([this](auto& event) { event.template Add<&AwaitedAnswer::End>(this); });
}

bool AwaitedAnswer::Settle() {
    if (!std::exchange(whenOver, nullptr)) return false;
    ForEachEnd([this](auto& event) { event.template Remove<&AwaitedAnswer::End>(this); });
    return true;
}

void AwaitedAnswer::End() {
    const std::function<void()> callback = whenOver;
    if (Settle()) callback();
}

}  // namespace game
