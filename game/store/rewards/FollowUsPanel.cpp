#include "game/store/rewards/FollowUsPanel.h"

#include "engine/device/Device.h"
#include "game/backend/caches/PF_Inventory.h"
#include "game/backend/caches/PF_Profile.h"
#include "game/core/Deployment.h"
#include "game/core/events/UIMenu.h"
#include "game/economy/PF_Content.h"
#include "game/ui/CallFailures.h"
#include "game/ui/widgets/Links.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(SocialMediaFollowSelectionButton);
REGISTER_COMPONENT(FollowUsDescriptionPanel);
REGISTER_COMPONENT(FollowUsPanel);
REGISTER_COMPONENT(SteamDirectPanel);

namespace {

constexpr struct Network {
    SocialMediaType type;
    const char* icon;
    const char* name;  // the key of its text, and its style
} networks[] = {{SocialMediaType::Facebook, "thumb_up", "follow_page"},
                {SocialMediaType::Instagram, "photo_camera", "follow_photos"},
                {SocialMediaType::Twitter, "chat_bubble", "follow_news"},
                {SocialMediaType::Discord, "headset_mic", "follow_chat"}};

bool IsFollowed(SocialMediaType type) {
    const auto isThat = [type](const ProfileSocialMediaData& one) {
        return one.SocialMediaType == type && one.IsFollow;
    };
    return FirstWhere(GetPfProfile().profileSocialMedia->ProfileSocialMediaDataList, isThat) != nullptr;
}

void AddToBalance(const VantCurrency& money, int sign) {
    GetPfInventory().virtualCurrency->Add(money.CurrencyCode, sign * int64_t{money.Amount});
    GetPfInventory().AnnounceBalances();
}

}  // namespace

void SocialMediaFollowSelectionButton::Set(const SocialMediaFollowRule& rule) {
    for (const Network& network : networks) {
        OwnElement().Set(network.name, network.type == rule.SocialMediaType);
        if (network.type != rule.SocialMediaType) continue;
        networkIcon->SetName(network.icon);
        networkText->SetKey(network.name);
    }
    socialMediaPrizeValueText->ShowChange(rule.prizeList.front()->CurrencyCode, rule.prizeList.front()->Amount);
}

void SocialMediaFollowSelectionButton::SetFollowState(bool state) {
    followButton->SetActive(!state);
    tickImage->SetActive(state);
}

void FollowUsDescriptionPanel::Enabled() {
    Listen(panelButton->onClick, [] { UIMenu::ShowFollowUsPanel.Raise(true); });
}

void FollowUsPanel::Enabled() {
    views.JumpTo(basePanel);
    Listen<&FollowUsPanel::ShowFollowUsPanel>(UIMenu::ShowFollowUsPanel);
    Listen(UIMenu::SocialMediaFollow, [this] { views.SwitchTo(descriptionPanel); });
    Listen(UIMenu::OnSocialMediaFollowed, [this] {
        unanswered = nullptr;
        CheckFollowStatus();
    });
    ListenToCallFailures(*this, [this] { TakeBackPrize(); });
    Listen(rows->pressed, [this](int row, const std::string&) { Follow(row); });
    Listen(backButton->onClick, [this] { UIMenu::ShowFollowUsPanel.Raise(views.Target() != basePanel.Get()); });
}

std::vector<Shared<SocialMediaFollowRule>> PagesToFollow() {
    std::vector<Shared<SocialMediaFollowRule>> pages;
    for (const Network& network : networks) {
        const auto fits = [&](const SocialMediaFollowRule& rule) {
            return rule.SocialMediaType == network.type && !rule.Link.IsNullOrEmpty() && !rule.prizeList.empty();
        };
        if (const auto rule = FirstWhere(GetPfContent().contentSocialMediaFollow->socialMediaFollowRuleList, fits))
            pages.push_back(rule);
    }
    return pages;
}

void FollowUsPanel::ShowFollowUsPanel(bool state) {
    if (!state) return;
    rules = PagesToFollow();
    CheckFollowStatus();
    views.SwitchTo(basePanel);
    rows->PopIn();
}

void FollowUsPanel::CheckFollowStatus() {
    rows->Fill<SocialMediaFollowSelectionButton>(rules, [this](auto& row, const auto& rule) {
        row.Set(*rule);
        row.SetFollowState(rule == unanswered || IsFollowed(rule->SocialMediaType));
    });
}

void FollowUsPanel::Follow(int row) {
    const Shared<SocialMediaFollowRule> rule = rules.at(row);
    unanswered = rule;
    AddToBalance(*rule->prizeList.front(), +1);
    UIMenu::SocialMediaFollow.Raise(rule->SocialMediaType);
    Service<Device>().OpenInBrowser(rule->Link);
    CheckFollowStatus();
}

void FollowUsPanel::TakeBackPrize() {
    if (!unanswered) return;
    AddToBalance(*std::exchange(unanswered, nullptr)->prizeList.front(), -1);
    ShowFollowUsPanel(true);
}

void SteamDirectPanel::Created() {
    VantPanel::Created();
    LinkToPage(*continueButton, Service<Deployment>().VANT_STEAM_STORE_LINK);
    closeButton->onClick.Add([] { UIMenu::ShowSteamDirectPanel.Raise(false); });
}

}  // namespace game
