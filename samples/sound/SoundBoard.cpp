// Every clip at a tap, and every engine under a pedal.
#include "engine/assets/Assets.h"
#include "engine/object/Session.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/LayeredLoops.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/ReverbZone.h"
#include "engine/ui/Ui.h"
#include "engine/ui/widgets/RowList.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Toggle.h"

namespace samples {

using namespace engine;

namespace {

/// Lit for as long as its clip sounds; a second tap stops it.
class ClipPad : public Component {
public:
    void Show(const std::string& key, Ref<Toggle> loopSwitch) {
        name->SetText(key);
        looping = loopSwitch;
    }

private:
    void Enabled() override {
        toggle = Owner().Get<Toggle>();
        Listen<&ClipPad::Switch>(toggle->changed);
    }

    void Switch(bool on) {
        if (!source) source = Object::Create(name->ShownText()).Add<AudioSource>();
        if (!on) return source->Stop();
        source->clip = Handle<AudioClip>(name->ShownText());
        source->spatialBlend = 1;  // so that it echoes under the roof
        source->loop = looping->IsOn();
        source->Play();
    }

    void Frame() override {
        if (source && !source->IsPlaying()) toggle->SetSilently(false);
    }

    Ref<Text> name;
    FIELDS(ClipPad, name)
    Ref<Toggle> toggle, looping;
    Ref<AudioSource> source;
};

class SoundDesk : public Component {
    void Created() override {
        clips->Fill<ClipPad>(Service<Assets>().Keys<AudioClip>(),
                             [this](ClipPad& pad, const std::string& key) { pad.Show(key, looping); });
        for (const std::string& key : Service<Assets>().Keys<LoopSet>()) AddEngine(key);
        roof = Object::Create("Roof").Add<ReverbZone>();
    }

    // All are children of one object, so the sound is handed from one to the next without a gap.
    void AddEngine(const std::string& key) {
        const Ref<LayeredLoops> view = Object::CreateInactive(key, machine.Get()).Add<LayeredLoops>();
        view->loops = Handle<LoopSet>(key);
        views.push_back(view);
        engines->Resize(int(views.size()));
        Object& row = engines->RowObject(engines->Count() - 1);
        row.GetInChildren<Text>()->SetText(key.substr(key.find('_') + 1));
        row.Get<Toggle>()->changed.Add(*this, [view](bool on) { view->Owner().SetActive(on); });
    }

    void Frame() override {
        for (const Ref<LayeredLoops>& view : views)
            view->inputs = {.value = rpm->Value(),
                            .speed = rpm->Value() / 150,
                            .onLoad = pulling->IsOn(),
                            .reversing = reversing->IsOn()};
        roof->SetEnabled(underRoof->IsOn());
        Mixer& mixer = Service<Mixer>();
        mixer.SetVolume(SoundGroup::Master, volume->Value());
        rpmText->SetText(Concat(int(rpm->Value()), " rpm"));
        voices->SetText(Concat(mixer.VoicesInUse(), " of ", VoiceCount, " voices"));
    }

    Ref<RowList> clips, engines;
    Ref<Slider> rpm, volume;
    Ref<Toggle> pulling, reversing, underRoof, looping;
    Ref<Text> rpmText, voices;
    FIELDS(SoundDesk, clips, engines, rpm, volume, pulling, reversing, underRoof, looping, rpmText, voices)

    Ref<Object> machine = Object::Create("Machine");
    std::vector<Ref<LayeredLoops>> views;
    Ref<ReverbZone> roof;
};

class SoundBoard : public Playable {
    Routine Build() override {
        desk = LoadScreen("samples/sound-board");
        co_await Until([] { return !Service<Assets>().IsLoading(); });
    }

    void TapFirstPads() {
        for (RowList* list : desk->GetAllInChildren<RowList>())
            if (list->Count() > 0) list->RowObject(0).Get<Toggle>()->SetOn(true);
    }

    Routine Trials() override {
        TapFirstPads();
        co_await RealSeconds(0.3f);
        Judge(Service<Mixer>().VoicesInUse() == 2, "an engine and a clip sound together");
        co_await RealSeconds(3);
        Judge(Service<Mixer>().VoicesInUse() == 1, "the clip ends and the engine goes on");
    }

    Routine Tour() override {
        TapFirstPads();
        co_await RealSeconds(0.3f);
        co_await Picture("sound-board");
    }

    Ref<Object> desk;
};

REGISTER_COMPONENT(ClipPad);
REGISTER_COMPONENT(SoundDesk);
PLAYABLE(SoundBoard, "sound-board", "Every clip at a tap, and every engine under a pedal");

}  // namespace
}  // namespace samples
