#include "game/backend/caches/DriverNeeds.h"

#include "game/backend/caches/PF_Profile.h"
#include "game/core/events/GamePlay.h"
#include "game/core/events/PlayFab.h"
#include "records/catalogue/ViolationData.h"

namespace game {

using namespace Vant::Events;

// The events of a need that only its row names can be defined here.
const NeedRow& RowOf(DriverNeed need) {
    static const EnumTable<DriverNeed, NeedRow> rows({
        {.warning = GamePlay::HungerWarning,
         .voice = "driver_hungry",
         .failure = GamePlay::HungerFail,
         .met = PlayFab::OnHunger,
         .offence = ViolationType::Hunger,
         .failReason = "Hunger",
         .itemReason = "ITEM_HUNGER_CLASS",
         .places = "foodAreaSpawnPointList"},
        {.warning = GamePlay::SleepWarning,
         .voice = "driver_tired",
         .failure = GamePlay::SleepFail,
         .met = PlayFab::OnSleep,
         .offence = ViolationType::Sleepless,
         .failReason = "Rest",
         .itemReason = "ITEM_SLEEP_CLASS",
         .places = "restAreaSpawnPointList",
         .stop = NeedStop{nullptr, GamePlay::EnteredRest, GamePlay::StartedRest, GamePlay::ExitedRest, "RestArea",
                          "hotel", "stop_rest_start", "stop_resting"}},
        {.warning = GamePlay::ToiletWarning,
         .voice = "driver_toilet",
         .failure = GamePlay::ToiletFail,
         .met = PlayFab::OnToilet,
         .offence = ViolationType::Toilet,
         .failReason = "Toilet",
         .itemReason = "ITEM_TOILET_CLASS",
         .places = "toiletAreaSpawnPointList",
         .stop = NeedStop{"toiletArea", GamePlay::EnteredToilet, GamePlay::StartedToilet, GamePlay::ExitedToilet,
                          "ToiletArea", "wc", "stop_toilet_start", "stop_toilet"}},
    });
    return rows[need];
}

const NeedStop* StopOnFootIn(std::string_view areaTag) {
    for (const DriverNeed need : ValuesOf<DriverNeed>())
        if (const auto& stop = RowOf(need).stop; stop && stop->areaOnFoot && stop->areaOnFoot == areaTag) return &*stop;
    return nullptr;
}

void Satisfy(DriverNeed need, std::string_view reason) {
    (*GetPfProfile().profileGame).*NeedRules[need].level = 0;
    GetPfProfile().UpdateGameProfile(reason);
    RowOf(need).met.Raise();
}

}  // namespace game
