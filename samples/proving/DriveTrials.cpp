// The scene in which a change to how trucks feel shows at once.
#include "engine/object/Session.h"
#include "samples/proving/Trials.h"

namespace game {

class DriveTrials final : public Playable {
    Routine Build() override { return {}; }
    Routine Tour() override { return {}; }

    Routine Trials() override {
        co_await trials::OnTheRoad();
        co_await trials::InTheYard();
        co_await trials::OnEveryGround();
        co_await trials::AcrossTheFleet();
        co_await trials::BesideTheRoad();
    }
};

PLAYABLE(DriveTrials, "drive-trials", "Every truck and trailer, driven by a programme and held against its bounds");

}  // namespace game
