#include "engine/object/Jobs.h"
#include "engine/object/Scene.h"
#include "engine/object/Tween.h"
#include "tests/support/TestEngine.h"

namespace engine {
namespace {

std::string heard;

/// Writes down its callbacks, and does something in one of them.
class Probe : public Component {
public:
    explicit Probe(std::string when = "", std::function<void(Probe&)> deed = {}) : when(when), deed(deed) {}

    Ref<Object> target;
    std::vector<Ref<Probe>> friends;
    int number = 0;
    FIELDS(Probe, target, friends, number)

private:
    void Created() override { Note("Created"); }
    void Enabled() override { Note("Enabled"); }
    void Started() override { Note("Started"); }
    void Physics() override { Note("Physics"); }
    void Frame() override { Note("Frame"); }
    void FrameEnd() override { Note("FrameEnd"); }
    void Disabled() override { Note("Disabled"); }
    void Destroyed() override { Note("Destroyed"); }

    void Note(const std::string& callback) {
        heard += Concat(Owner().name, ".", callback, " ");
        if (callback == when && deed) std::exchange(deed, nullptr)(*this);
    }

    std::string when;
    std::function<void(Probe&)> deed;
};

/// "a" with its child "b", switched on as one batch.
Object& Family(const std::string& when = "", std::function<void(Probe&)> deed = {}) {
    Object& a = Object::CreateInactive("a");
    a.Add<Probe>(when, deed);
    a.AddChild("b").Add<Probe>();
    a.SetActive(true);
    return a;
}

void DestroyOwner(Probe& probe) { Destroy(probe.Owner()); }

TEST(Callbacks, ComeInTheirOrder) {
    const std::string arrival = "a.Created b.Created a.Enabled b.Enabled ";
    const std::string frame = "a.Physics b.Physics a.Frame b.Frame a.FrameEnd b.FrameEnd ";
    const std::string end = "a.Disabled b.Disabled a.Destroyed b.Destroyed ";
    const struct {
        const char* what;
        std::function<void()> setUp;
        std::string expected;
    } cases[] = {
        {"a batch", [] { Family(); }, arrival + "a.Started b.Started " + frame},
        {"destroyed in Created", [] { Family("Created", DestroyOwner); }, "a.Created a.Destroyed "},
        {"destroyed before it starts", [] { Destroy(Family()); }, arrival + end},
        {"destroyed in its own Frame", [] { Family("Frame", DestroyOwner); },
         arrival + "a.Started b.Started a.Physics b.Physics a.Frame " + end},
        {"toggled in Started",
         [] {
             Family("Started", [](Probe& probe) {
                 probe.Owner().SetActive(false);
                 probe.Owner().SetActive(true);
             });
         },
         arrival + "a.Started a.Disabled b.Disabled a.Enabled b.Enabled b.Started " + frame},
        {"a disabled component", [] { Family("Created", [](Probe& probe) { probe.SetEnabled(false); }); },
         "a.Created b.Created b.Enabled b.Started b.Physics b.Frame b.FrameEnd "},
        {"made in a physics step",
         [] { Object::Create("a").Add<Probe>("Physics", [](Probe&) { Object::Create("b").Add<Probe>(); }); },
         "a.Created a.Enabled a.Started a.Physics b.Created b.Enabled b.Started a.Frame b.Frame a.FrameEnd "
         "b.FrameEnd "},
        {"the parent destroyed while the child ends",
         [] {
             Object& a = Object::Create("a");
             a.Add<Probe>();
             Destroy(a.AddChild("b").Add<Probe>("Disabled", [&a](Probe&) { Destroy(a); }).Owner());
         },
         "a.Created a.Enabled b.Created b.Enabled b.Disabled a.Disabled a.Destroyed b.Destroyed "},
    };
    for (const auto& test : cases) {
        TestEngine engine;
        heard.clear();
        test.setUp();
        engine.RunFrames();
        EXPECT_EQ(heard, test.expected) << test.what;
    }
}

TEST(Scenes, StartNothingUntilTheLastObjectHasArrived) {
    TestEngine engine;
    heard.clear();
    Scene& scene = Service<Scenes>().AddDormant("cell");
    for (const char* name : {"a", "b"}) Object::CreateIn(scene, name).Add<Probe>();
    EXPECT_EQ(FindFirst<Probe>(), nullptr);

    for (Activation activation(scene); !activation.Continue(-1);) engine.RunFrames();
    EXPECT_EQ(heard, "a.Created b.Created a.Enabled b.Enabled ");
    engine.RunFrames();
    EXPECT_THAT(heard, testing::HasSubstr("b.Enabled a.Started b.Started "));
}

TEST(Scenes, SpareMarkedObjectsWhileTheyStandAtTheRoot) {
    TestEngine engine;
    const Ref<Object> truck = Object::Create("truck");
    const Ref<Object> camera = Object::Create("camera");
    const Ref<Object> passenger = Object::Create("passenger");
    for (const Ref<Object>& marked : {camera, passenger}) {
        marked->KeepOverScenes();
        marked->SetParent(truck.Get());
    }
    camera->SetParent(nullptr);

    Service<Scenes>().RemoveAllBut(nullptr);
    EXPECT_TRUE(camera);
    EXPECT_FALSE(truck);
    EXPECT_FALSE(passenger);
}

TEST(Objects, AreGoneAtOnceAndTheirRefsNeverComeBack) {
    TestEngine engine;
    Object& list = Object::Create("list");
    const Ref<Probe> row = list.AddChild("row").Add<Probe>();
    list.DestroyChildren();
    EXPECT_EQ(list.ChildCount(), 0);
    engine.RunFrames();
    list.AddChild("row").Add<Probe>();
    EXPECT_FALSE(row);
}

TEST(Objects, AreCopiedWithTheirReferencesRepointed) {
    TestEngine engine;
    Object& outside = Object::Create("outside");
    Object& original = Family();
    Probe& probe = *original.Get<Probe>();
    probe.number = 7;
    probe.target = outside;
    probe.friends = {original.Find("b")->Get<Probe>()};

    heard.clear();
    Object& copy = original.Copy();
    EXPECT_EQ(heard, "a.Created b.Created a.Enabled b.Enabled ");
    EXPECT_EQ(copy.Get<Probe>()->number, 7);
    EXPECT_EQ(copy.Get<Probe>()->target, &outside);
    EXPECT_EQ(copy.Get<Probe>()->friends.at(0), copy.Find("b")->Get<Probe>());
}

TEST(Objects, KeepTheirWorldPoseUnderANewParent) {
    TestEngine engine;
    Object& parent = Object::Create("parent");
    parent.SetPose({6000, 2, -30}, Euler(0, 90, 0));
    parent.SetLocalScale(Vec3(2));
    Object& child = Object::Create("child");
    child.SetPosition({6004, 2, -30});
    child.SetParent(&parent);
    EXPECT_LT(glm::distance(child.LocalPosition(), Vec3(0, 0, 2)), 1e-3f);
    EXPECT_EQ(child.WorldScale(), Vec3(1));

    child.SetSimulatedOnItsOwn(true);
    parent.SetSimulatedPose({6001, 2, -30}, parent.Rotation());
    EXPECT_NEAR(child.Position().x, 6004, 1e-3f);
    parent.SetPosition({1, 2, -30});
    EXPECT_NEAR(child.Position().x, 4, 1e-3f);
}

TEST(Loop, KeepsTheTimeOfSlowPhonesButNotOfHitchesAndPauses) {
    TestEngine engine;
    Object::Create("a").Add<Probe>();
    const auto stepsIn = [&engine](double seconds, float scale) {
        heard.clear();
        Time::SetScale(scale);
        engine.RunFrame(seconds);
        return std::ranges::count(heard, 'P');
    };
    EXPECT_EQ(stepsIn(0.01, 1), 0);
    EXPECT_EQ(stepsIn(0.01, 1), 1);
    EXPECT_EQ(stepsIn(3, 4), 10);
    EXPECT_EQ(stepsIn(0.001, 1), 0);
    EXPECT_EQ(stepsIn(1, 0), 0);
    int steps = 0;
    for (int frame = 0; frame < 80; ++frame) steps += int(stepsIn(frame % 2 ? 0.11 : 0.14, 1));
    EXPECT_NEAR(steps, 500, 10) << "of ten seconds at eight frames a second";
}

TEST(Loop, AllocatesNothingWhileThingsWaitAndGlide) {
    struct Busy : Component {
        void Created() override {
            Listen<&Busy::Count>(ticked);
            Every(0.04f, [this] { ticked.Raise(1); });
            MoveTo(Owner(), Vec3(1), 0.1f).Loops(Tween::Endless, LoopKind::YoYo);
            Start([]() -> Routine {
                for (;;) co_await Seconds(0.1f);
            });
        }
        void Count(int step) { count += step; }
        Event<int> ticked;
        int count = 0;
    };
    TestEngine engine;
    const Busy& busy = Object::Create("busy").Add<Busy>();
    engine.RunFrames(2);
    EXPECT_EQ(CountAllocations([&] { engine.RunFrames(100); }), 0);
    EXPECT_EQ(busy.count, 51);
}

TEST(Jobs, AnswerOnTheMainThreadAndLoopsPassFailuresOn) {
    TestEngine engine;
    std::thread::id worker, receiver;
    Service<Jobs>().InBackground([&] { worker = std::this_thread::get_id(); },
                                 [&] { receiver = std::this_thread::get_id(); });
    engine.RunFrames();
    EXPECT_NE(worker, std::this_thread::get_id());
    EXPECT_EQ(receiver, std::this_thread::get_id());

    std::atomic<int> sum = 0;
    ParallelFor(20, [&](int) { ParallelFor(10, [&](int i) { sum += i; }); });
    EXPECT_EQ(sum, 900);
    EXPECT_THROW(ParallelFor(20, [](int i) { i == 13 ? throw InputError("bad") : void(); }), InputError);
}

}  // namespace
}  // namespace engine
