#include "game/world/weather/SpringChain.h"

#include "engine/object/Log.h"

namespace game {

bool SpringChain::CanSway(int linkCount) {
    if (linkCount >= 2 && m > 0) return true;
    LOG_ERROR(Owner().Path(), " cannot sway: it needs at least two links, and a mass above 0");
    SetEnabled(false);
    return false;
}

void SpringChain::RestAt(const ChainLinks& links) {
    posNew.assign(links.size(), Vec3(0));
    velArray.assign(links.size(), Vec3(0));
    posOld.clear();
    for (const Ref<Object>& link : links) posOld.push_back(link->Position());
}

void SpringChain::Sway(const ChainLinks& links) {
    constexpr float Step = 0.02f;
    for (size_t i = 0; i < posOld.size(); ++i) {
        const Vec3 force = ProjectOnPlane(ForceOn(i), Axis::Up);
        posNew[i] = posOld[i] + velArray[i] * Step;
        velArray[i] += (force - c * velArray[i]) / m * Step;
    }
    posOld = posNew;
    for (size_t i = 0; i < posOld.size(); ++i)
        links[i]->SetPosition({posOld[i].x, links[i]->Position().y, posOld[i].z});
}

}  // namespace game
