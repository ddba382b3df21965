#include "engine/render/effects/MirrorFloor.h"

#include "engine/render/Rendering.h"

namespace engine {

REGISTER_COMPONENT(MirrorFloor);

void MirrorFloor::Enabled() { Service<Rendering>().Live<MirrorFloor>().push_back(this); }
void MirrorFloor::Disabled() { std::erase(Service<Rendering>().Live<MirrorFloor>(), this); }

}  // namespace engine
