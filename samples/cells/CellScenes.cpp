// `cell-X.Y`: any cell of the world, to visit (CellControls.h) and to measure.
#include <chrono>
#include <ctime>

#include "content/tables/Layers.h"
#include "engine/assets/Assets.h"
#include "engine/object/Session.h"
#include "engine/object/ThreadTime.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Rendering.h"
#include "game/world/cells/GridSpawnPoints.h"
#include "game/world/weather/TornadoSky.h"
#include "samples/cells/CellControls.h"
#include "samples/cells/Sights.h"

namespace samples {
namespace {

constexpr int NormalQuality = 1;

// What a view with the rig in it may cost.
constexpr FrameCost::Share OnTheRoad{150, 150'000}, InTown{200, 200'000};

double MainThreadSeconds() { return std::chrono::duration<double>(engine::ThreadTime()).count(); }

class CellScene final : public Playable {
public:
    explicit CellScene(std::string cellName) : cell(std::move(cellName)) {}

    Routine Build() override {
        Sky& sky = Object::Create("Sky").Add<Sky>();
        camera = Object::Create("Visitor").AddChild("Camera");
        camera->Add<Camera>().nearClip = 0.4f;
        co_await Load();
        co_await visit.Furnish();
        route = visit.LongDrive();
        controls = camera->Add<CellControls>(visit, route, sky);
        co_await CellVisit::Settle();
    }

    Routine Trials() override {
        controls->riding = false;
        CheckLanes();
        co_await CheckAreas();
        if (Service<Session>().reporting) co_await MeasureDrive();
    }

    Routine Tour() override {
        controls->riding = false;
        ShowChosenSky(*FindFirst<Sky>());
        if (const std::vector<Sight> sights = ChosenSights(cell, visit); !sights.empty())
            co_return co_await Show(sights);
        controls->Ride(route.Length() / 2);
        co_await CellVisit::Settle();
        co_await Picture("cell-" + cell);
        if (const auto* storm = FindFirst<game::TornadoSky>()) co_await PictureTornado(*storm->tornado);
    }

private:
    Routine Show(const std::vector<Sight>& sights) {
        controls->ShowNotice(false);
        for (const Sight& sight : sights) {
            camera->SetPosition(sight.eye);
            camera->LookAt(sight.target);
            co_await CellVisit::Settle();
            co_await Frames(2);
            co_await Picture(sight.name);
        }
    }

    // As those see it who pass by on the road, once its dust has gathered.
    Routine PictureTornado(const Object& tornado) {
        constexpr float Eastwards = 90;
        const auto look = [&] {
            const Vec3 foot = tornado.Position();
            const RoadPose pose = visit.RouteFrom({foot.x - 250, foot.z}, Eastwards, 60).PoseAt(25);
            camera->SetPosition(pose.At({0, 3, 0}));
            camera->LookAt(foot + Axis::Up * 90.0f);
        };
        look();
        co_await Seconds(20);
        look();
        co_await Frames(2);
        co_await Picture(Concat("cell-", cell, "-tornado"));
    }

    Routine Load() {
        using Clock = std::chrono::steady_clock;
        // What the game has done long before its first cell.
        Service<Assets>().MountDeliveredGroups();
        Raycast({}, Axis::Down);
        co_await NextFrame();

        Service<SceneLoader>().secondsPerFrame = SceneLoader::UsualSecondsPerFrame;
        const Clock::time_point start = Clock::now();
        const std::clock_t processorAtStart = std::clock();
        RoutineHandle watch = Start(WatchFrames());
        co_await visit.Open(cell);
        co_await NextFrame();
        watch.Stop();
        Report("load.time", std::chrono::duration<double>(Clock::now() - start).count(), "s");
        Report("load.processor_time", double(std::clock() - processorAtStart) / CLOCKS_PER_SEC, "s");
    }

    static Routine WatchFrames() {
        for (double longest = 0;;) {
            const double before = MainThreadSeconds();
            co_await NextFrame();
            longest = std::max(longest, MainThreadSeconds() - before);
            Report("load.longest_frame", longest * 1000, "ms");
        }
    }

