#include "content/tables/Layers.h"
#include "engine/device/Device.h"
#include "engine/render/MeshRenderer.h"
#include "game/core/events/UIGamePlay.h"
#include "game/gameplay/MissionManager.h"
#include "tests/game/support/DriveTest.h"

namespace game {
namespace {

namespace Layer = content::Layer;

class Damage : public DriveTest {
protected:
    /// Until a moment after the truck has met a wall.
    void Crash(MTC_CarControllerV3& truck, float metresASecond, int layer = Layer::Default, const char* tag = "") {
        const float nose = truck.scp->frontTransform->Position().z;
        Object& wall = AddBox({-9, 0, nose + 1}, {9, 9, nose + 6}).Owner();
        wall.SetLayer(layer);
        wall.tag = tag;
        bool hasMet = false;
        truck.rigid->onCollisionStart.Add(wall, [&] { hasMet = true; });
        Speakers().started.clear();
        EXPECT_TRUE(engine.RunUntil([&] {
            if (!hasMet) truck.rigid->SetVelocity(Axis::Forward * metresASecond);
            return hasMet;
        }));
        engine.RunFrames(3);
        Destroy(wall);
    }

    static float DeepestDent(const MTC_CarControllerV3& truck) {
        float deepest = 0;
        for (const auto& original : truck.originalMeshData) {
            const std::vector<Vec3> now = original.part->mesh->Positions();
            for (size_t i = 0; i < now.size(); ++i)
                deepest = std::max(deepest, glm::distance(now[i], original.meshVerts[i]));
        }
        return deepest;
    }
};

TEST_F(Damage, DependsOnSpeedObstacleAndKindOfDrive) {
    MissionManager& missions = Object::Create("Missions").Add<MissionManager>();
    const struct {
        const char* name;
        float speed;
        int layer;
        const char* tag;
        int onlineWithMegabytes;
        std::string sound;
        bool sparks, dent;
    } cases[] = {
        {"a nudge", 4.5f, Layer::Default, "", 0, "", false, false},
        {"a bump", 6, Layer::Default, "", 0, "crash_hard", true, true},
        {"traffic", 30, Layer::Traffic_AI, "", 0, "crash_traffic", true, true},
        {"a passenger", 12, Layer::Default, "Passenger", 0, "crash_hard", true, false},
        {"something silent", 12, Layer::Silent, "", 0, "", false, true},
        {"online", 12, Layer::Default, "", 1500, "crash_hard", true, false},
        {"online with little memory", 12, Layer::Default, "", 1499, "crash_hard", false, false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        missions.missionType = each.onlineWithMegabytes ? MissionType::OnlineMission : MissionType::CareerMission;
        Service<Device>().memoryMegabytes = each.onlineWithMegabytes;
        MTC_CarControllerV3& truck = Board();
        Crash(truck, each.speed, each.layer, each.tag);
        const auto crash = std::ranges::find_if(Speakers().started, [](auto& key) { return key.starts_with("crash"); });
        EXPECT_EQ(crash == Speakers().started.end() ? "" : *crash, each.sound);
        EXPECT_EQ(truck.allContactParticles->IsActiveSelf(), each.sparks);
        EXPECT_EQ(DeepestDent(truck) > 0.02f, each.dent);
        EXPECT_LE(DeepestDent(truck), 0.501f);
    }
}

TEST_F(Damage, StaysOnItsOwnTruckUntilItIsRepaired) {
    const Shared<TruckPool> twin = MakeTruck(0, TruckDriver::Script, {50, 0, 0});
    const auto shapeOf = [](const TruckProperties& truck) {
        return truck.MainBody->Get<MeshRenderer>()->mesh->Positions();
    };
    const std::vector<Vec3> asBuilt = shapeOf(*twin->TruckProperties);
    MTC_CarControllerV3& truck = Board();
    Crash(truck, 25);
    engine.RunSeconds(2);
    EXPECT_FALSE(truck.allContactParticles->IsActiveSelf());
    EXPECT_TRUE(shapeOf(*truck.scp) != asBuilt);
    EXPECT_TRUE(shapeOf(*twin->TruckProperties) == asBuilt);

    Vant::Events::UIGamePlay::Repair.Raise();
    EXPECT_TRUE(engine.RunUntil([&] { return !truck.repairNow; }, 2));
    EXPECT_LT(DeepestDent(truck), 0.002f);
}

TEST_F(Damage, SparesTheMirrors) {
    constexpr float Frame = 0.15f;  // metres that it reaches past its camera, towards the door
    MTC_CarControllerV3& truck = Board();
    const Object& glass = *truck.Owner().FindBelow("leftMirrorGlass");
    const Object& door = *glass.Parent();
    const auto shapeOf = [](const Object& part) { return part.Get<MeshRenderer>()->mesh->Positions(); };
    const std::vector<Vec3> glassAsBuilt = shapeOf(glass), doorAsBuilt = shapeOf(door);

    const Vec3 mirror = truck.scp->leftCamera->Position();
    const ContactPoint contact{mirror + Vec3(0.2f, -0.4f, 0.3f), Axis::Forward};
    truck.rigid->onCollisionStart.Raise({.contacts = {&contact, 1}, .relativeVelocity = Axis::Forward * -30.0f});
    const std::vector<Vec3> dented = shapeOf(door);
    EXPECT_TRUE(dented != doorAsBuilt);
    EXPECT_TRUE(shapeOf(glass) == glassAsBuilt);
    for (size_t i = 0; i < dented.size(); ++i)
        if (door.PointToWorld(doorAsBuilt[i]).x < mirror.x + Frame)
            ASSERT_LT(glm::distance(dented[i], doorAsBuilt[i]), 0.01f);
}

TEST_F(Damage, SparesTheTrailer) {
    MTC_CarControllerV3& truck = Board();
    Shared<TrailerPool> trailer;
    StartRoutine(AsRoutine([&]() -> Routine {
        trailer = co_await SpawnTrailer(std::string(content::TrailerRows[0].id), {0, 0, -4}, Euler(0, 0, 0));
    }));
    ASSERT_TRUE(engine.RunUntil([&] { return trailer != nullptr; }));
    trailer->SetParent(&truck.Owner());

    const MeshRenderer& body = *trailer->Root()->FindBelow("Body")->Get<MeshRenderer>();
    const std::vector<Vec3> asBuilt = body.mesh->Positions();
    const ContactPoint contact{body.Owner().PointToWorld(asBuilt.front()), Axis::Right};
    truck.rigid->onCollisionStart.Raise({.contacts = {&contact, 1}, .relativeVelocity = Axis::Right * 20.0f});
    EXPECT_TRUE(body.mesh->Positions() == asBuilt);
}

}  // namespace
}  // namespace game
