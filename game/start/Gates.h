// What holds the start-up: a download, a newer version, a backend that does not answer.
#pragma once

#include "engine/device/kits/Kits.h"
#include "engine/ui/widgets/Bar.h"
#include "game/ui/VantPanel.h"

namespace game {

class DownloadPanel : public VantPanel {
    void Enabled() override;
    void ShowProgress(const PackReport& report);

    Ref<Text> packageCountText;
    Ref<Bar> progressBar;
    Ref<Text> progressText;
    FIELDS(DownloadPanel, packageCountText, progressBar, progressText)
};

/// For an update that must be made, and for one that may wait.
class ForceUpdatePanel : public VantPanel {
    void Enabled() override;
    void ShowForced() { Show(true); }
    void ShowOptional() { Show(false); }
    void Show(bool forced);
    void Update();
    void Later();

    Ref<Text> explanationText;
    Ref<Button> updateButton;
    Ref<Button> laterButton;
    FIELDS(ForceUpdatePanel, explanationText, updateButton, laterButton)
};

class MaintenancePanel : public VantPanel {
    void Enabled() override;
    void Show(bool shown) { shown ? ActivePanel() : DeActivePanel(); }
    void Quit();
    void TryAgain();

    Ref<Button> okButton;  // quits
    Ref<Button> retryButton;
    FIELDS(MaintenancePanel, okButton, retryButton)
};

}  // namespace game
