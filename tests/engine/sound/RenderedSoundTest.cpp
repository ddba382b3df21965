// What comes out of the mixing desk.
#include "engine/assets/Assets.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/LayeredLoops.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/ReverbZone.h"
#include "tests/engine/sound/Signals.h"
#include "tests/support/TestEngine.h"

namespace engine {
namespace {

class RenderedSoundTest : public testing::Test {
protected:
    RenderedSoundTest() {
        auto opened = std::make_unique<OfflineDevice>();
        device = opened.get();
        Service<Mixer>().UseDevice(std::move(opened));
    }

    /// Runs the frames, and gives what the left speaker plays in that time.
    std::span<const float> Listen(double seconds, const std::function<void()>& eachFrame = [] {}) {
        const size_t before = left.size();
        std::vector<float> both(size_t(2 * TestRate / 50));
        for (int frame = RoundHalfAway(seconds * 50); frame > 0; --frame) {
            eachFrame();
            engine.RunFrames();
            device->Render(both);
            for (size_t i = 0; i < both.size(); i += 2) left.push_back(both[i]);
        }
        return std::span(left).subspan(before);
    }
    std::span<const float> Settled() {
        Listen(0.4);
        return Listen(0.5);
    }

    /// Each loop is a tone of a tenth of its centre in Hz.
    static Handle<LoopSet> Tones(float level) {
        std::vector<Loop> layers;
        for (double centre : {600, 800, 1050, 1400, 1800, 2400}) {
            std::vector<float> tone = Tone(centre / 10, 1);
            for (bool onLoad : {true, false}) {
                for (float& sample : tone) sample *= onLoad ? level : 0.5f;
                layers.push_back({centre, onLoad, TestRate, ToShorts(tone)});
            }
        }
        return std::make_shared<LoopSet>(layers, Whines{Loop{8, false, TestRate, ToShorts(Tone(400, 1))}});
    }

