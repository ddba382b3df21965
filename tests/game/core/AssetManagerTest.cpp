#include "game/world/AssetManager.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "game/core/events/VantScene.h"
#include "game/world/EnvironmentManagerGame.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using namespace Vant::Events;
using enum VantSceneType;

struct Marker : Component {
    int number = 0;
    FIELDS(Marker, number)
};

struct AssetManagerTest : testing::Test {
    AssetManagerTest() {
        environment.SetPosition({100, 0, 0});
        environment.Add<EnvironmentManagerGame>();
        Service<Assets>().AddBaked("Crate", Template(TemplateObject{"Crate"}));
    }

    /// The scene changes while the template is on its way.
    Ref<Object> Instantiate(std::string key, VantSceneType scene, Ref<Object> parent) {
        Ref<Object> made;
        engine.RunFrames(1);
        Service<Assets>().DropUnused();
        engine.RunFrames(3);
        const RoutineHandle running = StartRoutine(AsRoutine(
            [&]() -> Routine { made = co_await assets.InstantiateAsync(key, place, Euler({0, 90, 0}), parent); }));
        VantScene::SceneLoadStarted.Raise(scene, {});
        if (scene != None) VantScene::SceneLoadCompleted.Raise(scene);
        EXPECT_TRUE(engine.RunUntil([&] { return !running.IsRunning(); }));
        return made;
    }

    const Vec3 place{1, 2, 3};
    LogCapture log;
    TestEngine engine;
    Object& environment = Object::Create("Environment");
    AssetManager& assets = Object::Create("AssetManager").Add<AssetManager>();
};

TEST_F(AssetManagerTest, PutsNewObjectsBelowTheEnvironmentWhereTheSceneHasOne) {
    Object& shelf = Object::Create("Shelf");
    Object& original = Object::Create("Original");
    original.Add<Marker>().number = 1;
    Marker& second = original.Add<Marker>();
    second.number = 2;

    const struct {
        VantSceneType scene;
        Object *given, *ofTemplate, *ofCopy;
    } cases[] = {
        {GameScene, nullptr, &environment, &environment},
        {MenuScene, nullptr, nullptr, &environment},
        {None, nullptr, nullptr, nullptr},
        {Master, nullptr, nullptr, nullptr},
        {GameScene, &shelf, &shelf, &shelf},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(NameOf(row.scene));
        const Ref<Object> made = Instantiate("Crate", row.scene, row.given);
        ASSERT_TRUE(made);
        EXPECT_EQ(made->Parent(), row.ofTemplate);
        EXPECT_EQ(made->Position(), place);

        const Marker& copy = assets.InstantiateMono(second, place, Euler({0, 90, 0}), row.given);
        EXPECT_EQ(copy.number, 2);
        EXPECT_EQ(copy.Owner().Parent(), row.ofCopy);
        EXPECT_EQ(copy.Owner().Position(), place);
        EXPECT_EQ(assets.InstantiateObject(original, row.given).Parent(), row.given);

        assets.ReleaseAndDestroy(made);
        engine.RunFrames(1);
        EXPECT_FALSE(made);
    }
    EXPECT_FALSE(Instantiate("Nothing", GameScene, {}));
}

TEST_F(AssetManagerTest, DressesATruckInTheTextureAskedForLast) {
    for (const char* key : {"flames", "stripes"}) Service<Assets>().AddBaked(key, ImageData(4, 4));
    Service<Assets>().SetDelay("flames", 5);
    const Handle<Material> paint = MakeMaterial("Lit");
    const Color red{1, 0, 0, 1};
    paint->SetColor("_Color", red);

    assets.SetTruckTextureAsync("nothing", paint, "_MainTex");
    engine.RunFrames(3);
    EXPECT_EQ(paint->GetColor("_Color"), red);

    for (const char* key : {"flames", "stripes", "nothing"}) assets.SetTruckTextureAsync(key, paint, "_MainTex");
    EXPECT_TRUE(engine.RunUntil([] { return !Service<Assets>().IsLoading(); }));
    EXPECT_EQ(paint->GetTexture("_MainTex").Key(), "stripes");
    EXPECT_EQ(paint->GetColor("_Color"), (Color{1, 1, 1, 1}));
}

}  // namespace
}  // namespace game
