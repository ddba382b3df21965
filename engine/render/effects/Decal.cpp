#include "engine/render/effects/Decal.h"

namespace engine {

REGISTER_COMPONENT(Decal);

void Decal::Collect(const View& view, DrawList& list) {
    const Material* material = SharedMaterial();
    if (view.kind != View::Kind::Picture || !material || material->UsedShader().family != ShaderFamily::Projector)
        return;
    if (material->GetColor(Property::Color).a * material->GetFloat(Property::Intensity) <= 0) return;

    const Vec3 half = glm::max(glm::abs(size * Owner().WorldScale()) / 2.0f, 1e-3f);
    if (!view.Sees(Owner().Position(), glm::length(half))) return;
    const Mat4 toWorld = Compose(Owner().Position(), Owner().Rotation(), half);
    list.AddProjection({material, glm::inverse(toWorld), Owner().Forward(), layers});
}

}  // namespace engine
