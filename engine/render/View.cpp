#include "engine/render/View.h"

namespace engine {

void View::CullBy(const Mat4& toClip) {
    frustum = Frustum(toClip);
    const Mat4 toWorld = glm::inverse(toClip);
    around = {};
    for (int corner = 0; corner < 8; ++corner) {
        const Vec4 place = toWorld * Vec4(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1, 1);
        around.Add(Vec3(place) / place.w);
    }
}

}  // namespace engine
