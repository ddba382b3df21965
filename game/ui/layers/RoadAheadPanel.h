// Stands between the player and a journey whose land isn't on the device yet: tells how far it is, or why it doesn't
// come, and lets him stay.
#pragma once

#include <map>

#include "engine/device/kits/Kits.h"
#include "engine/ui/widgets/Bar.h"
#include "game/ui/VantPanel.h"

namespace game {

class RoadAheadPanel final : public VantPanel {
public:
    static inline InstanceRef<RoadAheadPanel> Instance;

    /// Inside the call if these packs are here already; never, if the player goes back.
    void WhenHere(const std::vector<std::string>& packs, std::function<void()> setOut);

private:
    void Created() override;
    void Enabled() override;
    Routine Await(std::function<void()> setOut);
    void ShowProgress();
    void Stay();

    Ref<Text> explanationText, progressText;
    Ref<Bar> progressBar;
    Ref<Button> backButton;
    FIELDS(RoadAheadPanel, explanationText, progressText, progressBar, backButton)

    std::map<std::string, PackReport> coming;  // by name, as last reported
    RoutineHandle waiting;
};

}  // namespace game
