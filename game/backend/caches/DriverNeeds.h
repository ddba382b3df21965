// What the driver's needs set going; records/rules/Needs.h has the rules by which they grow.
#pragma once

#include "engine/object/Object.h"
#include "records/rules/Needs.h"

namespace records {
enum class ViolationType;
}  // namespace records

namespace game {

/// A visit that satisfies a need.
struct NeedStop {
    const char* areaOnFoot;  // the tag of the areas that offer it to the driver on foot; null: one comes by truck
    Event<>&entered, &started, &exited;
    const char* reason;  // of the save, and the name under which it holds the truck
    const char *symbol = "", *offerKey = "", *visitKey = "";  // on the screens
};

struct NeedRow {
    Event<int>& warning;  // percent left
    const char* voice;    // the driver's, with each warning
    Event<>&failure, &met;
    ViolationType offence;
    const char *failReason, *itemReason;  // why the record was saved
    const char* places;                   // where it is met: their list in the map's data
    std::optional<NeedStop> stop;
};

const NeedRow& RowOf(DriverNeed need);
/// Null if the area is another.
const NeedStop* StopOnFootIn(std::string_view areaTag);

/// Sets it back, saves that under the given reason, and announces it.
void Satisfy(DriverNeed need, std::string_view reason);

}  // namespace game
