#include "samples/signup/ScriptedSignUp.h"

#include "game/backend/caches/PF_Authentication.h"
#include "game/backend/caches/PF_Profile.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UIInitialize.h"
#include "game/economy/PF_Economy.h"

namespace game {

using namespace Vant::Events;

void ScriptedSignUp::Enabled() { Listen<&ScriptedSignUp::Answer>(PlayFab::OnInitialized); }

Routine ScriptedSignUp::Answer(ProfileState state) {
    co_await NextFrame();
    if (state == ProfileState::None || state == ProfileState::Login) UIInitialize::LoginWithGuest.Raise();
    if (state == ProfileState::Create) CreateProfile();
}

void ScriptedSignUp::CreateProfile() {
    GetPfAuthentication().DisplayName = playerName;
    ProfileGeneral& general = *GetPfProfile().profileGeneral;
    general.CompanyName = companyName;
    general.CharacterId = GetPfEconomy().characterCreateList.at(0)->First()->ItemId;
    general.CompanyLogoId = GetPfEconomy().companyLogoList.at(0)->First()->ItemId;
    general.FavoriteTuckId = GetPfEconomy().truckList.at(0)->First()->ItemId;
    GetPfProfile().profileGame->CurrentCity = GetPfProfile().profileGame->CurrentGarage = home;
    UIInitialize::CreateProfile.Raise();
}

}  // namespace game
