#include "game/backend/PendingDelivery.h"

#include "engine/assets/Preferences.h"
#include "engine/object/Json.h"
#include "game/backend/PF_Authentication.h"

namespace game {
namespace {

std::string Key() { return "PendingDelivery " + GetPfAuthentication().PlayFabId; }

}  // namespace

std::optional<MissionCompletedDataRequest> PendingDelivery::Get() {
    MissionCompletedDataRequest request;
    const std::string kept = Service<Preferences>().GetText(Key());
    if (kept.empty() || !FromJson(kept, request)) return std::nullopt;
    return request;
}

void PendingDelivery::Keep(const MissionCompletedDataRequest& request) {
    Service<Preferences>().SetText(Key(), ToJson(request));
}

void PendingDelivery::Forget() { Service<Preferences>().Delete(Key()); }

}  // namespace game
