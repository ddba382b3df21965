#include "engine/render/effects/FogVolume.h"

#include "engine/render/Rendering.h"

namespace engine {

REGISTER_COMPONENT(FogVolume);

Color FogVolume::Tint() const {
    const Material* material = SharedMaterial();
    return material ? material->GetColor(Property::Color) : Color{1, 1, 1, 0};
}

void FogVolume::Enabled() { Service<Rendering>().Live<FogVolume>().push_back(this); }
void FogVolume::Disabled() { std::erase(Service<Rendering>().Live<FogVolume>(), this); }

}  // namespace engine
