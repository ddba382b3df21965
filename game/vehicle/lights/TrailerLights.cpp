#include "game/vehicle/lights/TrailerLights.h"

#include "engine/render/MeshRenderer.h"
#include "game/core/events/UIGamePlay.h"
#include "game/vehicle/lights/Lamps.h"
#include "game/vehicle/lights/LensFlares.h"
#include "game/vehicle/trailer/TrailerTruck.h"

namespace game {

using namespace Vant::Events;
using lamps::Show;

REGISTER_COMPONENT(TrailerLights);

void TrailerLights::Enabled() {
    Listen<&TrailerLights::BrakeDown>(UIGamePlay::BrakeDown);
    Listen<&TrailerLights::BrakeUp>(UIGamePlay::BrakeUp);
    Listen<&TrailerLights::ReverseLightsOnOff>(UIGamePlay::TrailerReverseOnOffLight);
    Listen<&TrailerLights::ChangeSignalLightStatus>(UIGamePlay::ChangedSignalLightStatus);
    Listen<&TrailerLights::SignalOnOff>(UIGamePlay::SignalHazardOnOff);
}

void TrailerLights::Started() {
    if (!leftSignalMeshRenderers.empty())
        signalsOriginalColor = leftSignalMeshRenderers[0]->OwnMaterial().GetColor(Property::EmissionColor);
}

bool TrailerLights::IsCoupled() const {
    const TrailerTruck* trailer = Owner().Get<TrailerTruck>();
    return trailer && trailer->connected && !trailer->AI;
}

void TrailerLights::BrakeDown() {
    if (IsCoupled()) Show(brakeLights, true);
}

void TrailerLights::BrakeUp() { Show(brakeLights, false); }

void TrailerLights::ReverseLightsOnOff(ReverseLightStatus status) {
    if (IsCoupled()) Show(reverseLights, status != ReverseLightStatus::offLight);
}

void TrailerLights::ChangeDirection(int direction) {
    if (direction == 0) Show(reverseLights, false);
}

void TrailerLights::SignalOnOff(bool signalLight) {
    if (IsCoupled()) ShowIndicators(signalLight ? SignalLightStatus::off : SignalLightStatus::on);
}

void TrailerLights::ChangeSignalLightStatus(SignalLightStatus status) {
    if (IsCoupled() && status != SignalLightStatus::on) ShowIndicators(status);
}

void TrailerLights::ShowIndicators(SignalLightStatus status) {
    SetBlinking(Side::Left, status == SignalLightStatus::on || status == SignalLightStatus::left);
    SetBlinking(Side::Right, status == SignalLightStatus::on || status == SignalLightStatus::right);
}

void TrailerLights::SetBlinking(Side side, bool blinks) {
    Object& light = side == Side::Left ? *leftSignalLight : *rightSignalLight;
    TweensOf(light).Kill();
    light.SetActive(blinks);
    if (!blinks) return Paint(side, 0);
    lamps::Pulse(light, [self = Ref<TrailerLights>(this), side](float share) {
        if (self) self->Paint(side, share);
    }).KeepOverScenes();
}

void TrailerLights::Paint(Side side, float share) const {
    constexpr float BrightestPatch = 0.3f, BrightestGlass = 2.5f;
    const bool left = side == Side::Left;
    const Ref<Object>& lamp = left ? leftSignal : rightSignal;
    lamps::SetAlpha(lamp, share);
    lamp->ForEachInChildren<LensFlareBrightness>([&](LensFlareBrightness& flare) { flare.Blink(share); }, Among::All);
    lamps::SetAlpha(left ? leftSignalProjector : rightSignalProjector, share * BrightestPatch);
    const Color glow = Color::Of(signalsOriginalColor.Rgba() * Lerp(1, BrightestGlass, share));
    for (const Ref<Renderer>& glass : left ? leftSignalMeshRenderers : rightSignalMeshRenderers)
        glass->OwnMaterial().SetColor(Property::EmissionColor, glow);
}

void TrailerLights::ShowMarkerLamps(bool lit) {
    constexpr float AllButWhite = 0.3f;  // white glass is the reversing light, and lights up only above this
    if (auto* body = Body->Get<MeshRenderer>()) body->lamps = lit ? AllButWhite : 0;
    const Ref<Object>& markers = Owner().Get<TrailerTruck>()->parentLightHigh;
    if (const auto* group = markers ? markers->Get<LensFlareSpawner>() : nullptr) group->SetFlaresActive(lit);
}

void TrailerLights::GoDark() {
    const TrailerTruck& trailer = *Owner().Get<TrailerTruck>();
    const Ref<Object> parts[] = {brakeLights, reverseLights, trailer.brakeLight, trailer.brakeLightProjector,
                                 trailer.brakeNightLightProjector};
    Show(parts, false);
    ShowIndicators(SignalLightStatus::off);
    ShowMarkerLamps(false);
}

}  // namespace game
