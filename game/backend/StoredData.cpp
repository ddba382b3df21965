#include "game/backend/StoredData.h"

#include "game/records/Calls.h"

namespace game {

void UserData::WriteText(const char* key, std::function<std::string()> json, std::function<void()> onStored) const {
    if (!writable.contains(key)) return LOG_WARNING(key, " is not saved: what is stored there has not been read.");
    Backend().Call(
        calls::UpdateUserData, AskedBy::Game, [key, json = std::move(json)] { return wire::DataWrite{key, json()}; },
        [onStored = std::move(onStored)](wire::Nothing&) {
            if (onStored) onStored();
        });
}

void ReadStatistics(const List<wire::Statistic>& statistics, RecordView counters) {
    for (const wire::Statistic& statistic : statistics) {
        const Field* field = counters.table->Find(statistic.Name);
        if (field && field->kind == &KindOf<int>()) *static_cast<int*>(counters.At(*field)) = statistic.Value;
    }
}

}  // namespace game
