#include "game/hud/Fines.h"

#include "engine/render/Texture.h"
#include "game/backend/PF_Inventory.h"
#include "game/backend/PF_Profile.h"
#include "game/backend/RepairKits.h"
#include "game/core/events/GamePlay.h"
#include "game/core/events/UIGamePlay.h"
#include "game/economy/PF_Content.h"
#include "game/gameplay/GameplayManager.h"
#include "game/hud/DriveScreens.h"
#include "game/records/Fines.h"
#include "game/spawn/SpawnManager.h"
#include "game/ui/Figures.h"
#include "game/vehicle/Circumstances.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"

namespace game {

using namespace Vant::Events;
using enum PenaltyPanel::PenaltyType;

REGISTER_COMPONENT(PenaltyPanel);
REGISTER_COMPONENT(ViolationPanel);

namespace {

constexpr char Holder[] = "ticket";

struct Offence {
    Event<>& event;
    int ViolationCount::* count;
    Shared<Violation> ContentViolationData::* fines;
    const char* symbol;
    const char* reasonKey;

    int NextOrder() const { return (*GameplayManager::Instance->violationCount).*count + 1; }
    Shared<VantCurrency> Fine(int order) const {
        const int reported = (*GameplayManager::Instance->finedViolationCount).*count;
        const bool isAccident = count == &ViolationCount::AccidentViolationCount;
        return FineOf(*((*GetPfContent().contentViolationData).*fines), order,
                      isAccident ? RepairKits::NextShare(order - 1 - reported) : 0,
                      GetPfInventory().CharacterBonus(CharacterBoostType::PenaltyCover));
    }
};

// In the order of PenaltyType.
const Offence Offences[] = {
    {GamePlay::AccidentViolation, &ViolationCount::AccidentViolationCount, &ContentViolationData::accidentViolation,
     "minor_crash", "violation_panel_crash"},
    {GamePlay::RedLightViolation, &ViolationCount::RedLightViolationCount, &ContentViolationData::redLightViolation,
     "traffic", "violation_panel_redlight"},
    {GamePlay::SleeplessViolation, &ViolationCount::SleeplessViolationCount, &ContentViolationData::sleeplessViolation,
     "hotel", "upper_penalty_panel_sleepless"},
    {GamePlay::HighSpeedViolation, &ViolationCount::HighSpeedViolationCount, &ContentViolationData::highSpeedViolation,
     "speed", "violation_panel_speed"},
    {GamePlay::HungerViolation, &ViolationCount::HungerViolationCount, &ContentViolationData::hungerViolation,
     "restaurant", "upper_penalty_panel_hunger"},
    {GamePlay::ToiletViolation, &ViolationCount::ToiletViolationCount, &ContentViolationData::toiletViolation, "wc",
     "upper_penalty_panel_toilet"},
};

/// An offence without a fine shows neither.
void ShowFine(const Offence& offence, int order, PriceLine& price, Text& sentence, std::string_view key) {
    const Shared<VantCurrency> fine = offence.Fine(order);
    price.Owner().SetActive(fine != nullptr);
    sentence.Owner().SetActive(fine != nullptr);
    if (!fine) return;
    price.ShowChange(fine->CurrencyCode, -int64_t(fine->Amount));
    Service<Texts>().SetWith(sentence, key, {{"{CURRENCY}", Concat(fine->Amount)}, {"{COUNT}", Concat(order)}});
}

}  // namespace

void PenaltyPanel::Enabled() {
    for (int type = 0; const Offence& offence : Offences)
        Listen(offence.event, [this, type = PenaltyType(type++)] { Restart(showing, Set(type)); });
}

Routine PenaltyPanel::Set(PenaltyType type) {
    constexpr float ShownSeconds = 6;
    const Offence& offence = Offences[size_t(type)];
    penaltyType = type;
    offenceSymbol->SetName(offence.symbol);
    reasonText->SetKey(offence.reasonKey);
    ShowFine(offence, offence.NextOrder(), *penatyPrice, *countText, "upper_penalty_panel_crash");
    Owner().Get<UIGroup>()->opacity = 1;
    co_await Seconds(ShownSeconds);
    HidePanel();
}

void ViolationPanel::Enabled() {
    Listen(GamePlay::RedLightViolation, [this] { Fill(RedLight, Offences[size_t(RedLight)].NextOrder()); });
    Listen(GamePlay::PoliceCarViolation, [this] { Fill(Speed, speedOrder); });
    Listen<&ViolationPanel::HighSpeedViolation>(GamePlay::HighSpeedViolation);
    Listen(GamePlay::RedLightViolationPhoto,
           [this](const Handle<RenderTexture>& photo) { redlightRawImage->SetPicture(AsTexture(photo)); });
    Listen<&ViolationPanel::Close>(closeButton->onClick);
}

void ViolationPanel::HighSpeedViolation() {
    speedOrder = Offences[size_t(Speed)].NextOrder();
    if (PlayerTruck()) highSpeedText->SetText(Figures::Speed(PlayerTruck()->speed, PlayerGeneralSettings().SpeedUnit));
}

void ViolationPanel::Fill(PenaltyPanel::PenaltyType type, int order) {
    constexpr float SmallAtFirst = 0.7f;
    isOpen = true;
    GameplayManager::Instance->FreezeTruck(Holder, [self = Ref(this)] { return self && self->isOpen; });
    BlurWorld(true);

    redLightViolationOBJ->SetActive(type == RedLight);
    highSpeedViolationOBJ->SetActive(type == Speed);
    speedFact->SetActive(type == Speed);
    const VantTimeData& now = *GetPfProfile().profileTime->vantTimeData;
    for (const Ref<Text>& text : dateText) text->SetText(Concat(now.Day, "/", now.Month, "/", now.Year));
    for (const Ref<Text>& text : timeText) text->SetText(Figures::TimeOfDay(now.ToDateTime()));
    // The one that is driven, which in a quick mission is not the player's own.
    vehicleText->SetKey(SpawnManager::Instance->currentTruckPool->ItemId);
    ShowFine(Offences[size_t(type)], order, *amountDueText, *violationInfoText,
             type == Speed ? "ticket_speeding" : "ticket_red_light");

    redlightPanel->SetLocalScale(Vec3(SmallAtFirst));
    ScaleTo(*redlightPanel, Vec3(1), PopUpSeconds).Eased(Ease::OutBack).Replace();
}

void ViolationPanel::Close() {
    isOpen = false;
    BlurWorld(false);
    UIGamePlay::ShowGamePlayPanel.Raise();
    DeActivePanel();
    redlightRawImage->SetPicture({});
    UIGamePlay::ViolationPanelClose.Raise();
    GameplayManager::Instance->ClearFreezeTruck(Holder);
}

}  // namespace game
