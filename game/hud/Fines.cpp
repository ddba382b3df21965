#include "game/hud/Fines.h"

#include "engine/render/Texture.h"
#include "game/backend/caches/PF_Inventory.h"
#include "game/backend/caches/PF_Profile.h"
#include "game/backend/caches/RepairKits.h"
#include "game/core/events/GamePlay.h"
#include "game/core/events/UIGamePlay.h"
#include "game/economy/PF_Content.h"
#include "game/gameplay/GameplayManager.h"
#include "game/hud/DriveScreens.h"
#include "game/records/rules/Fines.h"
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
    int ViolationCount::* count;
    Shared<Violation> ContentViolationData::* fines;
    const char* symbol;
    const char* reasonKey;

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
    {&ViolationCount::AccidentViolationCount, &ContentViolationData::accidentViolation, "minor_crash",
     "violation_panel_crash"},
    {&ViolationCount::RedLightViolationCount, &ContentViolationData::redLightViolation, "traffic",
     "violation_panel_redlight"},
    {&ViolationCount::SleeplessViolationCount, &ContentViolationData::sleeplessViolation, "hotel",
     "upper_penalty_panel_sleepless"},
    {&ViolationCount::HighSpeedViolationCount, &ContentViolationData::highSpeedViolation, "speed",
     "violation_panel_speed"},
    {&ViolationCount::HungerViolationCount, &ContentViolationData::hungerViolation, "restaurant",
     "upper_penalty_panel_hunger"},
    {&ViolationCount::ToiletViolationCount, &ContentViolationData::toiletViolation, "wc", "upper_penalty_panel_toilet"},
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
    Listen(GameplayManager::offenceCounted, [this](int ViolationCount::* count, int order) {
        const Offence* offence = std::ranges::find(Offences, count, &Offence::count);
        Restart(showing, Set(PenaltyType(offence - Offences), order));
    });
}

Routine PenaltyPanel::Set(PenaltyType type, int order) {
    constexpr float ShownSeconds = 6;
    const Offence& offence = Offences[size_t(type)];
    penaltyType = type;
    offenceSymbol->SetName(offence.symbol);
    reasonText->SetKey(offence.reasonKey);
    ShowFine(offence, order, *penatyPrice, *countText, "upper_penalty_panel_crash");
    Owner().Get<UIGroup>()->opacity = 1;
    co_await Seconds(ShownSeconds);
    HidePanel();
}

void ViolationPanel::Enabled() {
    Listen<&ViolationPanel::OffenceCounted>(GameplayManager::offenceCounted);
    Listen(GamePlay::PoliceCarViolation, [this] { Fill(Speed, speedOrder); });
    Listen(GamePlay::RedLightViolationPhoto,
           [this](const Handle<RenderTexture>& photo) { redlightRawImage->SetPicture(AsTexture(photo)); });
    Listen<&ViolationPanel::Close>(closeButton->onClick);
}

void ViolationPanel::OffenceCounted(int ViolationCount::* count, int order) {
    if (count == &ViolationCount::RedLightViolationCount) Fill(RedLight, order);
    if (count != &ViolationCount::HighSpeedViolationCount) return;
    speedOrder = order;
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
