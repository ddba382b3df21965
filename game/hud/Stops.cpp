#include "game/hud/Stops.h"

#include "game/core/events/GamePlay.h"
#include "game/gameplay/GameplayManager.h"
#include "game/hud/DriveScreens.h"
#include "game/vehicle/driver/CharacterManager.h"
#include "game/vehicle/sensor/CarCollision.h"
#include "game/world/Facilities.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(StopPopUpPanel);
REGISTER_COMPONENT(StopPanel);
REGISTER_COMPONENT(HitchhikerPanel);

void StopPopUpPanel::Enabled() {
    const NeedStop& stop = RowOf(need).stop.value();
    Listen(sleepButton->onClick, [&stop] { stop.started.Raise(); });
    for (Event<>* end : {&stop.exited, &stop.started}) Listen(*end, [this] { Offer(false); });
    if (!stop.areaOnFoot) return Listen(stop.entered, [this] { Offer(true); });
    // At the start of a drive he stands there for a moment, on his way to the seat.
    Listen(stop.entered, [this] { Offer(!CharacterManager::Instance->HasBoarded()); });
    // A driver who gets in from there never walks out of the area.
    Listen(GamePlay::EnteredTruck, [this] { Offer(false); });
}

void StopPopUpPanel::Offer(bool offered) {
    FadeOpen(Owner().Get<UIGroup>(), offered, StopSeconds);
    OwnElement().ParentElement()->Set(":offer", offered);
}

void StopPanel::Enabled() {
    Listen(restExitButton->onClick, [this] { Stop().exited.Raise(); });
    Listen<&StopPanel::Begin>(Stop().started);
    Listen<&StopPanel::End>(Stop().exited);
}

void StopPanel::Begin() {
    isVisiting = true;
    canvasGroup->blocksInput = true;  // or the driver could still leave while it fades in
    FadeIn(canvasGroup, StopSeconds).KeepOverScenes();
    GameplayManager::Instance->FreezeTruck(Stop().reason, [self = Ref(this)] { return self && self->isVisiting; });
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
    Satisfy(need, Stop().reason);
}

void StopPanel::End() {
    filling.Stop();
    if (std::exchange(isVisiting, false)) FadeTo(controls, 1, StopSeconds);
    FadeOut(canvasGroup, StopSeconds).KeepOverScenes();
    GameplayManager::Instance->ClearFreezeTruck(Stop().reason);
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
