#include "engine/render/cameras/Cutter.h"

#include "engine/object/Tween.h"

namespace engine {

const Shot& Cutter::Show(VirtualCamera& camera, CameraBlend blendIfNew) {
    const Shot wanted = camera.Take();
    if (!hasShown || shown != &camera) {
        blend = hasShown ? blendIfNew : CameraBlend();
        elapsed = 0;
        difference = {present.position - wanted.position, glm::conjugate(wanted.rotation) * present.rotation,
                      present.lens};
    }
    shown = camera;
    hasShown = true;
    elapsed += Time::RealDelta();
    if (!IsBlending()) return present = wanted;

    const float share = Progress();
    const Lens& from = difference.lens;
    return present = {
               wanted.position + difference.position * (1 - share),
               Slerp(wanted.rotation * difference.rotation, wanted.rotation, share),
               {Lerp(from.fieldOfView, wanted.lens.fieldOfView, share),
                Lerp(from.nearClip, wanted.lens.nearClip, share), Lerp(from.farClip, wanted.lens.farClip, share)}};
}

float Cutter::Progress() const {
    static constexpr Ease Eases[] = {Ease::Linear, Ease::Linear, Ease::InSine, Ease::InOutSine};
    return Eased(Eases[int(blend.style)], elapsed / blend.seconds);
}

}  // namespace engine
