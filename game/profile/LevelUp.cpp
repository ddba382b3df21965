#include "game/profile/LevelUp.h"

#include "game/backend/caches/PF_Inventory.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UIMenu.h"
#include "game/profile/Standing.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(LevelUpAnimation);
REGISTER_COMPONENT(LevelUpPanel);

void LevelWatch::Created() {
    Instance.LastWins(this);
    shownLevel = knownLevel = PlayerLevel().level;
    knownDiamonds = GetPfInventory().virtualCurrency->DiamondCount;
}

void LevelWatch::Enabled() {
    Listen<&LevelWatch::FollowBalances>(PlayFab::OnVirtualCurrencyChanged);
    // It follows the balances of the same reply, and knows better.
    Listen(PlayFab::OnMissionCompleted, [this](const Shared<MissionCompletedDataResponse>& reply) {
        if (reply->levelUp) gainedDiamonds += reply->levelUpDiamondReward - std::exchange(latestDiamonds, 0);
    });
}

// Bought experience names no reward: it is what the balance gains together with the level.
void LevelWatch::FollowBalances() {
    const int level = PlayerLevel().level;
    const int diamonds = GetPfInventory().virtualCurrency->DiamondCount;
    latestDiamonds = level > knownLevel ? std::max(diamonds - knownDiamonds, 0) : 0;
    gainedDiamonds += latestDiamonds;
    knownLevel = level;
    knownDiamonds = diamonds;
}

bool LevelWatch::HasNews() const { return PlayerLevel().level > shownLevel; }

LevelWatch::Gain LevelWatch::TakeNews() {
    Gain gain{PlayerLevel().level, std::exchange(gainedDiamonds, 0)};
    for (const auto& rule : GetPfContent().experienceRule->skillPointRuleList)
        if (rule->Level > shownLevel && rule->Level <= gain.level) gain.skillPoints += rule->Value;
    shownLevel = gain.level;
    return gain;
}

void LevelUpAnimation::OnAnimationCompleted() {
    Restart(changing, ChangeText(0, FarScale));
    UIMenu::LevelUpClose.Raise();
}

Routine LevelUpAnimation::ChangeText(float opacity, float scale) {
    constexpr float Seconds = 0.5f;
    co_await FadeTo(levelText->Owner().Get<UIGroup>(), opacity, Seconds);
    co_await ScaleTo(levelText->Owner(), Vec3(scale), Seconds).Eased(Ease::Linear);
}

void LevelUpPanel::Enabled() { Listen<&LevelUpPanel::ShowLevelUpPanel>(UIMenu::ShowLevelUpPanel); }

void LevelUpPanel::ShowLevelUpPanel() {
    const Ref<LevelUpAnimation> player = Owner().Get<LevelUpAnimation>();
    const LevelWatch::Gain gain = LevelWatch::Instance->TakeNews();
    player->levelText->SetText(Concat(gain.level));
    diamondObject->SetActive(gain.diamonds > 0);
    diamondCountText->SetText(Concat("+", gain.diamonds));
    talentObject->SetActive(gain.skillPoints > 0);
    talentCountText->SetText(Concat("+", gain.skillPoints));

    levelUpPanel->blocksInput = true;
    PanelActivator::ActivePanelWithFade(levelUpPanel, PanelSeconds, 0, [player] {
        if (player) player->ShowLevelUpPanel();
    });
}

}  // namespace game
