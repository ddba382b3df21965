#include "game/ui/Consent.h"

#include "engine/assets/Preferences.h"
#include "engine/device/kits/Kits.h"

namespace game {

using namespace engine;

namespace {

constexpr char consentKey[] = "Consent";
constexpr char ageRestrictedKey[] = "AgeRestricted";

}  // namespace

bool Consent::IsGiven() { return Service<Preferences>().GetInt(consentKey) == 1; }

void Consent::Set(bool given) {
    Service<Preferences>().SetInt(consentKey, given);
    TellKits();
}

void Consent::SetAgeRestricted(bool restricted) {
    Service<Preferences>().SetInt(ageRestrictedKey, restricted);
    TellKits();
}

void Consent::TellKits() {
    const Preferences& preferences = Service<Preferences>();
    Kits& kits = Service<Kits>();
    const bool isChild = preferences.GetInt(ageRestrictedKey) == 1;
    kits.ads->SetConsent(IsGiven());
    kits.analytics->SetConsent(IsGiven() && !isChild);
    if (preferences.Has(ageRestrictedKey)) kits.ads->SetAgeRestricted(isChild);
}

}  // namespace game
