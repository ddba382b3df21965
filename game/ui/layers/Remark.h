// One line that comes over everything, takes no touch, and goes by itself.
#pragma once

#include "engine/ui/Touchable.h"
#include "game/ui/VantPanel.h"

namespace game {

class Remark final : public VantPanel {
public:
    static inline InstanceRef<Remark> Instance;

    /// In place of the line before it.
    void Say(std::string_view text);
    /// Once that has been read, and not if it was the same a moment ago.
    void SayNext(std::string_view text);
    bool IsShown() const { return showing.IsRunning(); }

private:
    void Created() override;
    Routine Show();
    Routine Follow(std::string text);

    Ref<Text> label;
    FIELDS(Remark, label)

    double saidAt = 0;  // s
    RoutineHandle showing, following;
};

/// Beside a control: a tap tells why it can't be used.
class WhyNot final : public Touchable {
public:
    void PointerDown(const Pointer&) override;
    void PointerClick(const Pointer&) override;

    std::string reason;  // the key of a text, or a text

private:
    FIELDS(WhyNot, reason)

    bool isRefused = false;  // a click that is heard may close the screen, and so the control
};

}  // namespace game
