#include "engine/assets/SceneLoader.h"
#include "engine/object/Scene.h"
#include "engine/render/Shapes.h"
#include "game/core/events/Time.h"
#include "game/reserved/Places.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(Props, ShadowsAreEditedWhenTheSettingsSay) {
    TestEngine engine;
    for (const auto& [useStart, manually, atOnce, later] :
         {std::tuple(false, false, true, true), {true, false, false, true}, {false, true, false, false}}) {
        Object& model = Object::Create("Model");
        const MeshRenderer& mesh = AddShape(&model, BoxMesh(Vec3(1)), Vec3(0));
        model.Make<MeshShadowEditor>([&](MeshShadowEditor& editor) {
            editor.editCastingShadows = true;
            editor.useStart = useStart;
            editor.callManually = manually;
        });
        EXPECT_EQ(mesh.shadows == ShadowCasting::Off, atOnce);
        engine.RunFrames();
        EXPECT_EQ(mesh.shadows == ShadowCasting::Off, later);
        EXPECT_TRUE(mesh.receivesShadows);
    }
}

TEST(Props, TurnUntilTheirTimeIsUp) {
    TestEngine engine;
    const Ref<Object> prop = Object::Create("Prop");
    prop->Add<BasicTurner>().speed = 2;
    prop->Make<TimedDestroyerMultiple>([](TimedDestroyer& end) { end.time = 1; });
    engine.RunFrames(10);
    EXPECT_NEAR(prop->LocalEuler().x, 20, 0.01f);
    engine.RunSeconds(1);
    EXPECT_FALSE(prop);
}

TEST(Props, MoversKeepTheirSpeedAndTheirSquare) {
    TestEngine engine;
    Object& drifter = Object::Create("Drifter");
    drifter.Add<Movement>().movementVector = {2, 0, -1};
    MoveTarget& runner = Object::Create("Runner").Add<MoveTarget>();
    runner.mapHalfSize = 40;
    std::set<float> goals;
    for (int frame = 0; frame < 500; frame++) {
        engine.RunFrames();
        goals.insert(runner.goal.x);
        ASSERT_TRUE(all(lessThan(abs(runner.Owner().Position()), Vec3(42, 0.01f, 42))));
    }
    EXPECT_GT(goals.size(), 5u);
    EXPECT_LT(distance(drifter.Position(), Vec3(20, 0, -10)), 0.1f);
}

TEST(Animals, AGliderEndsOutsideWhereItsWayDoes) {
    TestEngine engine;
    Object& pen = *InstantiateNow("AnimalPen", {Vec3(0), Euler(0, 70, 0)});
    const AnimalCharacter& cow = *pen.GetInChildren<AnimalCharacter>();
    auto& glider = InstantiateNow("Animals/Cow")->Make<AnimalCharacterTransform>([&](AnimalCharacterTransform& animal) {
        animal.DoorPoint = cow.doorPoint;
        animal.OriginOne = cow.OriginOne;
        animal.OriginTwo = cow.OriginTwo;
        animal.ReturnEndPoint = cow.returnTestObject;
    });
    engine.RunSeconds(2.1);
    glider.WalkOut();
    EXPECT_TRUE(engine.RunUntil([&] { return glider.moveDone; }, 60));
    EXPECT_LT(distance(glider.Owner().Position(), cow.returnTestObject->Position()), 0.01f);
}

TEST(SceneLoaders, EachPutsItsSceneInThePlaceOfAllOthers) {
    const struct {
        void (*add)(Object&);
        std::string scene;
        float delay = 0;
    } loaders[] = {{[](Object& object) { object.Add<OpenScene>(); }, "Master"},
                   {[](Object& object) { object.Add<FirstSceneLoader>(); }, "MainGarage"},
                   {[](Object& object) { object.Add<SceneLoaderManager>().sceneNameToLoad = "Next"; }, "Next", 1.2f}};
    for (const auto& [add, scene, delay] : loaders) {
        TestEngine engine;
        Service<SceneLoader>().Add(scene, [](Scene&) { return Routine(); });
        const engine::Ref<Object> owner = Object::Create("Loader");
        add(*owner);
        ASSERT_TRUE(engine.RunUntil([&] { return Service<Scenes>().Find(scene) != nullptr; })) << scene;
        EXPECT_NEAR(Time::Now(), delay, 0.2) << scene;
        engine.RunFrames(5);
        EXPECT_FALSE(owner) << scene;
    }
    SceneLoaderManager::sceneNameToLoad.clear();
}

TEST(SceneLoaders, ATriggerLoadsItsSceneOnceAndClosesTheOthers) {
    TestEngine engine;
    const auto trigger = [](std::string name, std::string other) -> Collider& {
        Service<SceneLoader>().Add(name, [](Scene&) { return Routine(); });
        Object& object = Object::Create(name);
        Collider& box = object.Add<BoxCollider>();
        object.Make<CityInsideSceneLoader>([&](CityInsideSceneLoader& loader) {
            loader.SceneName = name;
            loader.CloseSceneNames = {other};
        });
        return box;
    };
    Collider &north = trigger("North", "South"), &south = trigger("South", "North");
    const int before = Service<Scenes>().Count();
    for (Collider* entered : {&north, &north, &south}) entered->onTriggerEnter.Raise({});
    engine.RunFrames(10);
    EXPECT_TRUE(Service<Scenes>().Find("South"));
    EXPECT_EQ(Service<Scenes>().Count(), before + 1);
}

TEST(SkyDome, AimsAtTheSkyOfWeatherAndHour) {
    TestEngine engine;
    Sky& sky = Object::Create("Sky").Add<Sky>();
    SkyDomeController& dome = sky.Owner().Make<SkyDomeController>([&](SkyDomeController& made) {
        made.skyMain = sky;
        made.mission = New<MissionData>(MissionData{.WeatherCondition = WeatherCondition::Rainy});
    });
    engine.RunSeconds(15);
    EXPECT_NEAR(sky.parameters.clouds.coverage, dome.currentSky->clouds.coverage, 0.001f);
    Vant::Events::Time::OnSunset.Raise();
    EXPECT_EQ(dome.currentSky.Key(), "Sky/RainNight");
    dome.CheckCurrentWeather(WeatherCondition::Foggy);
    EXPECT_EQ(dome.currentSky.Key(), "Sky/RainNight");
}

}  // namespace
}  // namespace game