    // The camera jumps from one of the areas' objects to the next.
    Routine CheckAreas() {
        constexpr float BeyondBig = 9600, BeyondSmall = 2500;
        const std::span<Object* const> objects = visit.Grid().Owner().Find("Content")->Children();
        std::string wrong;
        for (const Object* visited : objects) {
            camera->SetPosition(visited->PointToWorld({0, 5, 50}));
            co_await CellVisit::Settle();
            for (const Object* other : objects) {
                const Vec3 apart = glm::abs(other->Position() - camera->Position());
                const bool isBig = other->tag == "BigOBJ" || other->tag == "Tornado";
                const bool isFar = std::max(apart.x, apart.z) > (isBig ? BeyondBig : BeyondSmall);
                if (other->IsActiveSelf() ? isFar : other == visited)
                    wrong = Concat(": not ", other->name, " from ", visited->name);
            }
        }
        Judge(wrong.empty(), "the areas switch on what is near, and off what is far" + wrong);
    }

    // Wheels find a road under every traffic point, and nothing stands between one and the next.
    void CheckLanes() {
        const LayerMask solid = MaskOf(content::Layer::Default) | MaskOf(content::Layer::Way);
        std::vector<Vec3> holes, walls;
        for (const auto& point : visit.Traffic()) {
            const auto ground = Raycast(point.position + Axis::Up * 3.0f, Axis::Down, 3.6f, solid);
            if (!ground || ground->distance < 2.4f || ground->HitObject().Layer() != content::Layer::Way)
                holes.push_back(point.position);
            for (const int next : point.followers) {
                const Vec3 span = visit.Traffic()[next].position - point.position;
                if (const auto wall = Raycast(point.position + Axis::Up, Normalise(span), glm::length(span), solid))
                    walls.push_back(wall->point);
            }
        }
        const auto judge = [](const std::vector<Vec3>& faults, const char* claim) {
            const Vec3 first = faults.empty() ? Vec3(0) : faults[0];
            Judge(faults.empty(), faults.empty() ? claim
                                                 : Concat(claim, ": not at ", int(first.x), ", ", int(first.z), " and ",
                                                          faults.size() - 1, " more"));
        };
        judge(holes, "a road lies under every traffic point");
        judge(walls, "every lane is free");
    }

    // And counts what is seen from behind the rig now and then.
    Routine MeasureDrive() {
        constexpr int Views = 24;
        constexpr float FromTheYards = 150;
        Rendering& rendering = Service<Rendering>();
        rendering.ApplyQuality(NormalQuality);
        controls->ShowNotice(false);
        CellRig trial = co_await CellRig::Bring(route.PoseAt(FromTheYards, 15));
        RoutineHandle chase = Start([&]() -> Routine {
            for (;; co_await NextFrame()) controls->Chase(trial.Pose(), 1);
        });
        FrameCost::Share most[2];  // on the road, in towns
        float along = FromTheYards, goal = along;
        for (int view = 1; view <= Views && along >= goal; ++view) {
            goal = Lerp(FromTheYards, route.Length() - FromTheYards, float(view) / Views);
            along = co_await trial.Follow(route, along, goal);
            const FrameCost::Share cost = rendering.Count().Total();
            FrameCost::Share& worst = most[CellVisit::IsInTown(visit.Grid(), camera->Position())];
            worst = {std::max(worst.draws, cost.draws), std::max(worst.triangles, cost.triangles)};
        }
        chase.Stop();
        Report("drive.length", along - FromTheYards, "m");
        Report("drive.lean", trial.driver.worst.lean, "deg");
        Report("drive.furthest_from_lane", trial.furthestFromLane, "m");
        const Vec3 end = trial.Pose().position;
        Judge(along >= goal && trial.driver.worst.lean < 10,
              Concat("a loaded rig drives the route, up to ", int(end.x), ", ", int(end.z)));
        JudgeCost("road", most[0], OnTheRoad);
        JudgeCost("town", most[1], InTown);
    }

    static void JudgeCost(const char* where, FrameCost::Share most, FrameCost::Share budget) {
        Report(Concat(where, ".draws"), most.draws, "calls");
        Report(Concat(where, ".triangles"), double(most.triangles), "triangles");
        Judge(most.draws <= budget.draws && most.triangles <= budget.triangles,
              Concat("the views of the ", where, " keep their budget"));
    }

    const std::string cell;
    CellVisit visit;
    LaneRoute route;
    Ref<Object> camera;
    Ref<CellControls> controls;
};

[[maybe_unused]] const bool registered = [] {
    for (const std::string& cell : content::world::CellNames())
        PlayableEntry::Register({"cell-" + cell, "A cell of the world, to fly and drive through",
                                 [cell](Object& object) -> Playable& { return object.Add<CellScene>(cell); }});
    return true;
}();

}  // namespace
}  // namespace samples
