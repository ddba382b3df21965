// `budget`: what the game may cost, measured while the robot plays it. The report takes the long measures, too.
#include "engine/object/Random.h"
#include "engine/object/Scene.h"
#include "engine/render/Rendering.h"
#include "game/cameras/QualityManager.h"
#include "game/core/events/GamePlay.h"
#include "game/start/Splash.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/world/EnvironmentManagerGame.h"
#include "game/world/cells/GridSpawnPoints.h"
#include "samples/budget/ChipBill.h"
#include "samples/budget/DrawnPlay.h"
#include "samples/cells/CellRig.h"
#include "stories/Calm.h"
#include "stories/garage/Garage.h"
#include "stories/hub/Hub.h"
#include "stories/hud/Roadside.h"
#include "stories/map/OnTheMap.h"
#include "stories/world/AmongCars.h"

namespace samples {
namespace {

using namespace game;
using namespace stories;

// The bounds. Draws and triangles are those of the world; screens and textures come on top.
constexpr FrameCost::Share OnTheRoad{170, 200'000}, InTown{220, 250'000};
constexpr double MostBareSteps = 4;    // a step of the whole game, without drawing, in steps of a bare rig
constexpr double LongestFrame = 33;    // ms of the main thread outside OpenGL
constexpr double MostMegabytes = 500;  // of the process in a drive, without a window
constexpr double MostGrowth = 1.05;    // of that after twenty drives
constexpr double LongestStart = 2;     // seconds from start to hub, after the splash
// Of a phone's graphics chip, for a frame at the quality that most begin with.
constexpr glm::ivec2 PhoneScreen{2400, 1080};
constexpr ChipBill MostOfChip{.targetMegabytes = 70, .uploadMegabytes = 2, .uploads = 40, .millionPixels = 12};
constexpr size_t MostPrograms = 90, MostProgramsOfTwoLevels = 110;  // for all views together
// Of these something happens that asks for memory: a button plays its trick, or a car comes, goes or begins to sound.
constexpr double MostBusyInHub = 0.03, MostBusyInDrive = 0.1;

constexpr Vec2 OnTheHighway{1815, 580}, InTheStreets{1625, 3375};
constexpr Vec3 BeyondTown{1100, 0, 3850};

using Frames = std::vector<FrameTake>;

/// The robot and its watch sleep meanwhile, so that they take no part in them.
Task<Frames> TakeFrames(size_t count) {
    Frames frames;
    frames.reserve(count);
    Service<CalmWatch>().rests = true;
    Service<FrameMeter>().onFrame = [&](const FrameTake& frame) {
        if (frames.size() < count) frames.push_back(frame);
    };
    co_await Until([&] { return frames.size() == count; });
    Service<FrameMeter>().onFrame = {};
    Service<CalmWatch>().rests = false;
    co_return frames;
}

double MedianMilliseconds(Frames frames) {
    const auto middle = frames.begin() + std::ptrdiff_t(frames.size() / 2);
    std::ranges::nth_element(frames, middle, {}, &FrameTake::Milliseconds);
    return middle->Milliseconds();
}

void JudgeAllocations(std::string where, const Frames& frames, double mostBusy) {
    const auto busy =
        double(std::ranges::count_if(frames, [](const FrameTake& frame) { return frame.allocations > 0; }));
    Report(where + ".frames_with_allocations", 100 * busy / double(frames.size()), "%");
    Judge(busy <= mostBusy * double(frames.size()), Concat("a steady frame of the ", where, " asks for no memory"));
}

/// In a drive that has just begun, once all is gone that only its loading screen needed.
Task<double> Megabytes() {
    co_await Seconds(3);
    std::ifstream file("/proc/self/statm");
    double whole = 0, resident = 0;
    file >> whole >> resident;
    const double bytes = resident * double(sysconf(_SC_PAGESIZE));
    co_return bytes / 1e6;
}

/// In the quality that most begin with, and in no weather but what it is told.
Routine EnterDrive(Robot& robot) {
    co_await ContinueCareer(robot);
    QualityManager::Instance->SetQuality(QualityType::Normal);
    EnvironmentManagerGame::Instance->HoldWeather();
}

/// Where the same cars come by each time, whatever the dice have brought before.
Routine StandOn(Vec2 place) {
    Dice() = Random();
    co_await JoinLane(place, 0);
}

// The start

/// From the end of the splash until the hub answers to a finger. All threads count as if they took turns.
Task<double> WaitForHub(Robot& robot) {
    std::clock_t before = std::clock();
    co_await robot.Restart(Robot::Then::GoOn);
    double waited = 0, splash = 0;
    Service<FrameMeter>().onFrame = [&](const FrameTake&) {
        const std::clock_t now = std::clock();
        waited += std::max<double>(double(now - std::exchange(before, now)) / CLOCKS_PER_SEC, Time::PhysicsStep);
        if (splash == 0 && SplashManager::Instance && SplashManager::Instance->IsInitialized()) splash = waited;
    };
    co_await robot.Await("the hub", [&] { return IsBackInHub(robot); });
    Service<FrameMeter>().onFrame = {};
    Report("start.splash", splash, "s");
    Report("start.hub", waited, "s");
    co_return waited - splash;
}

Routine JudgeStart(Robot& robot) {
    constexpr int Tries = 3;  // the machine may be busy
    double shortest = INFINITY;
    for (int left = Tries; left > 0 && shortest > LongestStart; --left)
        shortest = std::min(shortest, co_await WaitForHub(robot));
    Judge(shortest <= LongestStart, "a returning player is soon in the hub");
}

// The picture

struct Views {
    void Add() {
        const FrameCost cost = Service<Rendering>().Count();
        const FrameCost::Share all = cost.Total(), inTextures = Service<Rendering>().CostOfTextures();
        const FrameCost::Share& onScreens = cost[Pass::Screens];
        Raise(textures, inTextures);
        Raise(screens, onScreens);
        Raise(world, {all.draws - inTextures.draws - onScreens.draws,
                      all.triangles - inTextures.triangles - onScreens.triangles});
    }

