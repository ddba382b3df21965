#include "game/backend/PendingDelivery.h"

#include "engine/assets/Preferences.h"
#include "engine/object/Json.h"
#include "game/backend/PF_Authentication.h"

namespace game {
namespace {

std::string Key() { return "PendingDelivery " + GetPfAuthentication().PlayFabId; }

void Store(const List<MissionCompletedDataRequest>& deliveries) {
    Preferences& preferences = Service<Preferences>();
    deliveries.empty() ? preferences.Delete(Key()) : preferences.SetText(Key(), ToJson(deliveries));
}

}  // namespace

List<MissionCompletedDataRequest> PendingDelivery::All() {
    const std::string kept = Service<Preferences>().GetText(Key());
    List<MissionCompletedDataRequest> deliveries;
    if (kept.empty() || FromJson(kept, deliveries)) return deliveries;
    // Earlier versions kept a single one.
    MissionCompletedDataRequest only;
    return FromJson(kept, only) ? List<MissionCompletedDataRequest>{only} : List<MissionCompletedDataRequest>();
}

bool PendingDelivery::Has(std::string_view missionId) {
    return std::ranges::any_of(All(), [=](const auto& delivery) { return delivery.MissionId == missionId; });
}

void PendingDelivery::Keep(const MissionCompletedDataRequest& request) {
    List<MissionCompletedDataRequest> deliveries = All();
    if (Has(request.MissionId)) return;
    deliveries.push_back(request);
    Store(deliveries);
}

void PendingDelivery::Forget(std::string_view missionId) {
    List<MissionCompletedDataRequest> deliveries = All();
    std::erase_if(deliveries, [=](const auto& delivery) { return delivery.MissionId == missionId; });
    Store(deliveries);
}

}  // namespace game
