#include "game/backend/caches/PF_Settings.h"

#include "game/core/events/UIMenu.h"
#include "records/calls/Calls.h"

namespace game {

void PF_Settings::ForEach(const auto& visit) {
    visit("GeneralSettings", generalSettings);
    visit("DisplaySettings", displaySettings);
    visit("SoundSettings", soundSettings);
    visit("ControlSettings", controlSettings);
}

void PF_Settings::Init() {
    wire::DataRequest request;
    ForEach([&](const char* key, const auto&) { request.Keys.push_back(key); });
    Backend().Call<wire::DataReply>(calls::GetUserData, AskedBy::Game, request, [this](wire::DataReply& reply) {
        ForEach([&](const char* key, const auto& record) {
            if (stored.Read(reply.Data, key, record) != KeyRead::Unreadable) saved[key] = ToJson(*record);
            stored.AllowWriting(key);  // options hold no progress: what makes no sense may be replaced
        });
        initialized = true;
    });
}

void PF_Settings::CreateProfile() {
    ForEach([this](const char* key, const auto&) { stored.AllowWriting(key); });
    UpdateGeneralSettings();
    UpdateDisplaySettings();
    UpdateSoundSettings();
    UpdateControlSettings();
}

// Screens ask for this whenever they are left.
void PF_Settings::Save(const void* changed, const std::function<void()>& onStored) {
    ForEach([&](const char* key, const auto& record) {
        const std::string text = ToJson(*record);
        if (record.get() != changed || saved[key] == text) return;
        saved.erase(key);  // it may be set back before this one is stored
        stored.Write(key, record, [this, key, record, text, onStored] {
            if (ToJson(*record) == text) saved[key] = text;
            if (onStored) onStored();
        });
    });
}

void PF_Settings::UpdateGeneralSettings() { Save(generalSettings.get()); }

void PF_Settings::UpdateDisplaySettings() { Save(displaySettings.get()); }

void PF_Settings::UpdateSoundSettings() {
    Save(soundSettings.get(), [] { Vant::Events::UIMenu::SoundSettingsSaved.Raise(); });
}

void PF_Settings::UpdateControlSettings() { Save(controlSettings.get()); }

}  // namespace game
