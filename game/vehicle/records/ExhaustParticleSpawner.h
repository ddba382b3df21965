// On the exhaust of the player's truck: a puff of smoke when the engine catches.
#pragma once

#include "engine/assets/Template.h"
#include "records/Record.h"

namespace game {

class ExhaustParticleSpawner final : public Component {
public:
    /// Not in a closed hall.
    void SpawnParticle();

    Handle<Template> exhaustParticle;
    FIELDS(ExhaustParticleSpawner, exhaustParticle)

private:
    void Enabled() override;

    Ref<Object> puff;  // kept for the next start
};

}  // namespace game
