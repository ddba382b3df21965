#include "game/ui/Consent.h"

#include "engine/assets/Preferences.h"
#include "engine/device/kits/Kits.h"

namespace game {

using namespace engine;

namespace {

constexpr char ConsentKey[] = "Consent";
constexpr char AgeRestrictedKey[] = "AgeRestricted";

}  // namespace

bool Consent::IsGiven() { return Service<Preferences>().GetInt(ConsentKey) == 1; }

void Consent::Set(bool given) {
    Service<Preferences>().SetInt(ConsentKey, given);
    TellKits();
}

void Consent::SetAgeRestricted(bool restricted) {
    Service<Preferences>().SetInt(AgeRestrictedKey, restricted);
    TellKits();
}

void Consent::TellKits() {
    const Preferences& preferences = Service<Preferences>();
    Kits& kits = Service<Kits>();
    const bool isChild = preferences.GetInt(AgeRestrictedKey) == 1;
    kits.ads->SetConsent(IsGiven());
    kits.analytics->SetConsent(IsGiven() && !isChild);
    if (preferences.Has(AgeRestrictedKey)) kits.ads->SetAgeRestricted(isChild);
}

}  // namespace game
