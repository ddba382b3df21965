// After a wanted change of the look, RIGWAY_RENEW_PICTURES=1 writes the pictures anew: look at them before you commit.
#include <stb_image.h>
#include <stb_image_write.h>

#include "content/sky/Weathers.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/object/Json.h"
#include "engine/render/Rendering.h"
#include "samples/render/Roadside.h"
#include "tests/support/TestEngine.h"

namespace content {
namespace {

constexpr int Width = 320, Height = 180;
constexpr int Block = 10;  // pixels that are compared together, so that a drop of rain may fall elsewhere

TEST(Weathers, EveryConditionHasItsBakedSky) {
    TestEngine engine;
    for (const records::WeatherCondition condition : ValuesOf<records::WeatherCondition>()) {
        if (condition == records::WeatherCondition::None) continue;
        const Weather& weather = WeatherNamed(NameOf(condition));
        const Handle<SkyParameters> baked = Service<Assets>().LoadNow<SkyParameters>(weather.SkyKey());
        ASSERT_TRUE(baked) << weather.name;
        EXPECT_EQ(ToJson(*baked), ToJson(weather.Parameters()));
    }
}

// A drive has a distance fog of 0.0015 a metre by day and 0.0025 by night on top of its weather.
TEST(Weathers, FairOnesLeaveTheHillsInSightAndNoneHidesTheRoad) {
    for (const Weather& weather : Weathers()) {
        for (const auto& [sunHeight, sceneFog] : {std::pair(50.0f, 0.0015f), {-20.0f, 0.0025f}}) {
            const Mood mood = weather.Parameters().MoodAt(sunHeight);
            const float halfHiddenAt = std::log(2.0f) / (mood.fog + sceneFog * mood.sceneFog);
            EXPECT_GT(halfHiddenAt, weather.name.starts_with("Sunny") ? 900 : 60) << weather.name;
        }
    }
}

TEST(Weathers, TheMainSkyKeepsItsMoonInADriversSight) {
    TestEngine engine;
    Sky& sky = *InstantiateNow(WeatherKey::MainSky)->Get<Sky>();
    EXPECT_TRUE(sky.SunLight().Owner().GetInChildren<LensFlare>());
    for (const float hour : {20.5f, 0.0f, 3.5f}) {
        sky.SetHour(hour);
        sky.Update();
        EXPECT_EQ(sky.CurrentMood().moon, 1);
        EXPECT_NEAR(sky.CurrentMood().sunHeight, 14, 4) << hour;
    }
}

/// The largest difference of a channel's mean in any block, 0..255.
double LargestDifference(const uint8_t* a, const uint8_t* b) {
    std::map<std::array<int, 3>, double> sums;
    for (int i = 0; i < Width * Height * 4; ++i)
        sums[{i / 4 % Width / Block, i / 4 / Width / Block, i % 4}] += a[i] - b[i];
    double largest = 0;
    for (const auto& [block, sum] : sums) largest = std::max(largest, std::abs(sum) / (Block * Block));
    return largest;
}

TEST(Weathers, OneLorryLooksAsItDid) {
    const struct {
        const char *picture, *weather;
        float hour;
    } cases[] = {{"noon", "Sunny", 12}, {"dusk", "Sunny", 19}, {"night", "Sunny", 23},
                 {"rain", "Rainy", 11}, {"snow", "Snowy", 11}, {"fog", "Foggy", 9}};
    for (const auto& [picture, weather, hour] : cases) {
        TestEngine engine({.width = Width, .height = Height});
        samples::Roadside stage(Object::Create("Stage"));
        ShowWeather(*stage.sky, weather);
        stage.sky->north = 200;
        stage.sky->SetHour(hour);
        stage.SetHeadLamps(hour != 12);
        engine.RunFrames(2);
        const Pixels drawn = Service<Rendering>().TakePicture();

        const std::string file = Concat("tests/content/sky/pictures/", picture, ".png");
        if (std::getenv("RIGWAY_RENEW_PICTURES")) stbi_write_png(file.c_str(), Width, Height, 4, drawn.rgba.data(), 0);
        int width = 0, height = 0;
        const std::unique_ptr<uint8_t, void (*)(void*)> kept(stbi_load(file.c_str(), &width, &height, nullptr, 4),
                                                             stbi_image_free);
        ASSERT_TRUE(kept && width == Width && height == Height) << file;
        EXPECT_LT(LargestDifference(drawn.rgba.data(), kept.get()), 12) << file;
    }
}

}  // namespace
}  // namespace content
