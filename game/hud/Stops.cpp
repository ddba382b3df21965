#include "game/hud/Stops.h"

#include "game/core/events/GamePlay.h"
#include "game/gameplay/GameplayManager.h"
#include "game/hud/DriveScreens.h"
#include "game/vehicle/sensor/CarCollision.h"
#include "game/world/Facilities.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(RestPopUpPanel);
REGISTER_COMPONENT(ToiletPopUpPanel);
REGISTER_COMPONENT(RestAreaPanel);
REGISTER_COMPONENT(ToiletAreaPanel);
REGISTER_COMPONENT(HitchhikerPanel);

namespace {

const StopKind RestStop{DriverNeed::Sleep, GamePlay::StartedRest, GamePlay::ExitedRest, "RestArea"};
const StopKind ToiletStop{DriverNeed::Toilet, GamePlay::StartedToilet, GamePlay::ExitedToilet, "ToiletArea"};

}  // namespace

RestPopUpPanel::RestPopUpPanel() : StopPopUpPanel(RestStop) {}
ToiletPopUpPanel::ToiletPopUpPanel() : StopPopUpPanel(ToiletStop) {}
RestAreaPanel::RestAreaPanel() : StopPanel(RestStop) {}
ToiletAreaPanel::ToiletAreaPanel() : StopPanel(ToiletStop) {}

void StopPopUpPanel::Enabled() {
    Listen(sleepButton->onClick, [this] { kind.started.Raise(); });
}

void StopPanel::Enabled() {
    Listen(restExitButton->onClick, [this] { kind.exited.Raise(); });
    Listen<&StopPanel::Begin>(kind.started);
    Listen<&StopPanel::End>(kind.exited);
}

void StopPanel::Begin() {
    isVisiting = true;
    canvasGroup->blocksInput = true;  // or the driver could still leave while it fades in
    GameplayManager::Instance->FreezeTruck(kind.reason, [self = Ref(this)] { return self && self->isVisiting; });
    GameplayManager::Instance->hold.ForgetSpeed();
    FadeTo(controls, 0, StopSeconds);
    Restart(filling, BarFill());
}

Routine StopPanel::BarFill() {
    constexpr float VisitSeconds = 20;
    for (float seconds = 0; seconds < VisitSeconds; seconds += Time::Delta()) {
        energyBarImage->SetFill(seconds / VisitSeconds);
        co_await NextFrame();
    }
    energyBarImage->SetFill(1);
    restExitButton->SetInteractable(true);
    Satisfy(kind.need, kind.reason);
}

void StopPanel::End() {
    filling.Stop();
    if (std::exchange(isVisiting, false)) FadeTo(controls, 1, StopSeconds);
    GameplayManager::Instance->ClearFreezeTruck(kind.reason);
    restExitButton->SetInteractable(false);
    energyBarImage->SetFill(0);
}

void HitchhikerPanel::Enabled() { Listen<&HitchhikerPanel::PickUp>(pickUpBtn->onClick); }

void HitchhikerPanel::PopupShow(bool isSeatTaken) {
    PanelActivator::ActivePanelWithFade(isSeatTaken ? passengerFull : passengerPickup);
}

void HitchhikerPanel::PopupHide() {
    PanelActivator::DeActivePanelWithFade(passengerFull);
    PanelActivator::DeActivePanelWithFade(passengerPickup);
}

void HitchhikerPanel::PickUp() {
    const Collider* trigger = CarCollision::Instance->AreaOf("hitchhiking");
    if (HitchHikerArea* spot = trigger ? trigger->Owner().Get<HitchHikerArea>() : nullptr; spot && spot->id > 0) {
        GamePlay::HitchhikingEnter.Raise(int(spot->id));
        Destroy(spot->Owner());
    }
    PopupHide();
}

}  // namespace game
