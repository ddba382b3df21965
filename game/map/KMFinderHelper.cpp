#include "game/map/KMFinderHelper.h"

#include "engine/navigation/Navigation.h"
#include "records/rules/MapScale.h"

namespace game {

using namespace engine;

int KMFinderHelper::GetRemainingKm(Vec3 current, Vec3 target) {
    return records::ShownKilometres(Service<Navigation>().FindPath(current, target).corners) * 1000;
}

}  // namespace game
