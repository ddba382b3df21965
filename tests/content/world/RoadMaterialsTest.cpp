// Lays snow and dust on the roads of a baked cell, and lights their barriers, as the game's weather does.
#include "content/sky/Roadside.h"
#include "content/sky/Weathers.h"
#include "engine/assets/Assets.h"
#include "engine/assets/SceneLoader.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Rendering.h"
#include "engine/render/Sky.h"
#include "tests/support/TestEngine.h"

namespace content::world {
namespace {

using namespace engine;

struct RoadMaterials : testing::Test {
    void SetUp() override {
        Assets& assets = Service<Assets>();
        assets.MountDeliveredGroups();
        const SceneHandle load = Service<SceneLoader>().Load(SceneKey("2.4"), LoadMode::Single);
        ASSERT_TRUE(engine.RunUntil([&] { return load.IsDone() && !assets.IsLoading(); }));
        roadside = assets.LoadNow<Roadside>(Roadside::key);
        traffic = assets.LoadNow<TrafficPoints>(TrafficKey("2.4"));
        sky = &Object::Create("Sky").Add<Sky>();
        camera = &Object::Create("Camera");
        camera->Add<Camera>();
    }

    void LookAlongLaneAt(Vec2 place) {
        const auto away = [&](const TrafficPoint& point) {
            return distance({point.position.x, point.position.z}, place);
        };
        const TrafficPoint& point = *std::ranges::min_element(traffic->points, {}, away);
        camera->SetPosition(point.position + Axis::Up * 3.f);
        camera->LookAt(traffic->points[point.followers[0]].position);
    }

    std::vector<uint8_t> Picture() { return Service<Rendering>().TakePicture().rgba; }

    static int BrighterPixels(const std::vector<uint8_t>& after, const std::vector<uint8_t>& before) {
        int count = 0;
        for (size_t red = 0; red < after.size(); red += 4) count += after[red] > before[red] + 12;
        return count;
    }

    static Material& Named(const std::string& key) { return *Service<Assets>().LoadNow<Material>(key); }

    TestEngine engine{{.width = 480, .height = 270}};
    Handle<Roadside> roadside;
    Handle<TrafficPoints> traffic;
    Sky* sky = nullptr;
    Object* camera = nullptr;
};

TEST_F(RoadMaterials, SnowLiesOnAllGroundUntilTheLastOfItHasMelted) {
    sky->Hold(moods::Noon());
    LookAlongLaneAt({-4250, -2980});  // a village street, with lines, pavements and gardens
    engine.RunFrames(2);
    const auto under = [this](std::string_view weather, float amount, float snow = 0) {
        Service<Rendering>().surroundings.cover = {
            Service<Assets>().LoadNow<Texture>(WeatherNamed(weather).groundCover), {amount, amount, amount}, snow};
        return Picture();
    };
    const auto ahead = [](const std::vector<uint8_t>& picture) {
        const uint8_t* road = &picture[4 * (480 * 255 + 240)];
        return Vec3(road[0], road[1], road[2]);
    };
    const auto bare = under("Sunny", 1), snowy = under("Snowy", 1), dusty = under("Dusty", 1);
    EXPECT_GT(BrighterPixels(snowy, bare), 480 * 270 / 3);
    EXPECT_GT(ahead(snowy).b, std::max(ahead(bare).b, ahead(dusty).b) + 20);
    EXPECT_NEAR(ahead(snowy).r, ahead(snowy).b, 15);
    EXPECT_GT(ahead(dusty).r - ahead(dusty).b, ahead(bare).r - ahead(bare).b + 10);

    EXPECT_EQ(under("Snowy", 0.5f, 1), snowy) << "it has begun to clear";
    EXPECT_EQ(under("Sunny", 1, 1), snowy) << "nothing falls any more";
    EXPECT_EQ(under("Sunny", 1), bare);
}

TEST_F(RoadMaterials, EachBarrierMaterialLightsItsReflectorsAtNight) {
    const std::pair<std::string, Vec2> cases[] = {{roadside->barrierMaterial, {1700, 300}},
                                                  {roadside->barrierMaterial2, {1700, 300}},
                                                  {roadside->barrierMaterial3, {-3375, 3875}}};
    sky->Hold(moods::Night());
    for (const auto& [key, place] : cases) {
        LookAlongLaneAt(place);
        engine.RunFrames(2);
        Named(key).SetShader("ENVRoadDecalTransparent");
        const auto dark = Picture();
        Named(key).SetColor("_EmissionColor", roadside->barrierEmissionColor);
        EXPECT_GT(BrighterPixels(Picture(), dark), 4) << key;
        Named(key).SetColor("_EmissionColor", roadside->barrierNoEmissionColor);
        EXPECT_EQ(Picture(), dark) << key;
    }
}

}  // namespace
}  // namespace content::world
