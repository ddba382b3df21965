#include "engine/sound/ReverbZone.h"

#include "engine/sound/Mixer.h"

namespace engine {

REGISTER_COMPONENT(ReverbZone);

void ReverbZone::Enabled() { Service<Mixer>().zones.push_back(this); }

void ReverbZone::Disabled() { std::erase(Service<Mixer>().zones, this); }

}  // namespace engine
