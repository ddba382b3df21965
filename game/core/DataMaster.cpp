#include "game/core/DataMaster.h"

#include "engine/assets/Preferences.h"
#include "engine/device/Device.h"
#include "engine/object/Json.h"
#include "records/Record.h"

namespace game {

REGISTER_COMPONENT(DataMaster);

namespace {

// The stored form: ticks of 100 ns since year 1 began in UTC, with the top bit set to mark a local time.
using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
constexpr std::chrono::sys_days YearOne = std::chrono::year(1) / 1 / 1;
constexpr int64_t LocalMark = std::numeric_limits<int64_t>::min();
constexpr int64_t TickBits = std::numeric_limits<int64_t>::max() >> 1;
constexpr char QuitTimeKey[] = "sysString";

Ticks TicksNow() { return Time::Utc() - YearOne; }

}  // namespace

void DataMaster::Enabled() { Listen<&DataMaster::NoteQuit>(Service<Device>().quitting); }

void DataMaster::NoteQuit() { Service<Preferences>().SetText(QuitTimeKey, Concat(TicksNow().count() | LocalMark)); }

void DataMaster::Started() {
    int64_t stored = 0;
    if (!FromJson(Service<Preferences>().GetText(QuitTimeKey), stored)) return;  // the first start
    const auto away = std::chrono::duration_cast<std::chrono::seconds>(TicksNow() - Ticks(stored & TickBits));
    LOG_INFO("Difference: ", away.count(), " s since the game was last quit");
}

}  // namespace game
