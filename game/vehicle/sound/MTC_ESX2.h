// Tells the engine's sound what the engine does, and lets it be heard from where the camera is.
#pragma once

#include "engine/sound/LayeredLoops.h"
#include "records/Record.h"

namespace game {

class MTC_CarControllerV3;

/// Below the controller, with two children: the engine as heard outside, and as heard in the cab.
class MTC_ESX2 final : public Component {
public:
    float gasPedalSensity = 0.01f;  // less gas than this is none
    FIELDS(MTC_ESX2, gasPedalSensity)

private:
    void Created() override;
    void Enabled() override;
    void Frame() override;
    void FrameEnd() override { ChangedCamera(); }

    void ChangedCamera();
    void PauseGame();
    void ResumeGame();

    Ref<MTC_CarControllerV3> mtc;
    Ref<LayeredLoops> esxExtrerior, esxInterior;
    Ref<LayeredLoops> current;  // none until the end of the first frame
    bool isPaused = false;
};

}  // namespace game
