#include "engine/render/FramePace.h"
#include "engine/render/PictureScale.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

/// Other cores paint a frame from when the main thread has prepared half of it.
struct Machine {
    Machine(float longest, float ownTime, float pixelTime, float least) : ownTime(ownTime), pixelTime(pixelTime) {
        scale.longestFrame = longest;
        scale.isOfProcessor = true;
        scale.StartFrom(least);
    }

    void Run(float seconds) {
        for (float past = 0; past < seconds;) {
            const float frame = std::max(ownTime, ownTime / 2 + pixelTime * scale.Scale() * scale.Scale());
            const float before = scale.Scale();
            scale.Note(frame, ownTime);
            changes += scale.Scale() != before;
            past += std::max(frame, 1 / 60.0f);
        }
    }

    float ownTime, pixelTime;  // seconds; the latter for a picture of the screen's size
    PictureScale scale;
    int changes = 0;
};

TEST(PictureScale, SettlesWhereTheFrameTimeAllows) {
    const struct {
        const char* what;
        float longest, ownTime, pixelTime, least, settled;
    } cases[] = {
        {"a still menu", 1 / 20.0f, 0.004f, 0.014f, 0.5f, 1.5f},
        {"a light drive", 1 / 30.0f, 0.006f, 0.015f, 0.5f, 1.34375f},
        {"a busy drive", 1 / 30.0f, 0.012f, 0.03f, 0.5f, 0.90625f},
        {"a town in the snow", 1 / 30.0f, 0.016f, 0.072f, 0.5f, 0.5625f},
        {"a main thread that takes too long at any size", 1 / 30.0f, 0.04f, 0.06f, 0.5f, 0.65625f},
        {"too much to paint at any size", 1 / 30.0f, 0.02f, 0.2f, 0.5f, 0.5f},
        {"a player who asked for less", 1 / 30.0f, 0.002f, 0.005f, 0.375f, 1.125f},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        Machine machine(each.longest, each.ownTime, each.pixelTime, each.least);
        machine.Run(30);
        EXPECT_EQ(machine.scale.Scale(), each.settled);
        machine.changes = 0;
        machine.Run(120);
        EXPECT_EQ(machine.changes, 0);
    }
}

TEST(PictureScale, FallsOnlyAsFarAsItMustAndGrowsBackAfterARest) {
    Machine machine(1 / 30.0f, 0.004f, 0.012f, 0.5f);
    machine.Run(30);
    const float calm = machine.scale.Scale();

    machine.scale.Note(0.5f, 0.1f);  // a stutter
    machine.Run(3);
    EXPECT_EQ(machine.scale.Scale(), calm);

    machine.pixelTime *= 3;
    machine.changes = 0;
    machine.Run(8);
    EXPECT_LE(machine.changes, 2);
    EXPECT_LT(machine.scale.Scale(), calm);
    EXPECT_GT(machine.scale.Scale(), 0.75f);

    const float busy = machine.scale.Scale();
    machine.pixelTime /= 3;
    machine.Run(1);
    EXPECT_EQ(machine.scale.Scale(), busy);
    machine.Run(30);
    EXPECT_EQ(machine.scale.Scale(), calm);
}

TEST(PictureScale, OnAChipFallsOnlyForFramesThatMiss30ASecondAndNotFar) {
    const struct {
        const char* what;
        float fixedTime, pixelTime, settled;
    } cases[] = {
        {"a strong chip", 0.002f, 0.008f, 0.85f},
        {"one that just holds 30", 0.004f, 0.029f, 0.85f},
        {"a weak one", 0.004f, 0.045f, 0.65625f},
        {"one that can't at any size", 0.01f, 0.2f, 0.51f},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        PictureScale scale;
        scale.StartFrom(0.85f);
        const auto run = [&](int frames, float pixelTime) {
            for (int frame = 0; frame < frames; ++frame)
                scale.Note(each.fixedTime + pixelTime * scale.Scale() * scale.Scale() / (0.85f * 0.85f), 0);
        };
        run(2000, each.pixelTime);
        EXPECT_NEAR(scale.Scale(), each.settled, 0.001f);
        run(2000, 0.005f);
        EXPECT_FLOAT_EQ(scale.Scale(), 0.85f) << "it comes back once the road is empty";
    }
}

TEST(FramePace, ShowsAsManyPicturesAsComeEvenly) {
    FramePace pace;
    const auto run = [&pace](int frames, float seconds, bool moved = true) {
        for (int frame = 0; frame < frames; ++frame) pace.Note(frame % 30 == 0 ? 0.05f : seconds, moved);
        return pace.Rate();
    };
    EXPECT_EQ(run(600, 0.012f), 60) << "a stutter now and then changes nothing";
    EXPECT_EQ(run(120, 0.020f), 30);
    EXPECT_EQ(run(2000, 0.015f), 30) << "it would soon miss 60 again";
    EXPECT_EQ(run(300, 0.010f), 30);
    EXPECT_EQ(run(600, 0.010f), 60);

    EXPECT_EQ(run(30, 0.004f, false), 60);
    EXPECT_EQ(run(90, 0.004f, false), 10);
    EXPECT_EQ(run(300, 0.090f, false), 10);
    EXPECT_EQ(run(1, 0.004f), 60) << "at the next touch, however long a resting chip took";
}

}  // namespace
}  // namespace engine
