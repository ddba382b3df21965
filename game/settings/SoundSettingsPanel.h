// The sound tab: four volumes, each of which can be muted and brought back.
#pragma once

#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/ui/VantPanel.h"

namespace game {

/// One line of the tab: a slider with its off and on toggles.
class VolumeChannel : public Component {
public:
    /// From now on it writes into that field.
    void Edit(float& field);

    Ref<Slider> slider;
    Ref<Toggle> offToggle, onToggle;
    FIELDS(VolumeChannel, slider, offToggle, onToggle)

private:
    void Enabled() override;
    void UpdateSoundValues(float value);
    void Mute(bool off);
    void Restore(bool on);
    void ShowToggles();

    float* volume = nullptr;  // in the cached record, which is never replaced
    float sliderOldValue = 0;
};

class SoundSettingsPanel : public VantPanel {
public:
    Ref<VolumeChannel> generalSound, trafficSound, radioSound, effectsSound;
    FIELDS(SoundSettingsPanel, generalSound, trafficSound, radioSound, effectsSound)

private:
    void Enabled() override;
    void ShowSoundSettingsPanel();
    void SaveSettingsPanel();
};

}  // namespace game
