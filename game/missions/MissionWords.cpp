#include "game/missions/MissionWords.h"

#include "engine/assets/Texts.h"

namespace game {

using namespace std::chrono;

std::string MissionWords::FromKey(const MissionData& mission) {
    if (mission.FromTargetType == FromTargetType::Special) return NameOf(mission.SpecialRoadType);
    return mission.FromTargetType == FromTargetType::VillageToCity ? NameOf(mission.FromVillage)
                                                                   : NameOf(mission.FromCity);
}

std::string MissionWords::TargetKey(const MissionData& mission) {
    if (mission.FromTargetType == FromTargetType::Special) return {};
    return mission.FromTargetType == FromTargetType::CityToVillage ? NameOf(mission.TargetVillage)
                                                                   : NameOf(mission.TargetCity);
}

std::string MissionWords::Route(const MissionData& mission) {
    Texts& texts = Service<Texts>();
    const std::string from = texts.GetOrBlank(FromKey(mission)), targetKey = TargetKey(mission);
    if (targetKey.empty()) return from;
    return texts.GetWith("mission_route", {{"{FROM}", from}, {"{TO}", texts.GetOrBlank(targetKey)}});
}

std::string MissionWords::Day(const VantTimeData& time) {
    return Service<Texts>().GetOrBlank(Concat("weekday_", weekday(floor<days>(time.ToDateTime())).iso_encoding()));
}

std::string MissionWords::Clock(const VantTimeData& time) {
    // The hour is stored as a fraction, and may lie a hair below its minute.
    const auto moment = round<seconds>(time.ToDateTime());
    const int minute = int(floor<minutes>(moment - floor<days>(moment)).count());
    return Concat(minute / 600, minute / 60 % 10, ":", minute % 60 / 10, minute % 10);
}

std::string MissionWords::Window(const MissionTimeData& times) {
    const VantTimeData &start = *times.deliveryStart, &end = *times.deliveryEnd;
    return Concat(Day(start), " ", Clock(start), " - ", Day(end), " ", Clock(end));
}

}  // namespace game
