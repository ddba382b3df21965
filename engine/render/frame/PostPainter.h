// The passes of the post effects. They read canvases that are resolved.
#pragma once

#include "engine/render/Camera.h"
#include "engine/render/effects/CameraEffects.h"
#include "engine/render/frame/Workshop.h"

namespace engine {

class PostPainter {
public:
    explicit PostPainter(Workshop& workshop) : workshop(workshop) {}

    static bool NeedsDepth(const PostSettings& settings) { return settings.depthOfField.on || settings.occlusion.on; }

    Canvas& Apply(const PostSettings& settings, const Camera& camera, Canvas& scene);
    /// At a quarter of the size, in the canvas of the still.
    Canvas& Blur(const BlurEffect& effect, Canvas& scene);
    void Copy(gl::Texture& from, Canvas& to);

private:
    void Step(const Variant& variant, Canvas& into, std::initializer_list<Vec4> values);
    Canvas& Shrink(Canvas& source, Canvas::Use use, int divisor, float threshold);
    /// Across and then down, by so many texels.
    void Spread(Canvas& canvas, Vec2 across, Vec2 down);
    Canvas& Occlusion(const PostSettings::Occlusion& settings, const Camera& camera, const Canvas& scene);

    Workshop& workshop;
};

}  // namespace engine
