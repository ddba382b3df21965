#include "game/world/AssetManager.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "game/world/SceneRoot.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

struct Marker : Component {
    int number = 0;
    FIELDS(Marker, number)
};

struct AssetManagerTest : testing::Test {
    AssetManagerTest() { Service<Assets>().AddBaked("Crate", Template(TemplateObject{"Crate"})); }

    Ref<Object> Instantiate(std::string key, Ref<Object> parent) {
        Ref<Object> made;
        const RoutineHandle running = StartRoutine(AsRoutine(
            [&]() -> Routine { made = co_await assets.InstantiateAsync(key, place, Euler({0, 90, 0}), parent); }));
        EXPECT_TRUE(engine.RunUntil([&] { return !running.IsRunning(); }));
        return made;
    }

    const Vec3 place{1, 2, 3};
    LogCapture log;
    TestEngine engine;
    Object& environment = Object::Create("Environment");
    AssetManager& assets = Object::Create("AssetManager").Add<AssetManager>();
};

TEST_F(AssetManagerTest, PutsNewObjectsBelowTheRootOfTheScene) {
    Object& shelf = Object::Create("Shelf");
    Object& original = Object::Create("Original");
    original.Add<Marker>().number = 1;
    Marker& second = original.Add<Marker>();
    second.number = 2;

    environment.SetPosition({100, 0, 0});
    const struct {
        bool hasRoot;
        Object *given, *parent;
    } cases[] = {{false, nullptr, nullptr}, {true, nullptr, &environment}, {true, &shelf, &shelf}};
    for (const auto& row : cases) {
        if (row.hasRoot) environment.GetOrAdd<SceneRoot>();
        const Ref<Object> made = Instantiate("Crate", row.given);
        ASSERT_TRUE(made);
        EXPECT_EQ(made->Parent(), row.parent);
        EXPECT_EQ(made->Position(), place);

        const Marker& copy = assets.InstantiateMono(second, place, Euler({0, 90, 0}), row.given);
        EXPECT_EQ(copy.number, 2);
        EXPECT_EQ(copy.Owner().Parent(), row.parent);
        EXPECT_EQ(copy.Owner().Position(), place);
        EXPECT_EQ(assets.InstantiateObject(original, row.given).Parent(), row.given);

        assets.ReleaseAndDestroy(made);
        engine.RunFrames(1);
        EXPECT_FALSE(made);
    }
    EXPECT_FALSE(Instantiate("Nothing", {}));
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

    Service<Assets>().DropUnused();
    engine.RunFrames(3);
    assets.SetTruckTextureAsync("flames", paint, "_MainTex");
    paint->SetTexture("_MainTex", {});
    paint->SetColor("_Color", red);
    engine.RunFrames(10);
    EXPECT_EQ(paint->GetColor("_Color"), red) << "a vinyl that came too late has whitened the paint";
}

}  // namespace
}  // namespace game
