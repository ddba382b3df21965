// `set-drives`: the eight first jobs, and each special road from its first station to its last. The report drives a
// loaded rig along all of them; run it after a change to how roads are made.
#include "engine/object/Session.h"
#include "engine/render/Camera.h"
#include "engine/render/Sky.h"
#include "samples/cells/CellRig.h"

namespace samples {
namespace {

struct Drive {
    const char *cell, *from;
    const char* to = nullptr;  // none on a special road
};

constexpr Drive Drives[] = {{"2.4", "Bern", "Zurich"},
                            {"1.4", "Amsterdam", "Rotterdam"},
                            {"1.3", "London", "Dover"},
                            {"3.5", "Istanbul", "Belgrade"},
                            {"3.2", "NewYork", "Boston"},
                            {"5.2", "Miami", "Orlando"},
                            {"3.6", "Ankara", "Bolu"},
                            {"5.7", "Riyadh", "Doha"},
                            {"2.5", "Mountain"},
                            {"3.4", "Marble"},
                            {"3.1", "CoalMine"},
                            {"2.8", "Mine"},
                            {"1.1", "Frozen"},
                            {"4.4", "Volcano"}};

class SetDrives final : public Playable {
    Routine Build() override {
        Object::Create("Sky").Add<Sky>();
        camera = &Object::Create("Camera");
        camera->Add<Camera>().nearClip = 0.4f;
        co_await Open(Drives[0]);
    }

    Routine Trials() override {
        if (!Service<Session>().reporting) co_return;
        for (const Drive& drive : Drives) co_await Measure(drive);
    }

    Routine Tour() override {
        for (const Drive& drive : Drives) {
            co_await Open(drive);
            co_await Picture(Concat("drive-", drive.from));
        }
    }

    Routine Open(Drive drive) {
        co_await visit.Open(drive.cell);
        const RoadPose goal =
            drive.to ? visit.PointOf(drive.to, "cargoEnter") : visit.PointOf(drive.from, "trailerDropPointList", 5);
        route = visit.RouteBetween(visit.PointOf(drive.from, "truckSpawnPointList").position, goal.position);
        LookFrom(route.Length() / 2);
    }

    void LookFrom(float metres) {
        const RoadPose seat = route.PoseAt(metres, 8);
        camera->SetPosition(seat.At({-0.6f, 2.7f, 0}));
        camera->LookAt(seat.At({-0.6f, 2, 20}));
    }

    Routine Measure(Drive drive) {
        constexpr float FromTheYards = 150, MostLean = 10;
        co_await Open(drive);
        CellRig rig = co_await CellRig::Bring(route.PoseAt(FromTheYards, 15));
        const float goal = route.Length() - FromTheYards;
        const double start = Time::Now();
        const float along = co_await rig.Follow(route, FromTheYards, goal);
        Report(Concat(drive.from, ".length"), route.Length(), "m");
        Report(Concat(drive.from, ".time"), Time::Now() - start, "s");
        Report(Concat(drive.from, ".lean"), rig.driver.worst.lean, "deg");
        const Vec3 end = rig.Pose().position;
        Judge(along >= goal && rig.driver.worst.lean < MostLean,
              Concat("a loaded rig drives from ", drive.from, " up to ", int(end.x), ", ", int(end.z)));
        Destroy(rig.driver.trailer->Owner());
        Destroy(rig.driver.truck->Owner());
    }

    CellVisit visit;
    LaneRoute route;
    Ref<Object> camera;
};

PLAYABLE(SetDrives, "set-drives", "The first jobs and the special roads, which its report drives from end to end");

}  // namespace
}  // namespace samples
