#include "engine/render/Shapes.h"
#include "game/world/Unplaced.h"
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

}  // namespace
}  // namespace game
