#include "game/vehicle/GroundShade.h"
#include "tests/game/support/CabTest.h"

namespace game {
namespace {

class Shade : public CabTest {
protected:
    /// How far the corners of all patches lie over the ground: the lowest and the highest, in metres.
    std::pair<float, float> Heights() const {
        std::vector<float> heights;
        truck->Owner().ForEachInChildren<GroundShade>([&](const GroundShade& shade) {
            for (const Vec3& corner : {Vec3(-1, 0, -1), {1, 0, -1}, {-1, 0, 1}, {1, 0, 1}})
                heights.push_back(shade.Owner().PointToWorld(corner).y);
        });
        const auto [lowest, highest] = std::ranges::minmax(heights);
        return {lowest, highest};
    }
};

TEST_F(Shade, LiesOnTheGroundHoweverTheSpringsArePressed) {
    constexpr float Kerb = 0.15f;
    const struct {
        const char* what;
        std::function<void()> happens;
        float highest = 0.05f;
    } cases[] = {
        {"the truck alone", [] {}},
        {"twenty tonnes on the fifth wheel", [this] { Couple(); }},
        {"full brakes",
         [this] {
             for (Body* body : truck->Owner().GetAllInChildren<Body>()) body->SetVelocity(Axis::Forward * 15.0f);
             truck->Owner().Get<MTC_CarControllerV3>()->brakeInput = 1;
         }},
        {"a kerb below one wheel",
         [this] {
             engine.RunSeconds(5);
             BoxCollider& kerb = managers->AddChild("Kerb").Add<BoxCollider>();
             kerb.size = {1, 2 * Kerb, 1};
             kerb.center =
                 truck->Owner().Get<MTC_CarControllerV3>()->FrontRightWheelCollider->Owner().Position() * Vec3(1, 0, 1);
         },
         2 * Kerb},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.what);
        expected.happens();
        engine.RunSeconds(0.7);
        const auto [lowest, highest] = Heights();
        EXPECT_GT(lowest, 0.005f);
        EXPECT_LT(highest, expected.highest);
    }
}

}  // namespace
}  // namespace game
