// How the hub's buttons draw the eye to the rewards behind them: each moves now and then, and rests in between.
#pragma once

#include "engine/ui/UIGroup.h"
#include "engine/ui/widgets/Effects.h"

namespace game {

using namespace engine;

class IdleAnimation : public Component {
protected:
    void Disabled() override { TweensOf(*symbol).Finish(); }
    virtual Routine PlayOnce() = 0;

    Ref<Object> symbol;
    float restartTime = 9;  // seconds of rest
    float duration = 0.5f;  // seconds
    float strength = 6;     // degrees or canvas units
    FIELDS(IdleAnimation, symbol, restartTime, duration, strength)

private:
    void Enabled() override { Start(Loop()); }
    Routine Loop();
};

class LuckyWheelButtonAnimation final : public IdleAnimation {
    void Disabled() override;
    Routine PlayOnce() override;

    Ref<Object> particle;
    MORE_FIELDS(LuckyWheelButtonAnimation, IdleAnimation, particle)
};

class DailyLoginAnimation final : public IdleAnimation {
    Routine PlayOnce() override;

    Ref<Shine> shine;
    MORE_FIELDS(DailyLoginAnimation, IdleAnimation, shine)
};

class FollowUsButtonAnimation final : public IdleAnimation {
    Routine PlayOnce() override;
};

/// Only while a letter is unread.
class MailIconAnimation final : public IdleAnimation {
    Routine PlayOnce() override;
};

/// A finger comes, and presses the symbol.
class WatchEarnAnimation final : public IdleAnimation {
    Routine PlayOnce() override;

    Ref<UIGroup> cursorImage;
    MORE_FIELDS(WatchEarnAnimation, IdleAnimation, cursorImage)
};

/// The invitation to play on a computer takes turns with the symbol.
class SteamAnimation final : public IdleAnimation {
    Routine PlayOnce() override;

    Ref<UIGroup> steamImage, playOnPCImage;
    MORE_FIELDS(SteamAnimation, IdleAnimation, steamImage, playOnPCImage)
};

}  // namespace game
