// The proving ground's controls for looking about, for horn and radio, and for beating out dents.
#include "engine/ui/Ui.h"
#include "game/cameras/VantCameraType.h"
#include "game/core/events/UIGamePlay.h"
#include "game/sound/SoundManager.h"
#include "game/vehicle/trailer/ConnectingCamera.h"
#include "samples/proving/ProvingDriver.h"

namespace game {

using namespace Vant::Events;

class ProvingViews final : public Component {
    void Enabled() override {
        Listen<&ProvingViews::SwitchRadio>(radioButton->onClick);
        Listen<&ProvingViews::ShowChannel>(UIGamePlay::CurrentRadioSong);
        Listen<&ProvingViews::GiveWayToSecurityCamera>(ConnectingCamera::showing);
        nextChannelButton->onClick.Replace([] { UIGamePlay::NextSongRadio.Raise(); });
        repairButton->onClick.Replace([] { UIGamePlay::Repair.Raise(); });
    }

    void Frame() override {
        const bool isOnFoot = ProvingDriver::Instance && ProvingDriver::Instance->IsOnFoot();
        controls->Owner().SetActive(!isOnFoot);
        if (isOnFoot) return;

        lookStick->SetActive(ActiveCameraType() == VantCameraType::Inside);
        radioButton->OwnElement().Set(state::on, IsRadioOn());
        channel->Owner().SetActive(IsRadioOn());
    }

    bool IsRadioOn() const { return radio && radio->IsPlaying(); }
    void SwitchRadio() { UIGamePlay::PlayPauseRadio.Raise(!IsRadioOn()); }
    void ShowChannel(const Shared<RadioSongs>& playing, Ref<AudioSource> source) {
        channel->SetText(playing->channel);
        radio = source;
    }
    void GiveWayToSecurityCamera(bool showing) { controls->opacity = showing ? 0 : 1; }

    Ref<UIGroup> controls;
    Ref<Object> lookStick;
    Ref<Text> channel;
    Ref<Button> radioButton, nextChannelButton, repairButton;
    FIELDS(ProvingViews, controls, lookStick, channel, radioButton, nextChannelButton, repairButton)

    Ref<AudioSource> radio;
};

REGISTER_COMPONENT(ProvingViews);

}  // namespace game
