#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/physics/WalkingBody.h"
#include "tests/support/TestEngine.h"

namespace engine {
namespace {

using States = AnimatorStates;
using enum States::Test;

enum { Hips, Head, Arm, Forearm, Hand };

Skeleton OneArmedFigure() {
    Skeleton skeleton{{{"Hips", -1, {{0, 1, 0}}},
                       {"Head", Hips, {{0, 0.6f, 0}}},
                       {"Arm", Hips, {{0.2f, 0.4f, 0}}},
                       {"Forearm", Arm, {{0, -0.3f, 0}}},
                       {"Hand", Forearm, {{0, -0.3f, 0}}}}};
    skeleton.limbs[int(IKGoal::RightHand)] = {Arm, Forearm, Hand, -Axis::Forward, 0.5f};
    skeleton.head = Head;
    return skeleton;
}

class Figure : public testing::Test {
protected:
    Figure() {
        assets.AddBaked("figure", OneArmedFigure());
        AddClip("idle", 3, 0, 0, 0);
        AddClip("walk", 1, 1.5f, 0, -20);
        AddClip("turn", 1, 0, 90, 0);
        AddClip("sprint", 0.5f, 4, 0, -60);
        AddClip("wave", 2, 0, 0, -170);
        const States::Layer legs{
            {{"Move", {{"idle", {0, 0}}, {"walk", {1, 0}}, {"turn", {0, 1}}}, "Speed", "Direction"},
             {"Sprint", {{"sprint"}}}},
            {{"Move", "Sprint", {{"isSprinting", IsSet}, {"Speed", Greater, 0.5f}}},
             {"Sprint", "Move", {{"isSprinting", IsClear}}}}};
        const States::Layer arm{
            {{"Rest"}, {"Wave", {{"wave"}}}}, {{"", "Wave", {{"greet"}}}, {"Wave", "Rest", {}, 0.2f, 1}}, {"Arm"}};
        assets.AddBaked("walking",
                        States{{{"Speed"}, {"Direction"}, {"isSprinting"}, {"greet", 0, true}}, {legs, arm}});
        assets.AddBaked("waving", States{{{"Speed"}}, {{{{"Wave", {{"wave"}}}}}}});
        animator.skeleton = assets.LoadNow<Skeleton>("figure");
        animator.states = assets.LoadNow<States>("walking");
        animator.applyRootMotion = true;
    }

    void AddClip(const char* key, float seconds, float speed, float turn, float armAngle) {
        assets.AddBaked(key, AnimationClip::Record(OneArmedFigure(), seconds, true, [=](float time, auto local) {
                            local[Arm].rotation = Euler(armAngle, 0, 0);
                            return JointPose{{0, 0, speed * time}, Euler(0, turn * time, 0)};
                        }));
    }

    Vec3 HandInFigure() const { return object.PointToLocal(animator.JointInWorld("Hand").position); }

