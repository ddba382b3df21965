#include "stories/driving/Walker.h"

#include "engine/physics/Physics.h"
#include "game/vehicle/driver/CharacterManager.h"
#include "game/vehicle/input/JoystickScript.h"
#include "stories/Sight.h"
#include "stories/driving/Ground.h"

namespace stories {

using namespace game;

namespace {

constexpr float ElbowRoom = 0.6f, ArrivedWithin = 0.5f;  // m
constexpr float SlowestPace = 0.5f;                      // m/s

class Thumb {
public:
    Thumb(int id, JoystickScript::TypeFor purpose) : id(id) {
        for (Element* found : FindShown("JoystickScript"))
            if (found->Owner().Get<JoystickScript>()->currentType == purpose)
                stick = found->Owner().Child(0)->Get<Element>();
    }
    ~Thumb() { Service<Hand>().TouchUp(id); }

    bool CanReach() const { return stick && stick->IsInSight() && PointOn(ControlOf(*stick)); }

    /// -1 to 1 each way, y up.
    void Push(Vec2 by) {
        constexpr float WithinRim = 0.97f;  // the thumb stays on the stick
        if (!middle) return Service<Hand>().TouchDown(middle.emplace(stick->CentreOnScreen()), id);
        const float radius = (PixelOf(*stick, {1, 0}) - PixelOf(*stick, {0, 0})).x / 2;
        const float deadZone = stick->Owner().Parent()->Get<JoystickScript>()->deadZone + 0.02f;
        // A stick tells nothing while it is inside its dead zone, so the thumb never goes there.
        const Vec2 way = by == Vec2(0) ? Vec2(1, 0) : Normalise(by);
        Service<Hand>().TouchMove(*middle + way * Vec2(1, -1) * radius * Lerp(deadZone, WithinRim, glm::length(by)),
                                  id);
    }

private:
    int id;
    Ref<Element> stick;
    std::optional<Vec2> middle;
};

Ground::Distances DistancesTo(Vec2 goal, Vec3 walker) {
    constexpr float Near = 1.2f, Around = 4;  // m
    Ground ground(walker, Ground::For::Walker);
    // A door lies so close to its cab that a search from there would spread on the inside, too.
    Vec2 from = Flat(walker), beforeGoal = goal;
    const auto isBeforeGoal = [&](Vec2 point) {
        if (glm::distance(point, goal) < Near) beforeGoal = point;
        return beforeGoal == point;
    };
    ground.Spread({&from, 1}, ElbowRoom, isBeforeGoal, 0);
    return ground.Spread(
        {&beforeGoal, 1}, ElbowRoom, [&](Vec2 point) { return glm::distance(point, from) < Near; }, Around);
}

Vec2 NextStop(const Ground::Distances& distances, Vec2 at, Vec2 goal) {
    constexpr float Stride = 1.2f;
    if (glm::distance(at, goal) < 2 * Stride) return goal;
    Vec2 best = goal;
    float least = Endless;
    for (float heading = 0; heading < 2 * Pi; heading += Pi / 16) {
        const Vec2 stop = at + Towards(heading) * Stride;
        const float left = distances.At(stop) + 0.3f * glm::distance(stop, goal);
        if (left < least) std::tie(least, best) = std::pair(left, stop);
    }
    return best;
}

}  // namespace

Object* WalkingDriver() {
    const Ref<CharacterManager> manager = CharacterManager::Instance;
    if (!manager || !manager->currentCharacter || manager->HasBoarded()) return nullptr;
    Object& body = manager->currentCharacter->character->Owner();
    return body.IsActiveInHierarchy() ? &body : nullptr;
}

Routine Walk(Robot& robot, Vec3 to, Target step) {
    using enum JoystickScript::TypeFor;
    co_await robot.Await({"a driver on foot with his sticks", step.place},
                         [] { return WalkingDriver() && Thumb(-2, charMove).CanReach(); });
    const Vec2 goal = Flat(to), from = Flat(WalkingDriver()->Position());
    const Ground::Distances distances = DistancesTo(goal, WalkingDriver()->Position());

    Thumb legs(11, charMove), head(12, charRotate);
    const double end = Time::Now() + Robot::Patience + glm::distance(from, goal) / SlowestPace;
    for (; WalkingDriver() && legs.CanReach(); co_await NextFrame()) {
        const Vec2 at = Flat(WalkingDriver()->Position());
        if (glm::distance(at, goal) < ArrivedWithin) break;
        if (Time::Now() > end)
            throw Miss(step, "walk", Concat("he is stuck ", int(glm::distance(at, goal)), " m away"));
        const float turn = TurnBetween(HeadingOf(*WalkingDriver()), HeadingOf(NextStop(distances, at, goal) - at));
        head.Push({Clamp(turn * 6, -1, 1), 0});
        legs.Push({0, Clamp01(1.3f - std::abs(turn) * 2)});
    }
}

}  // namespace stories
