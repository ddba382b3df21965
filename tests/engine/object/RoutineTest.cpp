#include "engine/object/Scene.h"
#include "engine/object/Tween.h"
#include "tests/support/TestEngine.h"

namespace engine {
namespace {

struct Worker : Component {};

template <auto MakeWait>
void InRoutine(Worker& worker, bool& done) {
    worker.Start([&done]() -> Routine {
        co_await MakeWait();
        done = true;
    });
}

TEST(Waits, EndOrGoOnWithTheirOwner) {
    const struct {
        const char* what;
        void (*happen)(Worker&);
    } events[] = {
        {"nothing", [](Worker&) {}},
        {"pause", [](Worker&) { Time::SetScale(0); }},
        {"disabled", [](Worker& worker) { worker.SetEnabled(false); }},
        {"off and on", [](Worker& worker) { worker.Owner().SetActive(false), worker.Owner().SetActive(true); }},
        {"destroyed", [](Worker& worker) { Destroy(worker); }},
        {"scene change", [](Worker&) { Service<Scenes>().RemoveAllBut(nullptr); }},
        {"scene change, marked",
         [](Worker& worker) { worker.Owner().KeepOverScenes(), Service<Scenes>().RemoveAllBut(nullptr); }},
    };
    // The frame in which each is over, for the events above; 0 is never.
    const struct {
        const char* what;
        void (*start)(Worker&, bool&);
        std::array<int, 7> frames;
    } waits[] = {
        {"Seconds", InRoutine<[] { return Seconds(0.1f); }>, {5, 0, 5, 0, 0, 0, 5}},
        {"RealSeconds", InRoutine<[] { return RealSeconds(0.1f); }>, {5, 5, 5, 0, 0, 0, 5}},
        {"Frames", InRoutine<[] { return Frames(3); }>, {3, 3, 3, 0, 0, 0, 3}},
        {"NextPhysicsStep", InRoutine<[] { return NextPhysicsStep(); }>, {1, 0, 1, 0, 0, 0, 1}},
        {"EndOfFrame", InRoutine<[] { return EndOfFrame(); }>, {1, 1, 1, 0, 0, 0, 1}},
        {"Until", InRoutine<[] { return Until([] { return true; }); }>, {1, 1, 1, 0, 0, 0, 1}},
        {"After", [](Worker& w, bool& done) { w.After(0.1f, [&done] { done = true; }); }, {5, 0, 5, 5, 0, 0, 5}},
        {"AfterReal",
         [](Worker& w, bool& done) { w.AfterReal(0.1f, [&done] { done = true; }); },
         {5, 5, 5, 5, 0, 0, 5}},
    };
    for (const auto& wait : waits) {
        for (size_t i = 0; i < std::size(events); ++i) {
            TestEngine engine;
            Worker& worker = Object::Create("worker").Add<Worker>();
            bool done = false;
            wait.start(worker, done);
            EXPECT_FALSE(done) << wait.what;
            events[i].happen(worker);
            const bool isOver = engine.RunUntil([&] { return done; }, 1);
            EXPECT_EQ(isOver ? Time::FrameCount() : 0, wait.frames[i]) << wait.what << ", " << events[i].what;
        }
    }
}

Task<int> Doubled(Reply<int> reply) { co_return 2 * co_await reply; }

TEST(Routines, RunTheirFirstPartAtOnceAndNest) {
    TestEngine engine;
    Worker& worker = Object::Create("worker").Add<Worker>();
    const Reply<int> reply;
    std::string story;
    worker.Start([&]() -> Routine {
        story += "asked ";
        story += Concat(co_await Doubled(reply));
        co_await Until([] { return true; });
        story += " in the same frame";
    });
    engine.RunFrames(3);
    EXPECT_EQ(story, "asked ");
    reply.Give(21);
    engine.RunFrames();
    EXPECT_EQ(story, "asked 42 in the same frame");
}

TEST(Routines, ThatDestroyTheirObjectRunOnToTheirNextWait) {
    TestEngine engine;
    Worker& worker = Object::Create("worker").Add<Worker>();
    int steps = 0;
    const RoutineHandle handle = worker.Start([&]() -> Routine {
        co_await NextFrame();
        Destroy(worker.Owner());
        ++steps;
        co_await NextFrame();
        ++steps;
    });
    engine.RunFrames(3);
    EXPECT_EQ(steps, 1);
    EXPECT_FALSE(handle.IsRunning());
}

TEST(Routines, FailAloneAndNameTheirOwner) {
    TestEngine engine;
    const LogCapture log;
    Worker& worker = Object::Create("gate").Add<Worker>();
    worker.Start([]() -> Routine {
        co_await NextFrame();
        throw InputError("jammed");
    });
    bool done = false;
    InRoutine<[] { return Frames(2); }>(worker, done);
    engine.RunFrames(2);
    EXPECT_THAT(log.lines, testing::ElementsAre("A routine of Worker on gate failed: jammed"));
    EXPECT_TRUE(done);
}

}  // namespace
}  // namespace engine
