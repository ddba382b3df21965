// What the player has allowed ads and analytics to do. It is kept on the device, and the kits hear it at every start.
#pragma once

namespace game::Consent {

/// False until the player has agreed.
bool IsGiven();
void Set(bool given);

/// Only this answer is kept, never the date of birth.
void SetAgeRestricted(bool restricted);

void TellKits();

}  // namespace game::Consent
