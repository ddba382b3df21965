// What somebody who founds his company has typed and chosen so far. The device keeps it, for the backend hears of
// nothing before the end, and an interruption shall cost him nothing.
#pragma once

#include "engine/object/Object.h"
#include "records/Enumerations.h"
#include "records/Record.h"

namespace game {

using namespace engine;

ENUM(FoundingStep, Names, Country, City, Choices);

struct CompanyDraft {
    std::string DisplayName, CompanyName;
    CountryType Country = CountryType::None;
    CityType City = CityType::None;
    std::string CharacterId, FavoriteTuckId, CompanyLogoId;
    FoundingStep Step = FoundingStep::Names;
    FIELDS(CompanyDraft, DisplayName, CompanyName, Country, City, CharacterId, FavoriteTuckId, CompanyLogoId, Step)

    /// Empty if there is none.
    static CompanyDraft Kept();
    template <class T>
    static void Keep(T CompanyDraft::* what, const T& value) {
        CompanyDraft draft = Kept();
        draft.*what = value;
        draft.Write();
    }
    static void Forget();

    /// All but the names, for as long as the listener is enabled.
    static void KeepChoices(Component& listener);
    /// Shows the step at which he was interrupted, or else the first.
    static Routine GoOn();

private:
    void Write() const;
};

}  // namespace game
