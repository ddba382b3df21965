#include "game/ui/layers/SaveTroublePanel.h"

#include "engine/assets/Preferences.h"
#include "engine/device/Device.h"
#include "game/backend/caches/PF_Authentication.h"
#include "game/core/GameConst.h"
#include "game/core/events/PlayFab.h"

namespace game {

namespace PlayFab = Vant::Events::PlayFab;

REGISTER_COMPONENT(SaveTroublePanel);

void SaveTroublePanel::Enabled() {
    Listen<&SaveTroublePanel::OnError>(PlayFab::OnPlayFabError);
    Listen(PlayFab::OnLoggedIn, [this] { Show(GetPfAuthentication().saveNews, false); });
    Listen<&VantPanel::DeActivePanel>(okButton->onClick);
    Listen(quitButton->onClick, [] { Service<Device>().Quit(); });
    Listen(retryButton->onClick, [] { Service<Device>().Restart(); });
}

// On the log-in screen, and once the game runs, the player can simply try the same again.
void SaveTroublePanel::OnError(const Shared<wire::TransportError>& error) {
    const SaveTrouble trouble = error ? TroubleIn(*error) : SaveTrouble::None;
    const bool isStartingUp =
        Service<Preferences>().Has(GameConst::AUTO_LOGIN_TYPE_KEY) && !PlayFabManager::Instance->IsInitialized();
    Show(trouble, isStartingUp || trouble == SaveTrouble::Damaged);
}

void SaveTroublePanel::Show(SaveTrouble trouble, bool stopsGame) {
    if (trouble == SaveTrouble::None) return;
    headerText->SetKey(Concat("save_", NameOf(trouble), "_title"));
    explanationText->SetKey(Concat("save_", NameOf(trouble), "_text"));
    okButton->Owner().SetActive(!stopsGame);
    retryButton->Owner().SetActive(stopsGame);
    quitButton->Owner().SetActive(stopsGame);
    OwnElement().Set(state::on, stopsGame);
    ActivePanel();
}

}  // namespace game
