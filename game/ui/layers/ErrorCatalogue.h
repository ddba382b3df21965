// Every error pop-up: the event that raises it, what it says, and what Yes does.
#pragma once

#include <span>
#include <variant>

#include "engine/object/Event.h"
#include "records/player/CompanyItems.h"

namespace game {

enum class YesStep {
    Guard,  // closes, and locks Yes for two seconds
    Close,
    Shop,
    DiamondTab,
    CashTab,
    TruckPass,
    DriverDetails,
    DriversOffice,  // a page of his details
    DriversTruck,   // likewise
    Showroom,
};

/// An event with a payload gets a sub-header; a row with steps gets Yes and No instead of one button.
struct ErrorRow {
    std::variant<Event<>*, Event<std::string>*, Event<Shared<InventoryCompanyDriver>>*> event;
    const char* icon;
    const char* headerKey;
    const char* explanationKey;
    std::vector<YesStep> yes;
};

std::span<const ErrorRow> ErrorCatalogue();
/// What the three errors of the backend show.
const ErrorRow& BackendErrorRow();
/// For a refusal, by the backend's word for it: the same, unless trying again can't help.
const ErrorRow& RefusalRow(std::string_view word);

}  // namespace game
