#include "engine/object/Scene.h"
#include "tests/engine/physics/PhysicsTest.h"

namespace engine {
namespace {

class Touching : public PhysicsTest {
protected:
    void Overhear(TouchEvents& events, std::string who) {
        events.onTriggerEnter.Add(
            [=, this](const OtherCollider& other) { heard += Concat(who, "+", other.name, " "); });
        events.onTriggerExit.Add([=, this](const OtherCollider& other) { heard += Concat(who, "-", other.name, " "); });
    }
    std::string NextNews() {
        engine.RunFrames(2);
        return std::exchange(heard, "");
    }

    std::string heard;
};

TEST_F(Touching, TriggersTellEachChangeOnce) {
    Collider& street = Zone("street", {100, 0, 0}, 10);
    Collider& town = Zone("town", {100, 0, 0}, 50);
    Collider& sensor = Zone("sensor", {}, 2);
    Strip("the ground is no news", {{90, 0, -9}, {90, 0, 9}, {110, 0, -9}, {110, 0, 9}});
    Overhear(sensor, "");
    Overhear(street, "street");
    EXPECT_EQ(NextNews(), "") << "two zones that stand still";

    const std::tuple<const char*, std::function<void()>, const char*> story[] = {
        {"moved by hand, larger first", [&] { sensor.Owner().SetPosition({100, 0, 0}); },
         "+town +street street+sensor "},
        {"moved within", [&] { sensor.Owner().SetPosition({101, 0, 0}); }, ""},
        {"toggled",
         [&] {
             sensor.SetEnabled(false);
             sensor.SetEnabled(true);
         },
         "street-sensor +town +street street+sensor "},
        {"zone switched off", [&] { street.Owner().SetActive(false); }, "-street "},
        {"zone switched on around it", [&] { street.Owner().SetActive(true); }, "+street street+sensor "},
        {"zone destroyed", [&] { Destroy(town.Owner()); }, "-town "},
        {"zone shrunk",
         [&] {
             street.Owner().SetLocalScale(Vec3(0.001f));
             sensor.Owner().SetPosition({102, 0, 0});
         },
         "street-sensor -street "},
    };
    for (const auto& [what, happen, news] : story) {
        happen();
        EXPECT_EQ(NextNews(), news) << what;
    }
}

TEST_F(Touching, ABodyHearsForItsCollidersEvenWhenKinematic) {
    Body& body = Object::Create("Truck").Add<Body>();
    body.SetKinematic(true);
    Box("cab", {0, 0, 3}, Vec3(1), &body.Owner());
    Zone("own sensor", {0, 0, 3}, 1, &body.Owner()).SetEnabled(true);
    Zone("gate", {3, 0, 0}, 1);
    Overhear(body, "");
    EXPECT_EQ(NextNews(), "");
    body.Owner().SetWorldEuler({0, 90, 0});
    EXPECT_EQ(NextNews(), "+gate +gate ");
}

TEST_F(Touching, ASensorThatChangesItsCarrierOutlivesTheOldOne) {
    Body& truck = FloatingCrate({});
    Collider& sensor = Zone("sensor", {}, 2, &truck.Owner());
    Zone("pump", {10, 0, 0}, 2);
    Overhear(sensor, "");
    EXPECT_EQ(NextNews(), "");
    sensor.Owner().SetParent(nullptr);
    Destroy(truck.Owner());
    sensor.Owner().SetPosition({10, 0, 0});
    EXPECT_EQ(NextNews(), "+pump ");
}

TEST_F(Touching, WhoIsDestroyedByTheNewsHearsNoMore) {
    Zone("large", {}, 9);
    Zone("small", {}, 3);
    Body& crate = FloatingCrate({});
    crate.onTriggerEnter.Add([&] { Destroy(crate.Owner()); });
    Overhear(crate, "");
    EXPECT_EQ(NextNews(), "+large ");
}

TEST_F(Touching, ACollisionNamesBothSidesWithSpeedAndNormal) {
    Object& wall = Box("wall", {0, 0, 5}, {10, 10, 1}).Owner();
    wall.tag = "hard";
    Body& body = FloatingCrate({});
    Collider& nose = Box("nose", {0, 0, 1}, Vec3(1), &body.Owner());
    int starts = 0, ends = 0;
    body.onCollisionEnd.Add([&] { ++ends; });
    body.onCollisionStart.Add([&](const Collision& collision) {
        ++starts;
        EXPECT_EQ(collision.own, &nose);
        EXPECT_EQ(collision.other.tag, "hard");
        EXPECT_THAT(collision.relativeVelocity, IsNear(Vec3(0, 0, -7), 0.01f));
        EXPECT_THAT(collision.contacts[0].normal, IsNear(Vec3(0, 0, -1), 0.01f));
        EXPECT_NEAR(collision.contacts[0].point.z, 4.5f, 0.15f);
    });
    body.SetVelocity({0, 0, 7});
    engine.RunSeconds(1);
    body.SetVelocity({0, 0, -7});
    engine.RunSeconds(0.2);
    EXPECT_EQ(std::pair(starts, ends), std::pair(1, 1));
}

}  // namespace
}  // namespace engine
