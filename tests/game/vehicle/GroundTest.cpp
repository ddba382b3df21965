#include "game/core/events/GamePlay.h"
#include "game/core/events/VantScene.h"
#include "game/vehicle/physics/MTC_Skidmarks.h"
#include "game/vehicle/physics/WheelDust.h"
#include "game/world/EnvironmentManagerGame.h"
#include "tests/game/support/DriveTest.h"

namespace game {
namespace {

using enum WeatherCondition;

class Ground : public DriveTest {
protected:
    Ground() {
        road = FindFirst<BoxCollider>();
        truck = Board();
        Show(VantCameraType::TPS);
    }

    void SetWeather(WeatherCondition weather) {
        environment.currentWeatherCondition = weather;
        Vant::Events::GamePlay::GetFrictions.Raise(int(weather));
    }

    void RollFor(float seconds, Vec3 velocity = Axis::Forward * 15.0f) {
        for (const double end = engine::Time::Now() + seconds; engine::Time::Now() < end; engine.RunFrames()) {
            truck->handbrakeInput = 0;
            truck->rigid->SetVelocity(velocity);
        }
    }

    /// Over the grip that the wheel was made with.
    float SideGrip() const { return truck->FrontLeftWheelCollider->wheelCollider().sidewaysFriction.stiffness / 0.8f; }

    static size_t Dust() {
        size_t count = 0;
        if (WheelDust::Instance)
            for (const Ref<ParticleSystem>& cloud : WheelDust::Instance->allWheelParticles)
                if (cloud) count += cloud->Particles().size();
        return count;
    }

    EnvironmentManagerGame& environment = Object::Create("Environment").Add<EnvironmentManagerGame>();
    Ref<BoxCollider> road;
    Ref<MTC_CarControllerV3> truck;
};

TEST_F(Ground, GivesGripDustAndNoise) {
    const struct {
        const char* material;
        WeatherCondition weather;
        float grip;
        bool dust;
        const char* sound;
    } cases[] = {
        {"Asphalt", Sunny, 1, false, "roll_asphalt"},  {"Asphalt", Rainy, 0.7f, false, "roll_asphalt"},
        {"Asphalt", Snowy, 0.4f, false, "roll_snow"},  {"Gravel", Sunny, 1, true, "roll_gravel"},
        {"Gravel", Rainy, 0.7f, false, "roll_gravel"}, {"Gravel", LightRainy, 1, false, "roll_gravel"},
        {"Gravel", Dusty, 1, true, "roll_gravel"},     {"Gravel", SnowyDark, 1, false, "roll_gravel"},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(Concat(expected.material, " ", NameOf(expected.weather)));
        road->material = expected.material;
        SetWeather(expected.weather);
        RollFor(2);
        EXPECT_FLOAT_EQ(SideGrip(), expected.grip);
        EXPECT_EQ(Dust() > 0, expected.dust);
        EXPECT_THAT(Speakers().Heard(), testing::Contains(expected.sound));
    }
}

TEST_F(Ground, BesideTheRoadIsHeardUntilTheTruckIsBackOnIt) {
    const auto heard = [&] { return testing::Value(Speakers().Heard(), testing::Contains("off_road")); };
    const HeightTile desert{{-500, -500}, 1000, 1, std::vector<float>(4, 0.1f)};  // of sand
    TerrainCollider& land = Object::Create("Land").Make<TerrainCollider>([&](TerrainCollider& terrain) {
        terrain.terrain = std::make_shared<HeightField>(std::vector{desert});
        terrain.material = "Terrain";
    });
    RollFor(1);
    EXPECT_FLOAT_EQ(SideGrip(), 0.75f);
    EXPECT_GT(truck->sandValue, 0.3f);
    EXPECT_TRUE(heard());

    road->material = "Asphalt";
    Destroy(land);
    RollFor(1);
    EXPECT_EQ(truck->sandValue, 0);
    EXPECT_FALSE(heard());
}

TEST_F(Ground, CostsNoMemoryHoweverDustyItIs) {
    road->material = "Gravel";
    RollFor(4);
    EXPECT_GT(Dust(), 20u);
    EXPECT_EQ(CountAllocations([&] { RollFor(1); }), 0);
}

TEST_F(Ground, KeepsTheMarksOfASkidUntilTheNextCell) {
    const auto marks = [] {
        return MTC_Skidmarks::Instance ? MTC_Skidmarks::Instance->CurrentMesh().Data().indices.size() : 0;
    };
    RollFor(1);
    EXPECT_EQ(marks(), 0u);
    RollFor(1, {12, 0, 12});
    EXPECT_GT(marks(), 0u);
    EXPECT_GT(Dust(), 0u);
    Vant::Events::VantScene::SceneGridCurrentActivated.Raise();
    EXPECT_EQ(marks(), 0u);
    EXPECT_EQ(Dust(), 0u);
}

}  // namespace
}  // namespace game
