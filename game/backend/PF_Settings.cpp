#include "game/backend/PF_Settings.h"

#include "game/core/events/UIMenu.h"
#include "game/records/Calls.h"

namespace game {
namespace {

constexpr const char* Keys[] = {"GeneralSettings", "DisplaySettings", "SoundSettings", "ControlSettings"};

}  // namespace

void PF_Settings::Init() {
    const wire::DataRequest request{List<String>(std::begin(Keys), std::end(Keys))};
    Backend().Call<wire::DataReply>(calls::GetUserData, AskedBy::Game, request, [this](wire::DataReply& reply) {
        const auto take = [&](const char* key, const auto& record) {
            if (stored.Read(reply.Data, key, record) != KeyRead::Unreadable) saved[key] = ToJson(*record);
        };
        take("GeneralSettings", generalSettings);
        take("DisplaySettings", displaySettings);
        take("SoundSettings", soundSettings);
        take("ControlSettings", controlSettings);
        initialized = true;
    });
}

void PF_Settings::CreateProfile() {
    for (const char* key : Keys) stored.AllowWriting(key);
    UpdateGeneralSettings();
    UpdateDisplaySettings();
    UpdateSoundSettings();
    UpdateControlSettings();
}

// Screens ask for this whenever they are left.
template <class T>
void PF_Settings::Save(const char* key, const Shared<T>& record, std::function<void()> onStored) {
    const std::string text = ToJson(*record);
    if (saved[key] == text) return;
    stored.Write(key, record, [this, key, text, onStored = std::move(onStored)] {
        saved[key] = text;
        if (onStored) onStored();
    });
}

void PF_Settings::UpdateGeneralSettings() { Save("GeneralSettings", generalSettings); }

void PF_Settings::UpdateDisplaySettings() { Save("DisplaySettings", displaySettings); }

void PF_Settings::UpdateSoundSettings() {
    Save("SoundSettings", soundSettings, [] { Vant::Events::UIMenu::SoundSettingsSaved.Raise(); });
}

void PF_Settings::UpdateControlSettings() { Save("ControlSettings", controlSettings); }

}  // namespace game
