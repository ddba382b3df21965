// Puts an exhaust effect on the player's truck, where its own object stands.
#pragma once

#include "engine/assets/Template.h"
#include "game/records/Record.h"

namespace game {

class ExhaustParticleSpawner final : public Component {
public:
    void SpawnParticle();

    Handle<Template> exhaustParticle;
    FIELDS(ExhaustParticleSpawner, exhaustParticle)
};

}  // namespace game
