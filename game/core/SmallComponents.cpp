#include "game/core/SmallComponents.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Preferences.h"
#include "engine/device/Device.h"
#include "engine/object/Json.h"

namespace game {

REGISTER_COMPONENT(DontDestroyer);
REGISTER_COMPONENT(GameStarter);
REGISTER_COMPONENT(LogManager);
REGISTER_COMPONENT(NamesToList);
REGISTER_COMPONENT(DataMaster);

namespace {

struct Names {
    std::vector<std::string> name;
    FIELDS(Names, name)
};

// The stored form: ticks of 100 ns since year 1 began in UTC, with the top bit set to mark a local time.
using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
constexpr std::chrono::sys_days YearOne = std::chrono::year(1) / 1 / 1;
constexpr int64_t LocalMark = std::numeric_limits<int64_t>::min();
constexpr int64_t TickBits = std::numeric_limits<int64_t>::max() >> 1;
constexpr char QuitTimeKey[] = "sysString";

Ticks TicksNow() { return Time::Utc() - YearOne; }

}  // namespace

void DontDestroyer::Created() {
    if (!Instance.FirstWins(this)) return Destroy(Owner());
    Owner().KeepOverScenes();
}

void GameStarter::Created() {
    Instance.LastWins(this);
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

void DataMaster::Enabled() { Listen<&DataMaster::NoteQuit>(Service<Device>().quitting); }

void DataMaster::NoteQuit() { Service<Preferences>().SetText(QuitTimeKey, Concat(TicksNow().count() | LocalMark)); }

void DataMaster::Started() {
    int64_t stored = 0;
    if (!FromJson(Service<Preferences>().GetText(QuitTimeKey), stored)) return;  // the first start
    const auto away = std::chrono::duration_cast<std::chrono::seconds>(TicksNow() - Ticks(stored & TickBits));
    LOG_INFO("Difference: ", away.count(), " s since the game was last quit");
}

}  // namespace game
