// The lamps of a trailer. They answer the player's switches while it hangs on the player's truck.
#pragma once

#include "engine/object/Tween.h"
#include "engine/render/Renderer.h"
#include "game/core/PayloadEnums.h"
#include "records/Record.h"

namespace game {

class TrailerLights final : public Component {
public:
    void ReverseLightsOnOff(ReverseLightStatus status);
    void Reverse() { ReverseLightsOnOff(ReverseLightStatus::reverseLight); }
    /// 0 is forwards.
    void ChangeDirection(int direction);
    void ShowIndicators(SignalLightStatus status);
    /// The small lamps along its sides, and the glass of its tail lights.
    void ShowMarkerLamps(bool lit);
    /// It has lost its cable.
    void GoDark();

    Ref<Object> Body;
    Ref<Object> brakeLights, reverseLights;
    Ref<Object> leftSignalLight, rightSignalLight;          // each holds all that blinks on its side:
    Ref<Object> leftSignal, rightSignal;                    // the lamp, which fades in,
    Ref<Object> leftSignalProjector, rightSignalProjector;  // its patch on the ground,
    std::vector<Ref<Renderer>> leftSignalMeshRenderers, rightSignalMeshRenderers;  // and glass that glows up
    FIELDS(TrailerLights, Body, brakeLights, reverseLights, leftSignalLight, rightSignalLight, leftSignal, rightSignal,
           leftSignalProjector, rightSignalProjector, leftSignalMeshRenderers, rightSignalMeshRenderers)

    Color signalsOriginalColor;

private:
    enum class Side { Left, Right };

    void Enabled() override;
    void Started() override;

    void BrakeDown();
    void BrakeUp();
    /// Takes whether the hazard lights were on before the press.
    void SignalOnOff(bool signalLight);
    void ChangeSignalLightStatus(SignalLightStatus status);

    bool IsCoupled() const;
    void SetBlinking(Side side, bool blinks);
    void Paint(Side side, float share) const;
};

}  // namespace game
