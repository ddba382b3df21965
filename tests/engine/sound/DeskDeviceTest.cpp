#include "tests/engine/sound/Signals.h"

namespace engine {
namespace {

class Wire final : public DeskDevice {
public:
    /// The orders since the last time.
    std::vector<Order> Passed() {
        Deliver();
        return std::exchange(passed, {});
    }

private:
    void Send(Bytes orders) override { passed.push_back(Order(orders.front())); }
    void SetPaused(bool) override {}

    std::vector<Order> passed;
};

TEST(DeskDevice, HandsOverEachSoundOnceAndHasItForgottenWhenNobodyHoldsIt) {
    using testing::ElementsAre;
    Wire wire;
    auto clip = std::make_shared<const Recording>();
    wire.Start(0, {.recording = clip}, {});
    EXPECT_THAT(wire.Passed(), ElementsAre(Order::KeepClip, Order::PlayClip));
    wire.Start(1, {.recording = clip}, {});
    EXPECT_THAT(wire.Passed(), ElementsAre(Order::PlayClip));
    clip.reset();
    EXPECT_THAT(wire.Passed(), ElementsAre(Order::Forget));
    EXPECT_THAT(wire.Passed(), ElementsAre());
}

}  // namespace
}  // namespace engine
