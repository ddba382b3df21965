// How the screens name a mission's places, times and length.
#pragma once

#include "records/player/MissionOffers.h"

namespace game::MissionWords {

/// Text keys. A special mission has only a start: its road.
std::string FromKey(const MissionData& mission);
std::string TargetKey(const MissionData& mission);
/// "Bern to Venice", or the road's name.
std::string Route(const MissionData& mission);

/// Which trucks may drive where it begins, and how the player gets one there.
std::string WhyLocked(const MissionData& offer);

/// "Tue".
std::string Day(const VantTimeData& time);
/// "Tue 08:00 - Wed 14:30".
std::string Window(const MissionTimeData& times);
/// "59m 59s", "01h 02m 03s".
std::string TimeTaken(int seconds);
/// In whole kilometres, or the miles that those make.
std::string Length(float metres);

}  // namespace game::MissionWords
