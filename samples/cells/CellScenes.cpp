// `cell-X.Y`: any cell of the world. The camera rides along a road until a key is pressed; then W A S D fly, Q and E
// sink and rise, the arrows or a drag turn it, and Shift is fast. Enter puts a rig on the nearest lane, which W A S D
// or the arrows drive; Enter again takes it away.
#include <chrono>
#include <ctime>

#include "content/tables/Layers.h"
#include "engine/assets/Assets.h"
#include "engine/device/Input.h"
#include "engine/object/Session.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Rendering.h"
#include "engine/render/Sky.h"
#include "samples/cells/CellRig.h"

namespace samples {
namespace {

constexpr float RidingSpeed = 25, FlyingSpeed = 40;  // metres a second
constexpr int NormalQuality = 1;

// What a view with the rig in it may cost.
constexpr FrameCost::Share OnTheRoad{150, 150'000}, InTown{200, 200'000};

double MainThreadSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

class CellScene final : public Playable {
public:
    explicit CellScene(std::string cellName) : cell(std::move(cellName)) {}

    Routine Build() override {
        Object::Create("Sky").Add<Sky>();
        camera = &Object::Create("Camera");
        camera->Add<Camera>().nearClip = 0.4f;
        co_await Load();
        co_await visit.Furnish();
        route = visit.LongDrive();
        Ride(ridden = 40);
    }

    Routine Trials() override {
        riding = false;
        CheckLanes();
        if (Service<Session>().reporting) co_await MeasureDrive();
    }

    Routine Tour() override {
        riding = false;
        Ride(route.Length() / 2);
        co_await Picture("cell-" + cell);
    }

private:
    Routine Load() {
        using Clock = std::chrono::steady_clock;
        // What the game has done long before its first cell.
        Service<Assets>().MountDeliveredGroups();
        Raycast({}, Axis::Down);
        co_await NextFrame();

        Service<SceneLoader>().secondsPerFrame = SceneLoader::usualSecondsPerFrame;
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

    void Ride(float metres) {
        const RoadPose pose = route.PoseAt(metres, 20);
        camera->SetPosition(pose.At({-1.5f, 4.6f, -20}));
        camera->LookAt(pose.At({-0.5f, 2.4f, 10}));
    }

    static float Between(Key less, Key more) {
        return float(Service<Input>().IsHeld(more)) - float(Service<Input>().IsHeld(less));
    }

    void Frame() override {
        if (!Service<Session>().IsBuilt()) return;
        if (Service<Input>().WasPressed(Key::Enter) && !change.IsRunning()) change = Start(BringOrRemoveRig());
        rig ? Drive() : Fly();
    }

    Routine BringOrRemoveRig() {
        riding = false;
        if (rig) {
            Destroy(rig->driver.trailer->Owner());
            Destroy(rig->driver.truck->Owner());
            rig.reset();
            co_return;
        }
        const Vec3 eye = camera->Position();
        rig = co_await CellRig::Bring(visit.RouteFrom({eye.x, eye.z}, camera->WorldEuler().y, 60).PoseAt(25, 15));
    }

    void Drive() {
        rig->Drive(Between(Key::S, Key::W) + Between(Key::Down, Key::Up),
                   Between(Key::A, Key::D) + Between(Key::Left, Key::Right));
        Chase(rig->Pose(), 4 * Time::Delta());
    }

    void Chase(RoadPose pose, float share) {
        camera->SetPosition(Lerp(camera->Position(), pose.At({-2, 6.5f, -25}), share));
        camera->LookAt(pose.At({0, 2.5f, 4}));
    }

    void Fly() {
        const Input& input = Service<Input>();
        const Vec3 move(Between(Key::A, Key::D), Between(Key::Q, Key::E), Between(Key::S, Key::W));
        Vec3 turn = Vec3(Between(Key::Up, Key::Down), Between(Key::Left, Key::Right), 0) * 70.0f * Time::Delta();
        if (input.Pointer().held) turn += Vec3(input.Pointer().movement.y, input.Pointer().movement.x, 0) * 0.15f;
        riding &= move == Vec3(0) && turn == Vec3(0);
        if (riding) return Ride(ridden = Repeat(ridden + RidingSpeed * Time::Delta(), route.Length()));
        const Vec3 angles = camera->WorldEuler() + turn;
        camera->SetWorldEuler({Clamp(DeltaAngle(0, angles.x), -89, 89), angles.y, 0});
        camera->SetPosition(
            camera->PointToWorld(move * FlyingSpeed * Time::Delta() * (input.IsHeld(Key::Shift) ? 10.0f : 1.0f)));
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

    // With a picture from behind the rig now and then.
    Routine MeasureDrive() {
        constexpr int Views = 24;
        constexpr float FromTheYards = 150;
        Rendering& rendering = Service<Rendering>();
        rendering.ApplyQuality(NormalQuality);
        CellRig trial = co_await CellRig::Bring(route.PoseAt(FromTheYards, 15));
        FrameCost::Share most[2];  // on the road, in towns
        float along = FromTheYards, goal = along;
        for (int view = 1; view <= Views && along >= goal; ++view) {
            goal = Lerp(FromTheYards, route.Length() - FromTheYards, float(view) / Views);
            along = co_await trial.Follow(route, along, goal);
            Chase(trial.Pose(), 1);
            rendering.TakePicture();
            const FrameCost::Share cost = rendering.LastCost().Total();
            FrameCost::Share& worst = most[visit.IsInTown(camera->Position())];
            worst = {std::max(worst.draws, cost.draws), std::max(worst.triangles, cost.triangles)};
        }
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
    std::optional<CellRig> rig;
    RoutineHandle change;
    bool riding = true;
    float ridden = 0;
};

[[maybe_unused]] const bool registered = [] {
    for (const std::string& cell : content::world::CellNames())
        PlayableEntry::Register({"cell-" + cell, "A cell of the world, to fly and drive through",
                                 [cell](Object& object) -> Playable& { return object.Add<CellScene>(cell); }});
    return true;
}();

}  // namespace
}  // namespace samples
