// One page with every widget, and a canvas that stands in the world.
#include "engine/object/Session.h"
#include "engine/render/Camera.h"
#include "engine/render/Shapes.h"
#include "engine/render/Sky.h"
#include "engine/ui/Ui.h"
#include "engine/ui/widgets/Bar.h"
#include "engine/ui/widgets/ColorPicker.h"
#include "engine/ui/widgets/Dropdown.h"
#include "engine/ui/widgets/RowList.h"
#include "engine/ui/widgets/TextField.h"
#include "engine/ui/widgets/Toggle.h"

namespace samples {

using namespace engine;

namespace {

struct Wording {
    const char* name;
    const char* title;
    const char* sentence;
    const char* action;
    const char* load;
    const char* company;
};

constexpr Wording Wordings[] = {
    {"latin", "Take the wheel", "Raise your talents to carry heavier loads. You earn talent points by levelling up.",
     "Next script", "Fuel tank", "Northline"},
    {"arabic", "تولَّ القيادة", "طوّر مواهبك لتنقل حمولات أثقل من 25 طنًا. تكسب نقاط المواهب كلما ارتفع مستواك.",
     "الخط التالي", "صهريج وقود", "خط الشمال"},
    {"japanese", "ハンドルを握ろう", "才能を伸ばすと、より重い荷物を運べます。レベルが上がるとポイントがもらえます。",
     "次の文字", "燃料タンク", "北海運送"},
};

class WidgetPage : public Component {
public:
    void Say(int index) {
        spoken = index % int(std::size(Wordings));
        const Wording& wording = Wordings[spoken];
        title->SetText(wording.title);
        sentence->SetText(wording.sentence);
        action->SetText(wording.action);
        name->SetValue(wording.company);
        loads->Fill<Text>(std::views::iota(1, 201),
                          [&](Text& row, int number) { row.SetText(Concat(wording.load, " ", number)); });
    }

    Ref<Image> view;
    Ref<Dropdown> seats;

private:
    void Enabled() override {
        Listen<&WidgetPage::SayNext>(start->onClick);
        Listen<&WidgetPage::ShowAmount>(amount->changed);
        lights->Owner().Get<Button>()->onClick.Add(*this, [this] { lights->Next(); });
        Say(0);
        ShowAmount(amount->Value());
        loads->At<Toggle>(1).SetOn(true);
    }

    void SayNext() { Say(spoken + 1); }

    void ShowAmount(float share) {
        bar->SetFill(share);
        dial->SetFill(share);
        lamps->SetLit(RoundHalfAway(share * 5));
    }

    Ref<Text> title, sentence, action;
    Ref<Button> start;
    Ref<Looks> lights;
    Ref<Slider> amount;
    Ref<Bar> bar;
    Ref<Steps> lamps;
    Ref<Image> dial;
    Ref<TextField> name;
    Ref<RowList> loads;
    FIELDS(WidgetPage, title, sentence, action, start, lights, amount, bar, lamps, dial, name, loads, view, seats)

    int spoken = 0;
};

Camera& BuildYard() {
    Object::Create("Sky").Add<Sky>();
    AddShape(nullptr, FloorMesh({400, 400}, Color::Hex(0x6E7F4E)));
    AddShape(nullptr, BoxMesh({1.2f, 2.4f, 1.2f}, Color::Hex(0xD2451E)), {2.1f, 1.2f, -1});
    Object& eye = Object::Create("Camera");
    eye.SetPosition({0, 1.8f, -5});
    return eye.Add<Camera>();
}

class Widgets : public Playable {
    Routine Build() override {
        const Handle<RenderTexture> picture = std::make_shared<RenderTexture>(560, 230, Refresh::WhenAsked);
        BuildYard().target = picture;
        picture->Ask();
        page = LoadScreen<WidgetPage>("samples/widgets");
        page->view->SetPicture(AsTexture(picture));
        co_await RealSeconds(0.7f);
    }

    Routine Tour() override {
        for (int index = 0; index < int(std::size(Wordings)); ++index) {
            page->Say(index);
            co_await Picture(Concat("widgets-", Wordings[index].name));
        }
        page->Say(0);
        page->seats->Open();
        const EngineSettings phone = Engine::Current().settings;
        Engine::Current().settings.height = phone.width * 3 / 4;
        co_await Frames(2);
        co_await Picture("widgets-tablet");
        Engine::Current().settings.height = phone.height;
    }

    Ref<WidgetPage> page;
};

class Signpost : public Playable {
    Routine Build() override {
        BuildYard();
        LoadScreen("samples/signpost").SetPose({0, 1.8f, 0}, Euler(0, -28, 0));
        co_await NextFrame();
    }
};

REGISTER_COMPONENT(WidgetPage);
PLAYABLE(Widgets, "widgets", "Every widget of the screens, in three scripts");
PLAYABLE(Signpost, "signpost", "A canvas that stands in the world and takes touches");

}  // namespace
}  // namespace samples
