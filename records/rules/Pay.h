// What a mission pays before any bonus, and what giving it up costs. Offers, the pause and the backend all ask here.
#pragma once

#include "records/catalogue/ContentRules.h"
#include "records/catalogue/ContentWorld.h"
#include "records/player/Profile.h"

namespace records {

/// Cut towards zero. Backend and screens reckon in the same single precision.
inline int ShareOf(int amount, float share) { return int(float(amount) * share); }

/// What missions of a kind are paid in, cash first. Null for drives that aren't paid.
const List<Shared<MissionCurrency>>* CurrenciesOf(const ContentMissionRule& rules, MissionType kind);

/// What a trailer's cargo is worth in the hands of one player.
struct CargoWorth {
    float value = 0;
    int weight = 0;
};

/// None if the tables lack the trailer, its talent or the player's level of it.
std::optional<CargoWorth> WorthOf(std::string_view trailerItemId, const ContentTrailer& trailers,
                                  const ContentTalent& talents, const ProfileTalent& learnt);

int BasePay(CargoWorth cargo, const MissionCurrency& currency, float distanceMeter);

/// In cash, at the quick missions' rate for every kind. None if those aren't paid in cash.
std::optional<int> CancelFee(const ContentMissionRule& rules, const ContentGamePlay& gamePlay, float distanceMeter);

}  // namespace records
