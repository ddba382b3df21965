#include "engine/object/Curve.h"
#include "tests/support/TestEngine.h"

namespace engine {
namespace {

MATCHER_P(IsNear, expected, "") { return glm::distance(arg, expected) < 1e-3f; }

TEST(Maths, TurnsAboutZThenXThenY) {
    EXPECT_THAT(Euler(0, 90, 0) * Axis::Forward, IsNear(Axis::Right));
    EXPECT_THAT(Euler(90, 0, 0) * Axis::Forward, IsNear(Axis::Down));
    EXPECT_THAT(Euler(90, 90, 90) * Axis::Right, IsNear(Axis::Right));
    EXPECT_THAT(EulerAngles(Euler(-10, -20, 400)), IsNear(Vec3(350, 340, 40)));
    EXPECT_FLOAT_EQ(SignedAngle(Axis::Forward, Axis::Right, Axis::Up), 90);
    for (const Vec3& angles : {Vec3(90, 30, 10), Vec3(-90, 200, 70), Vec3(89.9f, 5, 5), Vec3(170, 10, 20)})
        EXPECT_LT(Angle(Euler(EulerAngles(Euler(angles))), Euler(angles)), 0.05f);
    for (const Vec3& ahead : {Axis::Up, -Axis::Forward, Normalise(Vec3(1, 2, 3))}) {
        EXPECT_THAT(LookRotation(ahead) * Axis::Forward, IsNear(ahead));
        EXPECT_THAT(FromToRotation(Axis::Forward, ahead) * Axis::Forward, IsNear(ahead));
    }
}

TEST(Maths, RoundsByName) {
    EXPECT_EQ(RoundHalfEven(2.5), 2);
    EXPECT_EQ(RoundHalfAway(-2.5), -3);
    EXPECT_EQ(Truncate(1e20), INT32_MAX);
    EXPECT_EQ(Truncate(NAN), 0);
}

TEST(Maths, CurvesAndGradientsAreConstantOutside) {
    const Curve line = Curve::Linear(1, 10, 3, 20);
    EXPECT_EQ(line.Evaluate(0), 10);
    EXPECT_FLOAT_EQ(line.Evaluate(1.5f), 12.5f);
    EXPECT_EQ(line.Evaluate(9), 20);
    EXPECT_FLOAT_EQ((Curve{{{0, 0, true}, {1, 1, true}}}.Evaluate(0.25f)), 0.15625f);

    const Gradient dusk{{{0, Color::Hex(0)}, {1, Color::Hex(0xFF0000)}}, {{0.5f, 0}}};
    Gradient blend;
    blend.Blend(dusk, Gradient(), 0.5f);
    EXPECT_EQ(blend.Evaluate(0.5f), (Color{0.75f, 0.5f, 0.5f, 0.5f}));
    EXPECT_EQ(CountAllocations([&] { blend.Blend(dusk, dusk, 0.2f); }), 0);
    EXPECT_FALSE(Color::Parse("#12345G"));
}

}  // namespace
}  // namespace engine