    TestEngine engine;
    OfflineDevice* device;
    std::vector<float> left;
    AudioSource& source = Object::Create("Source").Add<AudioSource>();
};

TEST_F(RenderedSoundTest, AClipIsHeardAtItsLevelAndSideAndNoChangeClicks) {
    source.clip = std::make_shared<AudioClip>(AudioClip::Whole(Tone(100, 0.5), 1, TestRate));
    source.loop = true;
    source.Play();
    EXPECT_NEAR(Peak(Settled()), 0.5, 0.03);
    source.volume = 0.1f;
    source.pitch = 1.5f;
    EXPECT_NEAR(Hertz(Settled()), 150, 1);

    source.spatialBlend = 1;
    source.Owner().SetPosition({1, 0, 0});
    const float fromTheRight = Peak(Settled());
    source.Owner().SetPosition({-1, 0, 0});
    EXPECT_GT(Peak(Settled()), 3 * fromTheRight);

    source.spatialBlend = 0;
    source.volume = 1;
    Listen(0.14);
    source.Stop();
    EXPECT_EQ(Peak(Settled()), 0);
    EXPECT_LT(LargestStep(left), 1.5 * StepOfTone(150, 0.5));
}

TEST_F(RenderedSoundTest, ARecordingOfAnyRateHasItsOwnPitch) {
    source.loop = true;
    for (int rate : {22050, 32000, 48000}) {
        source.clip = std::make_shared<AudioClip>(AudioClip::Whole(Tone(100, 1), 1, rate));
        source.Play();
        EXPECT_NEAR(Hertz(Settled()), 100.0 * rate / TestRate, 0.5) << rate;
    }
}

TEST_F(RenderedSoundTest, HighPassAndReverbAreHeard) {
    source.loop = true;
    source.highPass = {10'000, 10};
    source.volume = 0.1f;
    for (auto [hertz, low, high] : {std::tuple(1000, 0.0, 0.001), std::tuple(10'000, 0.4, 0.55)}) {
        source.clip = std::make_shared<AudioClip>(AudioClip::Whole(Tone(hertz, 0.1), 1, TestRate));
        source.Play();
        source.volume = hertz == 1000 ? 0.1f : 0.05f;
        EXPECT_THAT(Peak(Settled()) * 0.1f / source.volume, testing::AllOf(testing::Gt(low), testing::Lt(high)))
            << hertz;
    }

    source.Stop();
    source.highPass = {};
    source.spatialBlend = source.volume = 1;
    source.Owner().Add<ReverbZone>();
    Listen(1);
    source.PlayOnce(std::make_shared<AudioClip>(AudioClip::Whole(Tone(500, 0.1), 1, TestRate)));
    Listen(0.3);
    EXPECT_GT(Peak(Listen(0.2)), 0.005);
}

TEST_F(RenderedSoundTest, AStreamGoesRoundWithoutASeamAndOutlivesItsRelease) {
    Assets& assets = Service<Assets>();
    assets.AddBaked("music", AudioClip::Streamed(Tone(200, 1.5, 2), 2, TestRate, 6));
    EXPECT_EQ(assets.LoadNow<AudioClip>("music")->Seconds(), 9);
    source.PlayOnce(Handle<AudioClip>("music"));
    assets.DropUnused();
    Listen(4);
    EXPECT_NEAR(Peak(Settled()), 0.5, 0.03);
    Listen(3.9);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_LT(Peak(Listen(0.3)), 0.05) << "it fades out";
    EXPECT_FALSE(source.IsPlaying());

    source.PlayOnce(Handle<AudioClip>("music"));
    Listen(0.5);
    Destroy(source);
    assets.DropUnused();
    EXPECT_EQ(Peak(Settled()), 0);
    EXPECT_EQ(assets.References<AudioClip>("music"), std::nullopt);
    EXPECT_LT(LargestStep(left), 1.5 * StepOfTone(200, 0.5));
}

TEST_F(RenderedSoundTest, LayeredLoopsFollowAWildDriverWithoutAClick) {
    LayeredLoops& motor = Object::Create("Motor").Add<LayeredLoops>();
    motor.loops = Tones(0.5f);
    LayeredLoops::Inputs& inputs = motor.inputs;
    for (float rpm : {600, 930, 2400, 1234}) {
        inputs.value = rpm;
        EXPECT_NEAR(Hertz(Settled()), rpm / 10, 0.5) << rpm;
    }
    inputs.value = 600;
    for (float step : {100, -100}) {
        Listen(0.36, [&] {
            inputs.value += step;
            inputs.onLoad = !inputs.onLoad;
        });
    }
    EXPECT_LT(LargestStep(left), StepOfTone(240, 0.5));

    inputs = {.value = 600, .onLoad = true};
    const float pulling = Peak(Settled());
    inputs.shifting = true;
    Listen(1);
    EXPECT_NEAR(Peak(Settled()) / pulling, 0.5, 0.05);

    inputs = {.value = 2000};
    Settled();
    for (const auto& [revs, shifts] : {std::pair(700.0f, true), {1500.0f, false}}) {
        inputs.value = revs;
        inputs.shifting = shifts;
        EXPECT_GT(Hertz(Listen(0.3)), 140) << "the pitch sinks to that of the next gear, not with the revs between";
    }
    EXPECT_NEAR(Hertz(Settled()), 150, 3);

    motor.idleValue = 1000;
    motor.valueLimit = 7000;
    inputs.value = 4000;
    EXPECT_NEAR(Hertz(Settled()), 150, 0.5);
    inputs = {.speed = -12, .reversing = true};
    Listen(0.5);
    EXPECT_NEAR(Hertz(Settled()), 600, 2);
    inputs = {.value = NAN};
    EXPECT_EQ(Peak(Settled()), 0);
}

TEST_F(RenderedSoundTest, AWhineRisesWithWhatTurnsItAndATurboTakesItsTime) {
    const Loop silence{100, false, TestRate, ToShorts(std::vector<float>(TestRate))};
    Loop pulling = silence;
    pulling.onLoad = true;
    const auto whining = [&](Whine part, double centre) {
        Whines whines;
        whines[part] = {centre, false, TestRate, ToShorts(Tone(400, 1))};
        return std::make_shared<LoopSet>(std::vector{silence, pulling}, whines);
    };
    LayeredLoops& motor = Object::Create("Motor").Add<LayeredLoops>();
    motor.loops = whining(FinalDrive, 90);
    for (float kmh : {45, 90}) {
        motor.inputs = {.speed = kmh};
        EXPECT_NEAR(Hertz(Settled()), 400 * kmh / 90, 2);
    }
    const float fast = Peak(Settled());
    motor.inputs = {.speed = 45};
    EXPECT_LT(Peak(Settled()), fast / 3);

    motor.loops = whining(Turbo, 1);
    motor.inputs = {.value = 100};
    Listen(3);
    motor.inputs.onLoad = true;
    const float atOnce = Peak(Listen(0.3));
    Listen(3);
    EXPECT_GT(Peak(Settled()), 2 * atOnce);
}

TEST_F(RenderedSoundTest, TwoViewsOfAMachineAreExchangedInPhaseInEitherOrder) {
    Object& machine = Object::Create("Machine");
    Object *heard = &machine.AddChild("Outside"), *resting = &Object::CreateInactive("Cab", &machine);
    for (Object* view : {heard, resting}) view->Add<LayeredLoops>().loops = Tones(1);
    heard->Get<LayeredLoops>()->inputs = {.value = 1050, .onLoad = true};
    const float level = Peak(Settled());
    for (bool offFirst : {true, false}) {
        heard->SetActive(!offFirst);
        resting->SetActive(true);
        heard->SetActive(false);
        std::swap(heard, resting);
        for (int i = 0; i < 15; ++i) EXPECT_NEAR(Peak(Listen(0.02)), level, 0.03);
    }
    heard->SetActive(false);
    EXPECT_EQ(Peak(Settled()), 0);
}

}  // namespace
}  // namespace engine
