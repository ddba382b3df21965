// The models of one slot that are kept for the next time, so that browsing through parts loads none of them twice.
#pragma once

#include "engine/assets/Template.h"
#include "game/core/GameConst.h"
#include "game/spawn/look/PartPools.h"

namespace game {

template <class Pool>
class PartList {
public:
    /// Alone, at its parent's origin. An empty record if there is no such model.
    Shared<Pool> Show(const std::string& itemId, Object& parent) {
        Hide();
        const auto kept = std::ranges::find(records, itemId, &Pool::ItemId);
        const Shared<Pool> part = kept != records.end() ? *kept : Add(itemId, InstantiateNow(itemId));
        if (Object* object = part->Root()) {
            object->SetParent(&parent, Keep::LocalPose);
            object->SetActive(true);
        }
        return part;
    }

    /// The oldest goes when there are too many.
    Shared<Pool> Add(const std::string& itemId, Object* object) {
        if (!object) return New<Pool>();
        records.push_back(New<Pool>(itemId, *object));
        CheckPool();
        return records.back();
    }

    void Hide() {
        std::erase_if(records, [](const Shared<Pool>& part) { return !part->Root(); });
        for (const Shared<Pool>& part : records) part->SetActive(false);
    }

    std::vector<Shared<Pool>> records;  // the oldest first

private:
    void CheckPool() {
        if (records.size() <= GameConst::POOL_CUSTOMIZATION_MAKS_COUNT) return;
        Release(records.front()->Root());
        records.erase(records.begin());
    }
};

}  // namespace game
