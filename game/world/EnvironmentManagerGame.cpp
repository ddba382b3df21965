#include "game/world/EnvironmentManagerGame.h"

#include "content/fleet/Names.h"
#include "engine/assets/Assets.h"

namespace game {

REGISTER_COMPONENT(EnvironmentManagerGame);

void EnvironmentManagerGame::Created() {
    constexpr int HitchHikers = 7;
    Instance.LastWins(this);
    bugWindow1 = content::names::InsectTextures[0];
    bugWindow2 = content::names::InsectTextures[1];
    bugWindow3 = content::names::InsectTextures[2];
    for (int id = 1; id <= HitchHikers; ++id) hitchHikingSittingPersons.push_back(Concat("hitchhiker_sitting_", id));
}

void EnvironmentManagerGame::EnterShowroom() {
    showroomActivated = true;
    if (!reflectionShowroom) reflectionShowroom = Service<Assets>().LoadNow<Texture>("ShowroomProbe");
}

}  // namespace game
