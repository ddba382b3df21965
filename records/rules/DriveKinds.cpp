#include "records/rules/DriveKinds.h"

#include <algorithm>

namespace records {

const DriveKind& KindOfDrive(MissionType kind) {
    using enum MissionType;
    static constexpr std::pair<MissionType, DriveKind> Kinds[] = {
        {None, {}},
        {FreeDrive, {}},
        {QuickMission, {.isTruckLent = true, .leavesNoTrace = true, .needsGrow = true, .needsShow = true}},
        {CareerMission,
         {.canBeContinued = true, .followsCities = true, .needsGrow = true, .needsShow = true, .getsDirty = true}},
        {SpecialMission, {.canBeContinued = true, .needsShow = true}},
        {OnlineMission, {.leavesNoTrace = true}},
    };
    const auto* known = std::ranges::find(Kinds, kind, &std::pair<MissionType, DriveKind>::first);
    return (known == std::end(Kinds) ? Kinds : known)->second;
}

}  // namespace records
