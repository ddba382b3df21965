#include "game/world/weather/Tornado.h"

#include "content/storms/Names.h"
#include "engine/assets/Template.h"
#include "engine/object/Log.h"
#include "engine/object/Scene.h"
#include "game/world/weather/BuildingShaker.h"
#include "game/world/weather/Debris.h"
#include "game/world/weather/TornadoDust.h"
#include "game/world/weather/TornadoMath.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

namespace StormKey = content::StormKey;

float LevelDistance(Vec3 a, Vec3 b) { return std::hypot(a.x - b.x, a.z - b.z); }

TEST(Tornadoes, WanderToTheirTargetAndSwayForMinutesWithoutGainingEnergy) {
    for (const std::string_view key : {StormKey::Tornado, StormKey::TornadoDebug}) {
        TestEngine engine;
        TornadoSkeleton& tornado = *InstantiateNow(key, {Vec3(900, 0, -40)})->Get<TornadoSkeleton>();
        for (ParticleSystem* dust : tornado.Owner().GetAllInChildren<ParticleSystem>()) dust->emitting = false;
        tornado.targetObj->SetPosition({900, 0, -500});  // right behind it
        float fastest = 0;
        for (int frame = 0; frame < 10'000; ++frame) {
            engine.RunFrames();
            ASSERT_NEAR(glm::distance(tornado.chaseObj->Position(), tornado.chaseRotateObj->Position()), 300, 0.01f);
            for (const Vec3& velocity : tornado.velArray) fastest = std::max(fastest, glm::length(velocity));
        }
        EXPECT_LT(fastest, 60) << key;
        EXPECT_LT(LevelDistance(tornado.posOld.back(), tornado.targetObj->Position()), 90) << key;
        for (int i = 1; i < tornado.pieces; ++i) {
            const Object &piece = *tornado.skeletonPiecesArray[i], &below = *tornado.skeletonPiecesArray[i - 1];
            EXPECT_FLOAT_EQ(piece.Position().y, tornado.tornadoHeight * float(i) / float(tornado.pieces));
            EXPECT_LT(Angle(piece.Forward(), below.Position() - piece.Position()), 0.1f);
        }
    }
}

TEST(Tornadoes, RefuseASkeletonThatCannotSway) {
    for (const auto [pieces, mass] : {std::pair(1, 1.0f), std::pair(10, 0.0f)}) {
        TestEngine engine;
        LogCapture log;
        Tornado& tornado = *InstantiateNow(StormKey::Tornado)->Get<Tornado>();
        tornado.pieces = pieces;
        tornado.m = mass;
        engine.RunFrames(5);
        EXPECT_FALSE(tornado.IsEnabled());
        EXPECT_TRUE(tornado.skeletonPiecesArray.empty());
    }
}

TEST(Tornadoes, KeepTheirDustOnItsCirclesAndDropWhatRisesAboveThem) {
    constexpr Vec3 Foot{200, 90, 70};
    TestEngine engine;
    Tornado& tornado = *InstantiateNow(StormKey::Tornado, {Foot})->Get<Tornado>();
    tornado.tornadoSpeed = tornado.chaseFactor = 0;
    engine.RunSeconds(1);
    const auto& cloud = *tornado.tornadoTopPSObj->Get<TornadoDustTop>();
    const auto& ground = *tornado.groundPSObj->Get<GroundDust>();
    const float top = tornado.tornadoHeight, halfWay = tornado.tornadoShape.Evaluate(0.5f) * tornado.topRadius;
    const float turn = tornado.tornadoSpinSpeed * Time::PhysicsStep;

    const struct {
        Ref<Object> dust;
        float height, radius, turn, ceiling;
    } cases[] = {{tornado.tornadoPSObj, top / 2, halfWay, turn, top},
                 {tornado.junkPSObj, top / 2, halfWay + 12, turn, top},
                 {tornado.tornadoTopPSObj, top, tornado.topRadius, turn, top + cloud.height + 20},
                 {tornado.tornadoTopPSObj, top + cloud.height + 5, cloud.topRadius, 0, top + cloud.height + 20},
                 {tornado.groundPSObj, ground.height, ground.bottomRadius + 0.5f, turn, ground.height}};
    for (const auto& row : cases) {
        SCOPED_TRACE(row.dust->name);
        ParticleSystem& system = *row.dust->Get<WhirlingDust>()->groundPS;
        system.Stop();
        system.Clear();
        system.Emit(2);
        system.Particles()[0] = {.position = Foot + Vec3(0, row.ceiling + 0.1f, -70)};
        system.Particles()[1] = {.position = Foot + Vec3(0, row.height, 5)};
        engine.RunFrames();

        ASSERT_EQ(system.Particles().size(), 1u);
        const Vec3 fromAxis = system.Particles()[0].position - Foot;
        EXPECT_FLOAT_EQ(fromAxis.y, row.height);
        EXPECT_NEAR(LevelDistance(fromAxis, {}), row.radius, 0.01f);
        EXPECT_NEAR(TornadoMath::GetAngle(fromAxis.x, fromAxis.z), 90 + row.turn, 0.01f);
    }
}

