#include "game/map/KMFinderHelper.h"

#include "engine/navigation/Navigation.h"
#include "game/records/MapScale.h"

namespace game {

using namespace engine;

int KMFinderHelper::GetRemainingKm(Vec3 current, Vec3 target) {
    constexpr int MetresPerUnit = 4;
    const std::vector<Vec3> corners = Service<Navigation>().FindPath(current, target).corners;
    int totalDistance = 0;
    for (size_t i = 1; i < corners.size(); i++) totalDistance += Truncate(glm::distance(corners[i - 1], corners[i]));
    return totalDistance * MetresPerUnit / records::DrivenMetresPerShownKilometre * 1000;
}

}  // namespace game
