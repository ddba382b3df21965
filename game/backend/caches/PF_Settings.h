// The player's options. Screens change the records in place and then raise an Update...Settings event.
#pragma once

#include "game/backend/PlayFabManager.h"
#include "game/backend/wire/StoredData.h"
#include "records/player/Settings.h"

namespace game {

class PF_Settings final : public BackendService {
public:
    void Init();
    /// Stores a new player's first settings.
    void CreateProfile();

    void UpdateGeneralSettings();
    void UpdateDisplaySettings();
    void UpdateSoundSettings();
    void UpdateControlSettings();

    const Shared<GeneralSettings> generalSettings = New<GeneralSettings>();
    const Shared<DisplaySettings> displaySettings = New<DisplaySettings>();
    const Shared<SoundSettings> soundSettings = New<SoundSettings>();
    const Shared<ControlSettings> controlSettings = New<ControlSettings>();

private:
    /// Each record with its key.
    void ForEach(const auto& visit);
    /// Unless the record is as it was.
    void Save(const void* record, const std::function<void()>& onStored = {});

    UserData stored;
    std::map<std::string_view, std::string> saved;  // as the backend has them
};

}  // namespace game