TEST(Debris, IsSuckedInSpunAndLiftedWithinReach) {
    TornadoData data;
    data.suctionForce = 100, data.liftForce = 30, data.rotationForce = 7;
    data.forceCurve = Curve::Linear(0, 1, 1, 0.5f);
    data.forceLiftCurve = Curve::Constant(0.5f);
    const Vec3 skeleton[] = {{0, 0, 0}, {0, 80, 0}, {0, 160, 0}};

    const std::tuple<const char*, Vec3, Vec3> cases[] = {
        {"near", {20, 10, 0}, {-90 + 0.5f * 81 / 20, 27, 6.3f}},
        {"too high for lift", {0, 120, 20}, {-6.3f, 0, -90 + 0.5f * 81 / 20}},
        {"in the calm", {0.5f, 10, 0}, {0.5f * 99.5f / 0.5f, 29.9f, 7}},
        {"on the axis", {0, 10, 0}, {0, 30, 0}},
        {"above the top piece", {0, 180, 0}, {0, -90, 0}},
        {"out of reach", {100, 10, 0}, {0, 0, 0}}};
    for (const auto& [where, position, wanted] : cases)
        EXPECT_LT(glm::distance(data.ForceAt(position, skeleton, 10), wanted), 0.05f) << where;
}

TEST(BuildingShakers, FollowTheGroundWhileTheirFloorsLagAndSwingBack) {
    TestEngine engine;
    const BuildingShaker& silo = *InstantiateNow(StormKey::Tower)->GetInChildren<BuildingShaker>();
    const Object& roof = *silo.floorArray.back();
    const float height = roof.Position().y;
    Destroy(FindFirst<Gusts>());
    engine.RunFrames(2);

    silo.groundObj->SetPosition({1, 0, 0});
    engine.RunFrames(2);
    EXPECT_EQ(silo.Owner().Position(), Vec3(1, 0, 0));
    EXPECT_LT(roof.Position().x, 0.01f);
    EXPECT_TRUE(engine.RunUntil([&] { return roof.Position().x > 1.2f; }, 20));
    engine.RunSeconds(120);
    EXPECT_LT(glm::distance(roof.Position(), Vec3(1, height, 0)), 0.01f);
}

TEST(TestSpins, ClimbOnTheirCircleAndBeginAgainAtTheBottom) {
    TestEngine engine;
    TestSpin& spin = *InstantiateNow(StormKey::TestSpin)->Get<TestSpin>();
    spin.speedY = 20;
    engine.RunSeconds(4);
    EXPECT_NEAR(spin.spinSpehere->Position().y, 80, 1);
    EXPECT_NEAR(SignedAngle(Axis::Right, ProjectOnPlane(spin.spinSpehere->Position(), Axis::Up), Axis::Up), 20, 0.5f);
    engine.RunSeconds(1.5f);
    EXPECT_NEAR(spin.spinSpehere->Position().y, -90, 1.5f);
    EXPECT_NEAR(LevelDistance(spin.spinSpehere->Position(), {}), 15, 0.01f);
}

}  // namespace
}  // namespace game
