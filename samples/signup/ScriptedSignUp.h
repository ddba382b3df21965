// Takes a new player's place on the first-run screens: for scenes and tests that begin in the menu.
#pragma once

#include "engine/object/Object.h"
#include "records/catalogue/Places.h"
#include "records/player/ProfileStates.h"

namespace game {

/// Logs in as a guest, and creates a profile with the first character and logo on offer. Add it before the start-up.
class ScriptedSignUp final : public Component {
public:
    std::string playerName = "Robin";
    std::string companyName = "Northway";
    CityType home = CityType::Berlin;

private:
    void Enabled() override;
    Routine Answer(ProfileState state);
    void CreateProfile();
};

}  // namespace game
