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
        stored.Read(reply.Data, "GeneralSettings", generalSettings);
        stored.Read(reply.Data, "DisplaySettings", displaySettings);
        stored.Read(reply.Data, "SoundSettings", soundSettings);
        stored.Read(reply.Data, "ControlSettings", controlSettings);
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

void PF_Settings::UpdateGeneralSettings() { stored.Write("GeneralSettings", generalSettings); }

void PF_Settings::UpdateDisplaySettings() { stored.Write("DisplaySettings", displaySettings); }

void PF_Settings::UpdateSoundSettings() {
    stored.Write("SoundSettings", soundSettings, [] { Vant::Events::UIMenu::SoundSettingsSaved.Raise(); });
}

void PF_Settings::UpdateControlSettings() { stored.Write("ControlSettings", controlSettings); }

}  // namespace game