    TestEngine engine;
    Assets& assets = Service<Assets>();
    Object& object = Object::Create("figure");
    Animator& animator = object.Add<Animator>();
};

TEST_F(Figure, WalksStopsTurnsAndSprintsByItsClips) {
    const struct {
        float speed, direction;
        bool sprints;
        const char* state;
        Vec3 arrival;
    } steps[] = {
        {1, 0, false, "Move", {0, 0, 3}},
        {0, 0, true, "Move", {0, 0, 3}},
        {0, 1, false, "Move", {0, 0, 3}},
        {1, 0, true, "Sprint", {0, 0, -4.78f}},
    };
    for (const auto& step : steps) {
        animator.SetFloat("Speed", step.speed);
        animator.SetFloat("Direction", step.direction);
        animator.SetBool("isSprinting", step.sprints);
        engine.RunSeconds(2);
        EXPECT_EQ(animator.StateName(), step.state);
        EXPECT_LT(glm::distance(object.Position(), step.arrival), 0.05f) << step.state << object.Position().z;
    }
    EXPECT_FLOAT_EQ(animator.StateLength(), 0.5f);
    EXPECT_EQ(CountAllocations([&] { engine.RunFrames(10); }), 0);

    object.SetActive(false);
    object.SetActive(true);
    engine.RunFrames();
    EXPECT_EQ(animator.StateName(), "Move");
}

TEST_F(Figure, WavesOnceOverItsWalkAndWarnsOnceOfAnUnknownParameter) {
    const LogCapture log;
    Object& glove = object.AddChild("Hand");
    animator.SetFloat("Speed", 1);
    animator.SetFloat("greet", 1);
    animator.SetInt("mood", 1);
    animator.SetInt("mood", 2);
    engine.RunSeconds(1);
    EXPECT_GT(glove.Position().y, 1.9f);
    engine.RunSeconds(2);
    EXPECT_LT(glove.Position().y, 0.9f);
    EXPECT_NEAR(object.Position().z, 4.5f, 0.01f);
    EXPECT_EQ(log.lines.size(), 1u);
}

TEST_F(Figure, TakesOtherStatesInTheMiddleOfABlendWithoutAJump) {
    const Handle<States> walking = animator.states;
    animator.SetFloat("Speed", 1);
    engine.RunFrames();
    animator.SetBool("isSprinting", true);
    for (int frame = 0; frame < 60; ++frame) {
        if (frame == 4) animator.states = assets.LoadNow<States>("waving");
        if (frame == 30) animator.states = walking;
        const Vec3 before = HandInFigure();
        engine.RunFrames();
        ASSERT_LT(glm::distance(before, HandInFigure()), 0.2f) << frame;
        if (frame == 4) EXPECT_EQ(animator.StateName(), "Wave");
    }
    EXPECT_EQ(animator.GetFloat("Speed"), 1);
}

struct Grip : Component, Poser {
    void Pose(IK& ik) override {
        ik.SetPosition(IKGoal::RightHand, goal.position);
        ik.SetRotation(IKGoal::RightHand, goal.rotation * 3.0f);
        ik.LookAt(goal.position);
    }
    JointPose goal;
};

TEST_F(Figure, KeepsItsHandOnATurningWheel) {
    object.SetPose({6000, 0, -500}, Euler(0, 130, 0));
    Grip& grip = object.Add<Grip>();
    for (float angle = 0; angle < 360; angle += 10) {
        const Quat wheel = Euler(30, 0, angle);
        grip.goal = {object.PointToWorld(Vec3(0.1f, 1.25f, 0.3f) + wheel * Vec3(0.2f, 0, 0)),
                     object.Rotation() * wheel};
        engine.RunFrames();
        const JointPose hand = animator.JointInWorld("Hand"), head = animator.JointInWorld("Head");
        EXPECT_LT(glm::distance(hand.position, grip.goal.position), 0.01f) << angle;
        EXPECT_LT(Angle(hand.rotation, grip.goal.rotation), 0.5f) << angle;
        EXPECT_LT(Angle(head.rotation * Axis::Forward, hand.position - head.position), 1) << angle;
    }
    grip.goal.position = object.PointToWorld({0.2f, 1.4f, 5});
    engine.RunFrames();
    EXPECT_LT(glm::distance(HandInFigure(), Vec3(0.2f, 1.4f, 0.6f)), 0.01f);
}

TEST_F(Figure, IsHeldByAWall) {
    for (const auto& [centre, size] : {std::pair{Vec3(0, -0.5f, 0), Vec3(20, 1, 20)}, {{0, 1, 2.5f}, {20, 2, 1}}}) {
        Object::Create("solid").Make<BoxCollider>([&](BoxCollider& box) {
            box.center = centre;
            box.size = size;
        });
    }
    const WalkingBody& body = object.Add<WalkingBody>();
    animator.SetFloat("Speed", 1);
    engine.RunSeconds(4);
    EXPECT_NEAR(object.Position().z, 2 - body.radius, 0.06f);
}

}  // namespace
}  // namespace engine
