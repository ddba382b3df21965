// Whether a newcomer brings his first load home, from the founding of his company to the pay, among cars. From each
// city he does so by wheel and by arrows; tools/first-loads.sh has all of them driven, and makes a table of it.
//
// Each drive is a line: home, control, seconds, touches, how it ended, and then each touch. As one counts whatever the
// rig runs into but the road, once in two seconds, and each use of the round arrow that puts it back on the road.
#include <cstdio>

#include "content/tables/Layers.h"
#include "engine/physics/Body.h"
#include "game/backend/PlayerRecords.h"
#include "game/economy/PF_Content.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/records/TruckProperties.h"
#include "game/vehicle/trailer/TrailerTruck.h"
#include "records/player/Settings.h"
#include "stories/Calm.h"
#include "stories/Story.h"
#include "stories/driving/Itinerary.h"
#include "stories/driving/Newcomer.h"
#include "stories/hub/Hub.h"
#include "stories/hud/Roadside.h"
#include "stories/missions/Missions.h"
#include "stories/start/Starts.h"

namespace stories {
namespace {

using namespace game;

std::string_view WhatIs(const OtherCollider& touched) {
    if (touched.layer == content::Layer::Traffic_AI) return "car";
    return touched.name == "Obstacles" ? "something fixed" : touched.name;
}

std::string WhyIn(const Miss& miss) {
    const std::string_view why = miss.what();
    return std::string(why.substr(0, why.find(". Shown:")));
}

class Touches : public Tracked {
public:
    /// Of the truck, and of the trailer that hangs on it.
    void Watch() {
        Truck().rigid->onCollisionStart.Add<&Touches::NoteTruck>(this);
        Truck().scp->connectedTrailer->Owner().Get<Body>()->onCollisionStart.Add<&Touches::NoteTrailer>(this);
    }

    std::vector<std::string> all;

private:
    void NoteTruck(const Collision& contact) { Note(contact, "truck"); }
    void NoteTrailer(const Collision& contact) { Note(contact, "trailer"); }
    void Note(const Collision& contact, std::string_view part) {
        constexpr double SameKnock = 2;  // seconds
        if (contact.other.layer == content::Layer::Way || contact.contacts.empty()) return;
        if (std::exchange(last, Time::Now()) + SameKnock > Time::Now()) return;
        const Vec3 at = contact.contacts[0].point;
        const glm::ivec2 cell = PresentCell();
        all.push_back(Concat(WhatIs(contact.other), " at ", int(at.x), " ", int(at.z), " in ", cell.x, ".", cell.y,
                             ", ", int(std::abs(Truck().speed)), " km/h (", part, ")"));
    }

    double last = -1;
};

Routine ChooseArrows(Robot& robot) {
    for (const char* step : {"pauseButton", "generalButton", "arrowsTog", "generalPanel/backButton", "resumeButton"})
        co_await robot.Tap(step);
}

/// To the pay slip. Who finds no way on takes the round arrow, which puts him back on the road.
Routine BringHome(Robot& robot, Touches& touches) {
    constexpr int MostRestarts = 3;
    for (int restarts = 0;; ++restarts) {
        try {
            co_await Deliver(robot);
            co_return co_await ReadSlip(robot);
        } catch (const Miss& miss) {
            if (restarts == MostRestarts || !robot.CanTap("restartButton")) throw;
            touches.all.push_back(Concat("the round arrow (", WhyIn(miss), ")"));
        }
        co_await robot.Tap("restartButton");
        co_await Seconds(3);
    }
}

Routine FirstLoad(Robot& robot, CityType home, ControlType control) {
    robot.Tolerate("");
    Service<CalmWatch>().rests = true;  // which would take a tenth of the time
    co_await LogInFirstTime(robot);
    co_await robot.See("CreateProfilePanel");
    const CountryType country = GetPfContent().contentCityData->CountryOf(home);
    co_await FoundCompany(robot, NameOf(country), NameOf(home));
    co_await FollowHintsToFirstLoad(robot);
    co_await BeginFirstDrive(robot);
    co_await robot.Board();
    if (control == ControlType::Arrows) co_await ChooseArrows(robot);
    robot.Seat(std::make_shared<Newcomer>(Engine::Current().settings.seed));

    const double start = Time::Now();
    Touches touches;
    std::string end = "paid";
    try {
        co_await robot.Couple();
        touches.Watch();
        co_await BringHome(robot, touches);
    } catch (const Miss& miss) {
        end = WhyIn(miss);
    }
    std::printf("%s\t%s\t%d\t%d\t%s", NameOf(home).c_str(), control == ControlType::Arrows ? "arrows" : "wheel",
                int(Time::Now() - start), int(touches.all.size()), end.c_str());
    for (const std::string& touch : touches.all) std::printf("\t%s", touch.c_str());
    std::printf("\n");
    std::fflush(stdout);
    Judge(end == "paid" && touches.all.empty(), "he is paid, and has touched nothing on the way");
}

Routine FirstLoadOfAmman(Robot& robot) { return FirstLoad(robot, CityType::Amman, ControlType::Steering); }
STORY(FirstLoadOfAmman, "story-first-load", "A newcomer brings his first load home without a touch");

const bool EachHomeIsAScene = [] {
    for (const CityType home : ValuesOf<CityType>()) {
        if (home == CityType::None) continue;
        for (const auto& [control, name] : {std::pair(ControlType::Steering, "wheel"), {ControlType::Arrows, "arrows"}})
            Story::Register({.name = Concat("first-load-", name, "-", NameOf(home)),
                             .purpose = Concat("A newcomer's first load from ", NameOf(home), ", by ", name),
                             .tell = [=](Robot& robot) { return FirstLoad(robot, home, control); }});
    }
    return true;
}();

}  // namespace
}  // namespace stories
