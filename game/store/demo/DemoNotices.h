// Says so wherever a stand-in serves in place of a store, an ad or an account. With real kits it only passes things on.
#pragma once

#include "engine/device/kits/Kits.h"
#include "engine/ui/widgets/Bar.h"
#include "game/core/Manager.h"
#include "game/ui/widgets/PopUps.h"

namespace game {

/// What lies on the screen in place of a rewarded ad.
class DemoAdCard final : public VantPanel {
public:
    /// Exactly one of the two follows.
    void Play(Callback onWatched, Callback onClosed);

private:
    void Enabled() override;
    Routine Run(Callback onWatched);
    void Close();

    Ref<Bar> timeBar;
    Ref<Button> closeButton;
    FIELDS(DemoAdCard, timeBar, closeButton)

    RoutineHandle running;
    Callback whenClosed;
};

class DemoNotices final : public ManagerOf<DemoNotices> {
public:
    void BeforePurchase(const StoreProduct& product, Callback buy, Callback cancel);
    void BeforeRewardedAd(Callback show, Callback cancel);
    void BeforeGamesLogIn(Callback logIn);

private:
    void Created() override;
    void Enabled() override;

    Ref<ConfirmPopUp> question;
    Ref<InfoPanel> notice;
    Ref<DemoAdCard> adCard;
};

}  // namespace game
