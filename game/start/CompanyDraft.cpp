#include "game/start/CompanyDraft.h"

#include "engine/assets/Preferences.h"
#include "engine/assets/SceneLoader.h"
#include "engine/device/Device.h"
#include "game/backend/PlayerRecords.h"
#include "game/backend/caches/PF_Authentication.h"
#include "game/core/events/UIInitialize.h"
#include "game/economy/PF_Content.h"
#include "game/start/Pickers.h"
#include "records/rules/PlainText.h"

namespace game {

using namespace Vant::Events::UIInitialize;

namespace {

constexpr const char* DraftKey = "CompanyDraft";

bool IsInPlay(CityType city) { return std::ranges::count(GetPfContent().contentAllCity->cityTypeList, city) > 0; }

}  // namespace

CompanyDraft CompanyDraft::Kept() {
    CompanyDraft draft;
    // Of one that is damaged or names what is no more, the beginning is still worth having.
    (void)ReadInto(&draft, KindOf<CompanyDraft>(), Service<Preferences>().ViewText(DraftKey));
    return draft;
}

void CompanyDraft::Write() const { Service<Preferences>().SetText(DraftKey, ToJson(*this)); }

void CompanyDraft::Forget() { Service<Preferences>().Delete(DraftKey); }

void CompanyDraft::KeepChoices(Component& listener) {
    const auto keep = [&listener](auto& event, auto what) {
        listener.Listen(event, [what](const auto& choice) { Keep(what, choice); });
    };
    keep(CitySelected, &CompanyDraft::City);
    keep(SelectFirstGarage, &CompanyDraft::City);
    keep(CharacterSelected, &CompanyDraft::CharacterId);
    keep(TruckSelected, &CompanyDraft::FavoriteTuckId);
    keep(CompanyLogoSelected, &CompanyDraft::CompanyLogoId);

    listener.Listen(CountrySelected, [](CountryType country) {
        CompanyDraft draft = Kept();
        draft.Country = country;
        draft.City = CityType::None;
        draft.Write();
    });
    listener.Listen(ShowCountrySelectionPanel, [] { Keep(&CompanyDraft::Step, FoundingStep::Country); });
    listener.Listen(ShowCitySelectionPanel, [] { Keep(&CompanyDraft::Step, FoundingStep::City); });
    listener.Listen(ShowCreateProfileSelectionPanel, [] { Keep(&CompanyDraft::Step, FoundingStep::Choices); });
    // From the last step no way leads back to names and home but this one: to leave, and to begin anew.
    listener.Listen(Service<Device>().wentBackFromRoot, [] { Keep(&CompanyDraft::Step, FoundingStep::Names); });
}

Routine CompanyDraft::GoOn() {
    const CompanyDraft draft = Kept();  // the screens soon note anew what they show
    // The first garage shows what was chosen, and is still on its way.
    if (draft.Step == FoundingStep::Choices) co_await Until([] { return !Service<SceneLoader>().IsBusy(); });

    const auto takeUp = [](auto& choice, const std::string& kept) {
        if (!kept.empty()) choice = kept;
    };
    PF_Authentication& account = GetPfAuthentication();
    ProfileGeneral& general = PlayerProfile();
    takeUp(account.DisplayName, draft.DisplayName);
    takeUp(general.CompanyName, draft.CompanyName);
    takeUp(general.CharacterId, draft.CharacterId);
    takeUp(general.FavoriteTuckId, draft.FavoriteTuckId);
    takeUp(general.CompanyLogoId, draft.CompanyLogoId);

    ShowCreateProfilePanel.Raise();
    const bool hasNames = HasLengthOfName(account.DisplayName) && HasLengthOfName(general.CompanyName);
    if (draft.Step == FoundingStep::Names || !hasNames) co_return;

    const bool hasCity = draft.Step >= FoundingStep::City && IsInPlay(draft.City);
    if (draft.Step == FoundingStep::Choices && hasCity) co_return SettleIn(draft.City);

    ShowFirstGarageMapPanel.Raise();
    if (hasCity) {
        SelectFirstGarage.Raise(draft.City);
        CitySelected.Raise(draft.City);
    } else if (draft.Step == FoundingStep::City && Kept().Country == draft.Country) {  // the list has found it again
        ShowCitySelectionPanel.Raise(draft.Country);
    }
}

}  // namespace game