    void JudgeBy(const FrameCost::Share& bound, std::string where) const {
        for (const auto& [what, share] : {std::pair("", world), {"textures.", textures}, {"screens.", screens}}) {
            Report(Concat(where, '.', what, "draws"), share.draws, "calls");
            Report(Concat(where, '.', what, "triangles"), double(share.triangles), "triangles");
        }
        Judge(world.draws <= bound.draws && world.triangles <= bound.triangles,
              Concat("the views of the ", where, " keep their budget"));
    }

    static void Raise(FrameCost::Share& most, const FrameCost::Share& share) {
        most = {std::max(most.draws, share.draws), std::max(most.triangles, share.triangles)};
    }

    FrameCost::Share world, textures, screens;
};

/// Along a highway and through a town, in a rainy night and, for the report, by day.
Routine JudgeViews(Robot& robot) {
    constexpr double Between = 1;  // seconds
    Views road, town;
    for (const bool byNight : {true, false}) {
        if (!byNight && !Service<Session>().reporting) break;
        EnvironmentManagerGame::Instance->SetHour(byNight ? 22 : 12);
        EnvironmentManagerGame::Instance->ChangeWeather(byNight ? WeatherCondition::Rainy : WeatherCondition::Sunny);
        co_await StandOn(OnTheHighway);
        const GridSpawnPoints& cell = *FindFirst<GridSpawnPoints>();
        double next = Time::Now();
        co_await Cruise(robot, BeyondTown, [&] {
            const Vec3 place = Truck().Owner().Position();
            if (Time::Now() > next) {
                (CellVisit::IsInTown(cell, place) ? town : road).Add();
                next = Time::Now() + Between;
            }
            return place.z > 3480;
        });
    }
    road.JudgeBy(OnTheRoad, "road");
    town.JudgeBy(InTown, "town");
}

struct ChipView {
    const char* name;
    Vec2 place;
    VantCameraType camera;
    float hour;
    WeatherCondition weather;
};

// In the cab the rain on its panes takes most. If it were heavy, lightning would add to that at any moment.
constexpr ChipView ChipViews[] = {{"road", OnTheHighway, VantCameraType::TPS, 12, WeatherCondition::Sunny},
                                  {"town", InTheStreets, VantCameraType::TPS, 12, WeatherCondition::Sunny},
                                  {"rainy_night", OnTheHighway, VantCameraType::TPS, 22, WeatherCondition::LightRainy},
                                  {"cab", OnTheHighway, VantCameraType::Inside, 22, WeatherCondition::LightRainy}};

Routine ShowView(Robot& robot, const ChipView& view) {
    constexpr float UntilAllIsDry = 15;  // seconds
    EnvironmentManagerGame::Instance->SetHour(view.hour);
    EnvironmentManagerGame::Instance->ChangeWeather(view.weather);
    co_await Seconds(UntilAllIsDry);
    co_await StandOn(view.place);
    co_await LookThrough(robot, view.camera);
}

/// What four typical views take of a phone's chip.
Routine JudgeChip(Robot& robot) {
    constexpr int FramesOfRound = 6;  // after which mirrors and map have all had their turns
    ChipMeter meter(PhoneScreen);
    for (const ChipView& view : ChipViews) {
        co_await ShowView(robot, view);
        meter.Take();  // uploads what is new
        ChipBill most;
        for (int frame = 0; frame < FramesOfRound; ++frame) {
            co_await NextFrame();
            most = most.WorseOf(meter.Take());
        }
        Report(Concat("chip.", view.name, ".targets"), most.targetMegabytes, "MB");
        Report(Concat("chip.", view.name, ".pixels"), most.millionPixels, "million");
        Report(Concat("chip.", view.name, ".uploads"), most.uploads, "calls");
        Report(Concat("chip.", view.name, ".uploaded"), most.uploadMegabytes, "MB");
        Judge(most.WorseOf(MostOfChip) == MostOfChip, Concat("a phone's chip can draw the view of the ", view.name));
    }
    Report("chip.programs", double(meter.ProgramCount()), "programs");
    Judge(meter.ProgramCount() <= MostPrograms, "few programs draw them");

    QualityManager::Instance->SetQuality(QualityType::Ultra);
    for (const ChipView& view : ChipViews) {
        co_await ShowView(robot, view);
        meter.Take();
    }
    Report("chip.programs_of_two_levels", double(meter.ProgramCount()), "programs");
    Judge(meter.ProgramCount() <= MostProgramsOfTwoLevels, "hardly more draw them at another level as well");
    QualityManager::Instance->SetQuality(QualityType::Normal);
}

/// The screens of the menu, and a drive with all that the weather brings, to its pay.
Routine JudgeDrawnPlay(Robot& robot) {
    DrawnPlay play;
    play.Enter("hub");
    co_await StandInHub(robot);
    co_await Seconds(3);
    play.Enter("company");
    co_await OpenMyTrucks(robot);
    co_await Seconds(3);
    co_await robot.Key(Key::Escape);
    play.Enter("showroom");
    co_await OpenShowroom(robot);
    co_await Seconds(3);
    co_await robot.Key(Key::Escape);
    play.Enter("map");
    co_await StandInHub(robot);
    co_await robot.Tap("driveButton");
    co_await AwaitMap(robot);
    co_await Seconds(2);
    co_await robot.Key(Key::Escape);
    play.Enter("departure");
    co_await ContinueCareer(robot);

    for (const auto& [name, hour, weather] : {std::tuple("day", 12, WeatherCondition::Sunny),
                                              {"rain", 12, WeatherCondition::Rainy},
                                              {"rainy_night", 22, WeatherCondition::Rainy},
                                              {"snowy_night", 22, WeatherCondition::Snowy},
                                              {"night", 22, WeatherCondition::Sunny}}) {
        play.Enter(name);
        EnvironmentManagerGame::Instance->SetHour(float(hour));
        EnvironmentManagerGame::Instance->ChangeWeather(weather);
        co_await StandOn(OnTheHighway);
        co_await Cruise(robot, BeyondTown, [end = Time::Now() + 12] { return Time::Now() > end; });
    }
    play.Enter("pause");
    co_await robot.Tap("pauseButton");
    co_await Seconds(1);
    co_await robot.Tap("mainMenuButton");
    co_await robot.ReachMenu();
    play.Enter("");
    Report("drawn.late_programs", double(Service<Rendering>().LateProgramCount()), "programs");
    Judge(play.LongestFrame() <= LongestFrame, "no drawn frame takes long");
}

/// Whatever day, night and weather bring, the loading screen has prepared it.
Routine JudgePrograms() {
    constexpr size_t FramesOfEach = 4;
    const DrawnPlay play;
    for (const int hour : {12, 22}) {
        EnvironmentManagerGame::Instance->SetHour(float(hour));
        for (const WeatherCondition weather :
             {WeatherCondition::Sunny, WeatherCondition::Rainy, WeatherCondition::Snowy}) {
            EnvironmentManagerGame::Instance->ChangeWeather(weather);
            co_await TakeFrames(FramesOfEach);
        }
    }
    Judge(Service<Rendering>().LateProgramCount() == 0, "no shader is built after the loading screen");
}

// Processor and memory

Task<Frames> TakeSteadyFrames(Robot& robot) {
    Vant::Events::GamePlay::UpdateNumberOfVehicle.Raise(30);
    co_await StandOn(OnTheHighway);
    co_await Cruise(robot, BeyondTown, [] { return Truck().speed > 50; });
    co_return co_await TakeFrames(200);
}

/// Leaves the game.
Task<double> TakeBareStep() {
    Service<Session>().Open(*PlayableEntry::Find("set-drives"));
    co_await NextFrame();
    co_await Until([] { return Service<Session>().IsBuilt(); });
    CellVisit visit;
    co_await visit.Open("2.4");
    const LaneRoute route = visit.LongDrive();
    CellRig rig = co_await CellRig::Bring(route.PoseAt(150, 15));
    co_await rig.Follow(route, 150, 500);
    co_return MedianMilliseconds(co_await TakeFrames(200));
}

Routine JudgeSteps(Robot& robot, double game) {
    constexpr int Tries = 3;
    double bare = co_await TakeBareStep();
    // By now the machine may be less busy than it was. So both are taken anew, one right after the other.
    for (int left = Tries - 1; left > 0 && game > MostBareSteps * bare; --left) {
        co_await robot.Restart();
        co_await EnterDrive(robot);
        game = MedianMilliseconds(co_await TakeSteadyFrames(robot));
        bare = co_await TakeBareStep();
    }
    Report("drive.step", game, "ms");
    Report("drive.bare_step", bare, "ms");
    Judge(game <= MostBareSteps * bare, "a step of the whole game costs little more than its rig");
}

Routine JudgeTwentyDrives(Robot& robot, double first) {
    for (int drive = 0; drive < 20; ++drive) {
        co_await robot.Tap("pauseButton");
        co_await robot.Tap("mainMenuButton");
        co_await robot.ReachMenu();
        co_await EnterDrive(robot);
    }
    const double last = co_await Megabytes();
    Report("memory.after_twenty_drives", last, "MB");
    Judge(last <= first * MostGrowth, "twenty drives leave the memory as it was");
}

Routine KeepsItsBudget(Robot& robot) {
    co_await StandInHub(robot);
    co_await Seconds(3);
    JudgeAllocations("hub", co_await TakeFrames(200), MostBusyInHub);

    co_await EnterDrive(robot);
    const double megabytes = co_await Megabytes();
    Report("memory.drive", megabytes, "MB");
    Judge(megabytes <= MostMegabytes, "a drive fits into the memory of a phone");
    if (Service<Session>().reporting) co_await JudgeTwentyDrives(robot, megabytes);

    const Frames steady = co_await TakeSteadyFrames(robot);
    JudgeAllocations("drive", steady, MostBusyInDrive);
    co_await JudgePrograms();
    co_await JudgeViews(robot);
    if (Service<Session>().reporting) co_await JudgeChip(robot);
    co_await JudgeSteps(robot, MedianMilliseconds(steady));  // leaves the game
    if (!Service<Session>().reporting) co_return;
    co_await JudgeStart(robot);
    co_await JudgeDrawnPlay(robot);
}

STORY(KeepsItsBudget, "budget", "What the game takes of processor, memory and graphics chip, and what it may take",
      .profile = "career");

}  // namespace
}  // namespace samples
