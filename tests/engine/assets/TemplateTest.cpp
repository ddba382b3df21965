#include "engine/object/Scene.h"
#include "tests/engine/assets/Fixtures.h"

namespace engine {

REGISTER_COMPONENT(Probe);

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using TemplateTest = AssetsTest;

TEST_F(TemplateTest, FieldsAssetsAndPoseAreThereBeforeCreatedAndTheLoadIsTiedToTheObject) {
    TemplateObject gate{"Gate"};
    gate.Add("Probe").Set("size", 2.5f).Set("partner", "Bar").SetKey<Note>("note", "sign");
    gate.AddChild("Post", {1, 0, 0}).AddChild("Bar").Add("Probe").Set("partner", "/");
    assets.AddBaked("gate", Template(gate));
    assets.AddBaked("sign", Note{"Stop"});
    assets.SetDelay("sign", 5);

    Object& yard = Object::Create("Yard");
    yard.SetPosition({0, 0, 100});
    Ref<Object> made;
    StartRoutine(AsRoutine([&]() -> Routine { made = co_await Instantiate("gate", {5, 0, 0}, Euler(0, 0, 0), yard); }));
    ASSERT_TRUE(engine.RunUntil([&] { return bool(made); }));

    const Probe& top = *made->Get<Probe>();
    EXPECT_EQ(made->Parent(), &yard);
    EXPECT_EQ(top.size, 2.5f);
    EXPECT_TRUE(top.hadNoteWhenCreated);
    EXPECT_EQ(top.partner->positionWhenCreated, Vec3(6, 0, 0));
    EXPECT_EQ(top.partner->partner, &top);
    EXPECT_THAT(Probe::calls, ElementsAre("Created Gate", "Created Bar", "Enabled Gate", "Enabled Bar"));
    EXPECT_EQ(assets.References<Template>("gate"), 1);

    const Ref<Object> copy = made->Copy();
    for (const Ref<Object>& object : {made, made, copy, Ref<Object>(yard)}) Release(object);
    engine.RunFrames();
    EXPECT_FALSE(made);
    EXPECT_TRUE(copy && yard.IsAlive()) << "foreign objects are left alone";
    EXPECT_EQ(assets.References<Template>("gate"), 0);
}

TEST_F(TemplateTest, NothingIsLeftIfAskerOrParentGoWhileItLoads) {
    struct Case {
        std::string key;
        std::function<void(Object& asker, Object& parent)> meanwhile;
        int answers;
    };
    const Case cases[] = {
        {"asker gone", [](Object& asker, Object&) { Destroy(asker); }, 0},
        {"parent gone", [](Object&, Object& parent) { Destroy(parent); }, 1},
        {"scene changed", [](Object&, Object&) { Service<Scenes>().RemoveAllBut(nullptr); }, 0},
    };
    for (const Case& each : cases) {
        AddXml(each.key, R"(<Object name="Made"/>)");
        Object &asker = Object::Create("Asker"), &parent = Object::Create("Parent");
        std::vector<Ref<Object>> answers;
        asker.Add<Probe>().Start([&]() -> Routine { answers.push_back(co_await Instantiate(each.key, parent)); });
        each.meanwhile(asker, parent);
        engine.RunFrames(3);
        EXPECT_EQ(answers, std::vector<Ref<Object>>(each.answers)) << each.key;
        EXPECT_EQ(FindNamed("Made"), nullptr) << each.key;
        EXPECT_EQ(assets.References<Template>(each.key), 0) << each.key;
    }
}

TEST_F(TemplateTest, ANestedTemplateKeepsWhatIsNotChanged) {
    AddXml("Lamp", R"(<Object name="Lamp" layer="3" tag="Light" scale="2 2 2">
        <Probe size="4" partner="Bulb"/>
        <Object name="Bulb" position="0 5 0"><Probe size="7"/></Object>
    </Object>)");
    AddXml("Street", R"(<Object name="Street">
        <Object name="Plain" template="Lamp"/>
        <Object name="Changed" template="Lamp" position="9 0 0" layer="4">
            <Probe size="1"/>
            <Object name="Bulb" active="false"><Probe partner="/Plain/Bulb"/></Object>
            <Object name="Sign"/>
        </Object>
    </Object>)");
    Object* street = InstantiateNow("Street");
    ASSERT_TRUE(street) << testing::PrintToString(log.lines);
    Object &plain = *street->Find("Plain"), &changed = *street->Find("Changed");
    EXPECT_EQ(plain.Get<Probe>()->size, 4);
    EXPECT_EQ(plain.Layer(), 3);

    EXPECT_EQ(changed.Components().size(), 1);
    EXPECT_EQ(changed.ChildCount(), 2);
    EXPECT_EQ(std::tuple(changed.Layer(), changed.tag, changed.Get<Probe>()->size), std::tuple(4, "Light", 1));
    const Probe& bulb = *changed.Get<Probe>()->partner;
    EXPECT_EQ(bulb.Owner().Position(), Vec3(9, 10, 0));
    EXPECT_FALSE(bulb.Owner().IsActiveSelf());
    EXPECT_EQ(bulb.size, 7);
    EXPECT_EQ(bulb.partner, plain.Get<Probe>()->partner);
}

TEST_F(TemplateTest, MistakesNameFileAndPlace) {
    const std::pair<const char*, const char*> cases[] = {
        {"<Object>\n<Object></Object>", "bad.xml:2"},
        {"<Object>\n<Object positon='1 2 3'/></Object>", "bad.xml:2: an object has no positon"},
        {"<Object position='1 2'/>", "bad.xml:1: position"},
        {"<Object name='A' layer='32'/>", "A is on layer 32"},
        {"<Object name='A'>\n\n<Prob/></Object>", "bad.xml:3: A: there is no component Prob"},
        {"<Object name='A'><Object name='B'>\n<Probe sise='1'/></Object></Object>",
         "bad.xml:2: A/B: Probe has no field \"sise\""},
        {"<Object name='A'><Probe partner='Nobody'/></Object>", "Nobody"},
        {"<Object name='A'><Object template='bad'/></Object>", "\"bad\" is missing, broken or based on this one"},
    };
    for (const auto& [xml, message] : cases) {
        log.lines.clear();
        try {
            AddXml("bad", xml);
            EXPECT_EQ(InstantiateNow("bad"), nullptr);
        } catch (const InputError& error) {
            log.lines.push_back(error.what());
        }
        EXPECT_THAT(log.lines, ElementsAre(HasSubstr(message))) << xml;
        EXPECT_THAT(Service<Scenes>().AllRoots(), testing::IsEmpty());
    }
}

}  // namespace
}  // namespace engine
