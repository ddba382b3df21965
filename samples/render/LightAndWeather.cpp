// One lorry at every hour and in every weather. Left and right turn the clock, up and down choose the weather, and the
// digits 0 to 3 the quality level.
#include "content/sky/Weathers.h"
#include "engine/assets/Template.h"
#include "engine/device/Input.h"
#include "engine/render/Rendering.h"
#include "samples/render/Roadside.h"

namespace samples {
namespace {

class LightAndWeather : public Playable {
    Routine Build() override {
        stage.emplace(Owner());
        stage->sky->north = 200;
        InstantiateNow(content::WeatherKey::SunFlare, {.parent = stage->sky->SunLight().Owner()});
        Show(0, 10);
        co_return;
    }

    void Show(int weatherIndex, float hour) {
        const int count = int(content::Weathers().size());
        weather = (weatherIndex + count) % count;
        content::ShowWeather(*stage->sky, content::Weathers()[weather].name);
        SetHour(hour);
    }

    void SetHour(float hour) {
        Sky& sky = *stage->sky;
        sky.SetHour(hour);
        sky.Update();
        stage->SetHeadLamps(sky.CurrentMood().night > 0.15f);
        if (Object* flare = sky.SunLight().Owner().Child(0))
            flare->SetActive(sky.IsDay() && sky.CurrentMood().overcast < 0.2f);
    }

    void Frame() override {
        const Input& input = Service<Input>();
        if (const int turn = input.IsHeld(Key::Right) - input.IsHeld(Key::Left))
            SetHour(stage->sky->Hour() + float(turn) * 2 * Time::RealDelta());
        if (const int step = input.WasPressed(Key::Down) - input.WasPressed(Key::Up))
            Show(weather + step, stage->sky->Hour());
        for (int level = 0; const Key key : {Key::Digit0, Key::Digit1, Key::Digit2, Key::Digit3}) {
            if (input.WasPressed(key)) Service<Rendering>().ApplyQuality(level);
            ++level;
        }
    }

    Routine Tour() override {
        constexpr std::pair<const char*, float> Hours[] = {{"dawn", 5.6f},    {"morning", 7.5f}, {"noon", 12},
                                                           {"sunset", 18.2f}, {"dusk", 19},      {"night", 22}};
        for (const auto& [name, hour] : Hours) {
            Show(0, hour);
            co_await Picture(Concat("light-", name));
        }
        for (int index = 1; index < int(content::Weathers().size()); ++index) {
            Show(index, 11);
            co_await Picture(Concat("weather-", content::Weathers()[index].name));
        }
        content::ShowWeather(*stage->sky, "Rainy");
        SetHour(23);
        co_await Picture("weather-Rainy-night");
    }

    std::optional<Roadside> stage;
    int weather = 0;
};

}  // namespace

PLAYABLE(LightAndWeather, "light-and-weather", "One lorry at every hour and in every weather");

}  // namespace samples
