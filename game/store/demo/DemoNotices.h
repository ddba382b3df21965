// Says so wherever a stand-in serves in place of a store, an ad or a page. With real kits it only passes things on.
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
    /// True if there is a page at that address to open; else it says that there is none.
    bool HasPage(std::string_view address);

private:
    void Created() override;
    void Enabled() override;

    Ref<ConfirmPopUp> question;
    Ref<InfoPanel> notice;
    Ref<DemoAdCard> adCard;
};

}  // namespace game
