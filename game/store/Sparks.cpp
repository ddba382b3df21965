#include "game/store/Sparks.h"

#include <numbers>

#include "engine/object/Random.h"
#include "records/Record.h"

namespace game {

REGISTER_COMPONENT(Sparks);

void Sparks::Frame() {
    rounds += Time::RealDelta() / seconds;
    Random dice(1);  // the same lanes and paces in every frame
    for (int i = 0; i < Owner().ChildCount(); ++i) {
        const float lane = dice.Range(0.f, 1.f), pace = dice.Range(1.f, 2.f), lead = dice.Range(0.f, 1.f);
        const float risen = std::fmod(lead + pace * rounds, 1.f);
        Object& spark = *Owner().Child(i);
        spark.SetLocalPosition(Vec3(Vec2(lane, risen - 1) * OwnElement().Size(), 0));
        spark.SetLocalScale(Vec3(std::sin(risen * std::numbers::pi_v<float>) / pace));
    }
}

}  // namespace game
