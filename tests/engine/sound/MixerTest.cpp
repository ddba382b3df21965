#include "engine/sound/Mixer.h"

#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/ReverbZone.h"
#include "tests/engine/sound/Signals.h"
#include "tests/support/TestEngine.h"

namespace engine {
namespace {

using testing::ElementsAre;

class MixerTest : public testing::Test {
protected:
    MixerTest() { mixer.listener = Object::Create("Ear"); }

    static Handle<AudioClip> Clip(const std::string& key, double seconds) {
        Service<Assets>().Add(key, std::make_shared<AudioClip>(AudioClip::Whole(Tone(100, seconds), 1, TestRate)));
        return Handle<AudioClip>(key);
    }
    static AudioSource& LoopAt(const std::string& key, Vec3 position) {
        AudioSource& source = Object::Create(key).Add<AudioSource>();
        source.Owner().SetPosition(position);
        source.clip = Clip(key, 1);
        source.loop = true;
        source.spatialBlend = 1;
        source.Play();
        return source;
    }

    TestEngine engine;
    Mixer& mixer = Service<Mixer>();
    SilentDevice& device = *mixer.Silent();
};

TEST_F(MixerTest, WhatSoundsAfterEachRowOfCalls) {
    // The own clip lasts 1 s, the other 0.5 s.
    const std::pair<std::string, std::vector<std::string>> cases[] = {
        {"play wait", {"own"}},
        {"play wait wait wait", {}},
        {"play wait wait play wait", {"own"}},
        {"loop play wait wait wait", {"own"}},
        {"loop play wait wait wait unloop wait", {"own"}},
        {"loop play wait unloop wait wait", {}},
        {"loop once wait wait", {}},
        {"play once once wait", {"once", "once", "own"}},
        {"once play play wait", {"once", "own"}},
        {"play once wait stop", {}},
        {"play wait off", {}},
        {"loop play wait off on", {}},
        {"off play once on", {}},
        {"auto off on wait", {"own"}},
        {"play disable wait", {"own"}},
        {"play disable off wait on", {}},
        {"play faster wait wait", {}},
        {"play pause wait wait wait", {}},
        {"play wait leave wait wait wait return wait", {"own"}},
    };
    const Handle<AudioClip> own = Clip("own", 1), other = Clip("once", 0.5);
    for (const auto& [script, heard] : cases) {
        AudioSource& source = Object::Create("Source").Add<AudioSource>();
        source.clip = own;
        const std::map<std::string, std::function<void()>> steps = {
            {"play", [&] { source.Play(); }},
            {"once", [&] { source.PlayOnce(other); }},
            {"stop", [&] { source.Stop(); }},
            {"loop", [&] { source.loop = true; }},
            {"unloop", [&] { source.loop = false; }},
            {"auto", [&] { source.playOnStart = true; }},
            {"faster", [&] { source.pitch = 2; }},
            {"off", [&] { source.Owner().SetActive(false); }},
            {"on", [&] { source.Owner().SetActive(true); }},
            {"disable", [&] { source.SetEnabled(false); }},
            {"pause", [&] { Time::SetScale(0); }},
            {"leave", [&] { Service<Device>().SetPaused(true); }},
            {"return", [&] { Service<Device>().SetPaused(false); }},
            {"wait", [&] { engine.RunSeconds(0.4); }},
        };
        std::istringstream words(script);
        for (std::string word; words >> word;) steps.at(word)();
        EXPECT_EQ(source.IsPlaying(), !heard.empty()) << script;
        engine.RunFrames();
        EXPECT_EQ(device.Heard(), heard) << script;
        Destroy(source.Owner());
        EXPECT_THAT(device.Heard(), ElementsAre());
        Time::SetScale(1);
    }
}

TEST_F(MixerTest, AClipThatIsStillLoadingBeginsWhenItArrivesAndAMissingOneEnds) {
    const LogCapture log;
    Service<Assets>().AddBaked("slow", AudioClip::Whole(Tone(100, 0.1), 1, TestRate));
    Service<Assets>().SetDelay("slow", 20);
    AudioSource& source = Object::Create("Source").Add<AudioSource>();
    source.PlayOnce(Handle<AudioClip>("slow"));
    source.PlayOnce(Handle<AudioClip>("missing"));
    engine.RunFrames(20);
    ASSERT_THAT(device.Heard(), ElementsAre("slow"));
    EXPECT_EQ(device.Find("slow")->sound.fromSeconds, 0);
    engine.RunFrames(6);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(Service<Assets>().References<AudioClip>("slow"), 0);
}

TEST_F(MixerTest, TheNearestOfThreeHundredAreHeardAndALoopComesBackInTime) {
    for (int i = 0; i < 300; ++i) LoopAt(Concat(100 + i), {0, 0, 2 + i});
    engine.RunFrames();
    ASSERT_EQ(device.Heard().size(), 32);
    EXPECT_EQ(device.Heard().back(), "131");
    EXPECT_EQ(CountAllocations([&] { engine.RunSeconds(2.28); }), 0);

    mixer.listener->SetPosition({0, 0, 400});
    engine.RunFrames();
    EXPECT_EQ(device.Heard().size(), 32);
    EXPECT_EQ(device.Heard().front(), "368");
    EXPECT_NEAR(device.Find("399")->sound.fromSeconds, 0.3, 0.001);
    EXPECT_EQ(device.Find("399")->settings.pitch, 1) << "a jump of the listener is no motion";
}

TEST_F(MixerTest, VolumesPlaceAndMotionShapeTheVoice) {
    AudioSource& car = LoopAt("car", {0, 0, 20});
    car.minDistance = 5;
    car.maxDistance = 100;
    car.volume = 0.8f;
    car.group = SoundGroup::Traffic;
    mixer.SetVolume(SoundGroup::Traffic, 0.5f);
    mixer.SetVolume(SoundGroup::Master, 0.5f);
    mixer.SetVolume(SoundGroup::Cab, 0);
    mixer.listener->SetLocalEuler({0, 90, 0});
    engine.RunFrames();
    const VoiceSettings& voice = device.Find("car")->settings;
    EXPECT_FLOAT_EQ(voice.gain, 0.8f * 0.25f * 0.25f);
    EXPECT_NEAR(voice.side, -1, 1e-4);

    car.rollOff = Curve::Linear(0, 1, 1, 0);
    car.spatialBlend = 0.5f;
    engine.RunFrames();
    EXPECT_NEAR(voice.gain, 0.8f * 0.25f * 0.9f, 1e-4);

    car.rollOff = {};
    car.spatialBlend = 1;
    for (int frame = 0; frame < 50; ++frame) {
        car.Owner().SetPosition(car.Owner().Position() + Vec3(0, 0, 30 * Time::PhysicsStep));
        engine.RunFrames();
    }
    EXPECT_NEAR(voice.pitch, 343.0 / (343 + 15), 1e-3);

    car.Owner().SetPosition({0, 0, 100});
    engine.RunFrames();
    EXPECT_THAT(device.Heard(), ElementsAre());
    EXPECT_TRUE(car.IsPlaying());
}

TEST_F(MixerTest, TheListenerSitsOnTheMainCameraAndStaysWhenItIsGone) {
    mixer.listener = nullptr;
    Object& camera = Object::Create("Camera").Add<Camera>().Owner();
    camera.SetPosition({1, 2, 3});
    engine.RunFrames();
    Destroy(camera);
    engine.RunFrames();
    EXPECT_EQ(mixer.ListenerPosition(), Vec3(1, 2, 3));
}

TEST_F(MixerTest, ReverbGlidesInUnderARoofAndOutAgain) {
    ReverbZone& roof = Object::Create("Roof").Add<ReverbZone>();
    roof.Owner().SetPosition({12.5f, 0, 0});
    engine.RunFrames();
    EXPECT_LT(device.reverb.strength, 0.1);
    engine.RunSeconds(1);
    EXPECT_FLOAT_EQ(device.reverb.strength, 0.5);
    roof.SetEnabled(false);
    engine.RunSeconds(1);
    EXPECT_EQ(device.reverb.strength, 0);
}

}  // namespace
}  // namespace engine
