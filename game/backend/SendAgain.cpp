#include "game/backend/SendAgain.h"

#include "game/backend/PlayFabManager.h"
#include "game/records/SaveTrouble.h"

namespace game {
namespace {

/// Before each further try. The first failure is often a single lost answer.
constexpr float repeatPauses[] = {0, 1, 3};  // seconds

/// Neither refused nor impossible.
bool IsWorthRepeating(const wire::TransportError& error) {
    return (error.StatusCode < 400 || error.StatusCode >= 500) && TroubleIn(error) == SaveTrouble::None;
}

}  // namespace

void SendAgainIfLost(std::function<void(ErrorHandler)> send, ErrorHandler onError, Patience patience, size_t failures) {
    send([=](const Shared<wire::TransportError>& error) {
        const bool isEnough = patience == Patience::Some && failures == std::size(repeatPauses);
        if (isEnough || !IsWorthRepeating(*error)) return onError(error);
        const auto again = [=] { SendAgainIfLost(send, onError, patience, failures + 1); };
        const float pause = repeatPauses[std::min(failures, std::size(repeatPauses) - 1)];
        pause > 0 ? void(PlayFabManager::Instance->AfterReal(pause, again)) : again();
    });
}

std::string NewOrderId() {
    static int count = 0;
    return Concat(Time::Utc().time_since_epoch().count(), "-", ++count);
}

}  // namespace game
