#include "game/map/NavigationAids.h"

#include "game/core/VantHelper.h"

namespace game {

REGISTER_COMPONENT(KMFinder);
REGISTER_COMPONENT(NavArrow);
REGISTER_COMPONENT(NavigationItem);

void NavArrow::FrameEnd() {
    if (!carTransform || !target) return;
    Owner().SetPosition(carTransform->Position() + above);
    Owner().LookAt(target->Position());
}

void NavigationItem::Created() {
    if (_lineRenderer) ServiceLocator<NavigationService>::GetOrCreate().Subscribe(_lineRenderer->points);
}

}  // namespace game
