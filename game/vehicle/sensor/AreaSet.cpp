#include "game/vehicle/sensor/AreaSet.h"

#include "engine/object/Object.h"

namespace game {

void AreaSet::Compare(const std::function<bool(const Collider&)>& counts,
                      const std::function<Leave(Collider&)>& enter) {
    std::erase_if(touched, [](const Ref<Collider>& area) { return !area || !area->IsLive(); });
    std::vector<Stay> ended;
    for (size_t i = 0; i < stays.size();) {
        const Ref<Collider>& area = stays[i].area;
        if (area && std::ranges::count(touched, area) > 0 && counts(*area)) {
            ++i;
        } else {
            ended.push_back(std::move(stays[i]));
            stays.erase(stays.begin() + ptrdiff_t(i));
        }
    }
    for (const Stay& stay : ended)
        if (stay.leave) stay.leave();

    // Who hears of it may destroy the area, or end the drive.
    for (size_t i = 0; i < touched.size(); ++i) {
        const Ref<Collider> area = touched[i];
        if (!area || StayIn(*area) || !counts(*area)) continue;
        stays.push_back({area, {}});
        Leave leave = enter(*area);
        if (Stay* stay = area ? StayIn(*area) : nullptr) stay->leave = std::move(leave);
    }
}

AreaSet::Stay* AreaSet::StayIn(const Collider& area) {
    const auto found = std::ranges::find(stays, &area, [](const Stay& stay) { return stay.area.Get(); });
    return found == stays.end() ? nullptr : &*found;
}

Collider* AreaSet::Find(std::string_view tag) const {
    for (const Stay& stay : std::views::reverse(stays))
        if (stay.area && stay.area->Owner().tag == tag) return stay.area.Get();
    return nullptr;
}

std::vector<Ref<Collider>> AreaSet::All() const {
    std::vector<Ref<Collider>> areas;
    for (const Stay& stay : stays) areas.push_back(stay.area);
    return areas;
}

}  // namespace game
