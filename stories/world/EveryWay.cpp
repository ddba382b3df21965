// Whether anybody waits on the road without a reason: among cars, a rig with a trailer makes all trips of a cell, by
// day, by night and in rain, and none of them may take twice as long as on empty roads. tools/every-way.sh has all
// cells driven, and makes a table of it.
//
// Each trip is a line: its kind, place and sky, its seconds among cars and alone, those that it stood among them, and
// how often it touched something among them and alone. Seconds before a red light don't count.
#include <cstdio>

#include "content/tables/Layers.h"
#include "content/world/Records.h"
#include "engine/physics/Body.h"
#include "game/backend/PlayerRecords.h"
#include "game/core/events/GamePlay.h"
#include "game/gameplay/GameplayManager.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/records/TruckProperties.h"
#include "game/vehicle/trailer/TrailerTruck.h"
#include "game/world/EnvironmentManagerGame.h"
#include "game/world/traffic/Traffic.h"
#include "stories/Calm.h"
#include "stories/driving/Driver.h"
#include "stories/hud/Roadside.h"
#include "stories/monkey/WayHome.h"
#include "stories/world/AmongCars.h"
#include "stories/world/Trips.h"

namespace stories {
namespace {

using namespace game;

struct Sky {
    const char* name;
    float hour;
    WeatherCondition weather;
};
constexpr Sky Skies[] = {{"day", 11, WeatherCondition::Sunny},
                         {"night", 23, WeatherCondition::Sunny},
                         {"rain", 14, WeatherCondition::Rainy}};

constexpr float Never = 999;  // seconds

class Drive : public Tracked {
public:
    explicit Drive(const Trip& trip) : trip(trip) {}

    /// From its start to its end, among so many cars.
    Routine Make(Robot& robot, int cars);

    float seconds = 0, stood = 0;
    int touches = 0;
    std::string worst;  // where and before whom it stood longest, or why it never came to its end

private:
    /// Once a frame; true when it is over.
    bool Watch();
    Routine Follow(Driver& driver) const;
    void NoteContact(const Collision&);

    const Trip& trip;
    float stands = 0, longestStand = 0;
    double lastLook = 0, lastContact = 0;
    bool isOver = true;
};

bool Drive::Watch() {
    constexpr float Longest = 200, Standing = 0.5f;  // seconds, km/h
    const float passed = float(Time::Now() - std::exchange(lastLook, Time::Now()));
    const bool isStanding = std::abs(Truck().speed) < Standing;
    if (!isStanding) stands = 0;
    if (isStanding && IsBeforeRedLight()) return false;
    seconds += passed;
    if (isStanding) stood += passed, stands += passed;
    const Vec3 here = Truck().Owner().Position();
    if (stands > longestStand) {
        longestStand = stands;
        worst = Concat("stands at ", int(here.x), " ", int(here.z), CarsAround(Rig(Truck())));
    }
    return isOver = isOver || seconds > Longest || trip.IsOverAt(here);
}

void Drive::NoteContact(const Collision& contact) {
    constexpr double SameKnock = 2;  // seconds
    if (isOver || contact.other.layer == content::Layer::Way) return;
    if (std::exchange(lastContact, Time::Now()) + SameKnock < Time::Now()) ++touches;
}

Routine Drive::Follow(Driver& driver) const {
    co_await driver.Travel(trip.goal);
    co_await driver.PullUpAt(Flat(trip.goal), {});
}

void KeepWell() {
    static const NeedLevels Fresh = PlayerDrive();
    static_cast<NeedLevels&>(PlayerDrive()) = Fresh;
    GameplayManager::Instance->inventoryTruck->inventoryTruckData->FuelLiter = 400;
}

Routine Drive::Make(Robot& robot, int cars) {
    constexpr float UntilCarsCome = 5, UntilItStands = 1;  // seconds
    constexpr int MostScreens = 5;                         // that want an answer on the way
    KeepWell();
    Vant::Events::GamePlay::UpdateNumberOfVehicle.Raise(cars);
    co_await SetDown({PresentCell().x, PresentCell().y}, trip.start);
    co_await Seconds(cars > 0 ? UntilCarsCome : UntilItStands);
    Truck().rigid->onCollisionStart.Add<&Drive::NoteContact>(this);
    Truck().scp->connectedTrailer->Owner().Get<Body>()->onCollisionStart.Add<&Drive::NoteContact>(this);
    lastLook = Time::Now();
    isOver = false;
    for (int screen = 0; screen < MostScreens && !isOver; ++screen) {
        try {
            co_await GoHome(robot);
            Driver driver(robot, trip.place);
            co_await driver.Run(Follow(driver), [this] { return Watch(); });
        } catch (const Miss& miss) {
            worst = Concat("gives up: ", miss.what());
            seconds = Never;
            isOver = true;
        }
    }
    isOver = true;
}

/// In that place alone, if there is one.
Routine EveryWay(Robot& robot, std::string cell, std::string place) {
    constexpr int Busy = 30;  // cars
    robot.Tolerate("");
    Service<CalmWatch>().rests = true;  // which would take a tenth of the time
    co_await ContinueCareer(robot);
    co_await robot.Await("the coupling", [] { return Truck().HasTrailer(); });
    co_await SetDown({cell[0] - '0', cell[2] - '0'}, {});
    const uint64_t seed = Engine::Current().settings.seed;
    Random dice(seed);
    bool allFree = true;
    for (size_t number = seed; const Trip& trip : TripsHere(dice)) {
        if (!place.empty() && trip.place != place) continue;
        const Sky& sky = Skies[number++ % std::size(Skies)];
        EnvironmentManagerGame::Instance->HoldWeather();
        EnvironmentManagerGame::Instance->ChangeWeather(sky.weather);
        EnvironmentManagerGame::Instance->SetHour(sky.hour);
        Drive alone(trip), among(trip);
        co_await alone.Make(robot, 0);
        co_await among.Make(robot, Busy);
        const bool isFree = alone.seconds < Never && among.seconds < 2 * alone.seconds;
        std::printf("%s\t%s\t%s\t%.0f\t%.0f\t%.0f\t%d\t%d\t%s\n", trip.kind.c_str(), trip.place.c_str(), sky.name,
                    among.seconds, alone.seconds, among.stood, among.touches, alone.touches, among.worst.c_str());
        std::fflush(stdout);
        allFree &= isFree;
        if (!isFree)
            Judge(false,
                  Concat(trip.kind, " ", trip.place, " (", sky.name, ") takes ", int(among.seconds), " s instead of ",
                         int(alone.seconds), ": it ", alone.seconds < Never ? among.worst : alone.worst));
    }
    if (allFree) Judge(true, "among cars no trip takes twice as long as alone");
}

Routine EveryWayOfBern(Robot& robot) { return EveryWay(robot, "2.4", "Bern"); }
STORY(EveryWayOfBern, "story-every-way", "Out of every gate of Bern, and into every yard", .profile = "career");

const bool EachCellIsAScene = [] {
    for (const std::string& cell : content::world::CellNames())
        Story::Register({.name = "ways-" + cell,
                         .purpose = Concat("Out of every gate of cell ", cell, ", and into every yard"),
                         .tell = [cell](Robot& robot) { return EveryWay(robot, cell, ""); },
                         .profile = "career"});
    return true;
}();

}  // namespace
}  // namespace stories
