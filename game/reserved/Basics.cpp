#include "game/reserved/Basics.h"

#include "engine/assets/Assets.h"
#include "engine/object/Json.h"
#include "game/core/NumberFloatManager.h"
#include "records/player/CustomData.h"

namespace game {

REGISTER_COMPONENT(GameStarter);
REGISTER_COMPONENT(DontDestroyer);
REGISTER_COMPONENT(LogManager);
REGISTER_COMPONENT(NamesToList);
REGISTER_COMPONENT(NumberFormat);

namespace {

struct Names {
    std::vector<std::string> name;
    FIELDS(Names, name)
};

}  // namespace

void GameStarter::Created() {
    Instance.LastWins(this);
    Owner().KeepOverScenes();
}

void DontDestroyer::Created() {
    if (!Instance.FirstWins(this)) return Destroy(Owner());
    Owner().KeepOverScenes();
}

void LogManager::Created() {
    ManagerOf::Created();
    Owner().KeepOverScenes();
}

void LogManager::AddEventLog(const std::string& eventName) {
    if (std::ranges::count(_ignoreList, eventName) == 0) _eventLogList.push_back(eventName);
}

void NamesToList::Created() {
    Instance.LastWins(this);
    const Handle<Data> file = Service<Assets>().LoadNow<Data>("names");
    if (!file) return LOG_ERROR("names.json is not found on Resources folder");
    if (file->text.empty()) return LOG_ERROR("names.json is empty");
    Names names;
    if (const ReadResult read = FromJson(file->text, names); !read) return LOG_ERROR("names.json: ", read.error);
    nameList = std::move(names.name);
}

void NumberFormat::Started() {
    TextTarget* label = Owner().Get<TextTarget>();
    const std::optional<int> number = label ? custom::WholeNumber(label->ShownText()) : std::nullopt;
    if (!number) return LOG_ERROR(Owner().Path(), " shows no whole number.");
    label->ShowText(NumberFloatManager::NumberFix(*number));
}

}  // namespace game
