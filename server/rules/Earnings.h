// What deliveries are worth in money and experience, and what rising a level brings.
#pragma once

#include "server/rules/Call.h"

namespace server {

int LevelOf(const Call& call);
/// Adds experience with the rewards of the levels gained, and notes these in the result.
void GainExperience(Call& call, int experience, MissionCompletedDataResponse& result);
/// Of the character in use; 0 without that skill.
float CharacterBonus(Call& call, CharacterBoostType skill);

/// The figures of a mission that the player drove. Nothing is paid yet.
MissionCompletedDataResponse DrivenResult(Call& call, const Drive& drive, TrailerDeliveryType delivery);
/// The bare figures of a company job, before the driver's bonuses.
MissionCompletedDataResponse JobResult(const Call& call, const MissionData& job);
/// Credits money and experience. Fines were taken when they fell due and are only shown.
void PayOut(Call& call, MissionCompletedDataResponse& result);

/// Keeps one entry for each currency, and none for nothing.
void AddTo(List<Shared<VantCurrency>>& list, CurrencyCode code, int amount);

}  // namespace server
