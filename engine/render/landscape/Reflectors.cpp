#include "engine/render/landscape/Reflectors.h"

namespace engine {

void AddReflector(const LandscapeModels::Lamp& reflector, std::span<const Handle<Material>> barriers, const View& view,
                  DrawList& list) {
    constexpr float SeenWithin = 260;  // metres
    const Material* material =
        size_t(reflector.barrier) < barriers.size() ? barriers[reflector.barrier].Get() : nullptr;
    const float distance = glm::distance(reflector.position, view.eye);
    if (!material || !material->Emits() || distance > SeenWithin) return;

    const Vec3 emission = material->GetColor(Property::EmissionColor).Rgba();
    const float strength = std::max({emission.r, emission.g, emission.b});
    if (strength <= 0) return;
    const Vec3 colour = Vec3(material->GetColor(Property::Color).Rgba()) * emission / strength;
    list.AddGlow(reflector.position, 0.16f + distance * 0.006f, colour,
                 strength * (1 - glm::smoothstep(0.3f, 1.0f, distance / SeenWithin)));
}

}  // namespace engine
