#include "game/world/EnvironmentManagerGame.h"

#include "content/fleet/Names.h"
#include "content/people/Names.h"
#include "engine/assets/Assets.h"

namespace game {

REGISTER_COMPONENT(EnvironmentManagerGame);

void EnvironmentManagerGame::Created() {
    Instance.LastWins(this);
    bugWindow1 = content::names::InsectTextures[0];
    bugWindow2 = content::names::InsectTextures[1];
    bugWindow3 = content::names::InsectTextures[2];
    for (int id = 1; id <= content::people::HitchHikerCount; ++id) {
        hitchHikingSittingPersons.push_back(content::people::SittingHitchHiker(id));
        hitchHikingStandingPersons.push_back(content::people::StandingHitchHiker(id));
    }
}

void EnvironmentManagerGame::EnterShowroom() {
    showroomActivated = true;
    if (!reflectionShowroom) reflectionShowroom = Service<Assets>().LoadNow<Texture>("ShowroomProbe");
}

}  // namespace game
