#include "engine/assets/Assets.h"
#include "engine/object/Scene.h"
#include "tests/engine/ui/UiTest.h"

namespace engine {
namespace {

class Gate : public Component {
public:
    Ref<Button> open;
    std::vector<Ref<Text>> signs;
    float seconds = 0;
    FIELDS(Gate, open, signs, seconds)

    int openings = 0;

private:
    void Enabled() override { Listen<&Gate::Open>(open->onClick); }
    void Open() { ++openings; }
};

REGISTER_COMPONENT(Gate);

using ScreenFiles = UiTest;

TEST_F(ScreenFiles, FieldsAreFilledByNameAndOnePressActsOnceAfterManyOpenings) {
    Show(R"(<piece name="pair" word="none"><row><text id="signs">{word}</text><slot/><box id="open"/></row></piece>
            <screen id="gate" is="Gate" seconds="2.5">
              <pair word="left"/><pair><box><button id="open" as="Button"/></box></pair>
            </screen>)");
    Gate& gate = Find<Gate>("gate");
    EXPECT_EQ(gate.seconds, 2.5f);
    ASSERT_EQ(gate.signs.size(), 2u);
    EXPECT_EQ(gate.signs[0]->ShownText(), "left");
    EXPECT_EQ(gate.signs[1]->ShownText(), "none");

    for (int time = 0; time < 5; ++time) {
        gate.Owner().SetActive(false);
        gate.Owner().SetActive(true);
    }
    Tap(gate.open->OwnElement().CentreOnScreen());
    EXPECT_EQ(gate.openings, 1);
}

TEST_F(ScreenFiles, AScreensOwnStylesReachIntoItsCanvases) {
    Show(R"(<style for="lid" touch="block"/>
            <canvas order="5"><screen id="lid" class="lid"/></canvas>)");
    EXPECT_EQ(Service<Pointers>().ElementAt(Centre("lid")), &Find("lid"));
}

TEST_F(ScreenFiles, AMistakeNamesItsPlace) {
    Service<Assets>().AddBaked("screens/ring", Data{"<box><include screen='ring'/></box>"});
    const std::pair<const char*, const char*> cases[] = {
        {"<box>\n<box is='Gate'><text id='signs'/></box></box>", "bad.xml:2: Gate needs an element with id=\"open\""},
        {"<box is='Gate' signs=''>\n<box id='open'/></box>", "bad.xml:2: Gate.open"},
        {"<box>\n\n<buton/></box>", "bad.xml:3: <buton>"},
        {"<box class='primry'/>", "no style \"primry\""},
        {"<box widht='3'/>", "\"widht\""},
        {"<box background='amber-401'/>", "\"amber-401\""},
        {"<box is='Nobody'/>", "\"Nobody\""},
        {"<slider max='much'/>", "max"},
        {"<include screen='nowhere'/>", "no screen \"nowhere\""},
        {"<box><piece name='loop'><loop/></piece><loop/></box>", "made of itself"},
        {"<box><piece name='twin'><box/></piece>\n<piece name='twin'><row/></piece></box>", "a piece \"twin\" already"},
        {"<include screen='ring'/>", "screens/ring.xml:1: the screen \"ring\" includes itself"},
        {"<box>\n<row></box>", "bad.xml:2"},
    };
    for (const auto& [xml, message] : cases)
        EXPECT_THAT([&] { Service<Screens>().Build(xml, nullptr, "bad"); },
                    testing::ThrowsMessage<InputError>(testing::HasSubstr(message)));
    EXPECT_THAT(Service<Scenes>().AllRoots(), testing::IsEmpty());
}

}  // namespace
}  // namespace engine
