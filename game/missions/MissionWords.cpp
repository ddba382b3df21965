#include "game/missions/MissionWords.h"

#include "engine/assets/Texts.h"
#include "game/ui/Figures.h"
#include "game/vehicle/Circumstances.h"

namespace game {

using namespace std::chrono;

namespace {

std::string TwoDigits(int number) { return Concat(number < 10 ? "0" : "", number); }

}  // namespace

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
    return Concat(TwoDigits(minute / 60), ":", TwoDigits(minute % 60));
}

std::string MissionWords::Window(const MissionTimeData& times) {
    const VantTimeData &start = *times.deliveryStart, &end = *times.deliveryEnd;
    return Concat(Day(start), " ", Clock(start), " - ", Day(end), " ", Clock(end));
}

std::string MissionWords::TimeTaken(int seconds) {
    const std::string withinHour = Concat(TwoDigits(seconds / 60 % 60), "m ", TwoDigits(seconds % 60), "s");
    return seconds < 3600 ? withinHour : Concat(TwoDigits(seconds / 3600), "h ", withinHour);
}

std::string MissionWords::Length(float metres) {
    return Figures::Distance(std::floor(metres / 1000), PlayerGeneralSettings().SpeedUnit);
}

}  // namespace game
