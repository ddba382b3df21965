// Sets the materials of the roadside as the game's weather does, and looks at a highway of a baked cell.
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

TEST_F(RoadMaterials, SnowOnEachMaterialOfTheTableWhitensItsGroundAndMeltsAgain) {
    sky->Hold(moods::Noon());
    LookAlongLaneAt({-4250, -2980});  // a village street, with lines, pavements and gardens
    engine.RunFrames(2);
    const auto bare = Picture();
    for (const Decals& decals : roadside->decalForWeather) {
        Material& material = Named(decals.defaultMaterial);
        const std::string shader(material.ShaderName());
        material.SetShader("ENVRoadDecalTransparent");
        material.SetFloat("_Float0", 2);
        const auto covered = Picture();
        EXPECT_NE(covered, bare) << material.name;
        if (!decals.cutout) EXPECT_GT(BrighterPixels(covered, bare), 100) << material.name;  // lines are white anyway
        material.SetShader(shader);
        EXPECT_EQ(Picture(), bare) << material.name;
    }
}

TEST_F(RoadMaterials, TheDecalPictureDecidesBetweenSnowAndDust) {
    sky->Hold(moods::Noon());
    LookAlongLaneAt({-4250, -2980});
    engine.RunFrames(2);
    const auto roadUnder = [&](std::string_view weather, float amount) {
        Material& asphalt = Named(roadside->decalForWeather[0].defaultMaterial);
        asphalt.SetShader("ENVRoadDecalTransparent");
        asphalt.SetFloat("_Float0", amount);
        asphalt.SetTexture("_DECAL", Service<Assets>().LoadNow<Texture>(WeatherNamed(weather).groundCover));
        const std::vector<uint8_t> picture = Picture();
        const uint8_t* ahead = &picture[4 * (480 * 255 + 240)];
        return Vec3(ahead[0], ahead[1], ahead[2]);
    };
    const Vec3 bare = roadUnder("Dusty", 0), dust = roadUnder("Dusty", 1), snow = roadUnder("Snowy", 2);
    EXPECT_GT(dust.r - dust.b, bare.r - bare.b + 10);
    EXPECT_GT(snow.b, std::max(bare.b, dust.b) + 20);
    EXPECT_NEAR(snow.r, snow.b, 15);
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
