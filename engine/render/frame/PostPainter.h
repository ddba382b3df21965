// The passes of the post effects. They read easels that are resolved.
#pragma once

#include "engine/render/Camera.h"
#include "engine/render/effects/CameraEffects.h"
#include "engine/render/frame/Workshop.h"

namespace engine {

class PostPainter {
public:
    explicit PostPainter(Workshop& workshop) : workshop(workshop) {}

    static bool NeedsDepth(const PostSettings& settings) { return settings.depthOfField.on || settings.occlusion.on; }

    Easel& Apply(const PostSettings& settings, const Camera& camera, Easel& scene);
    /// At a quarter of the size, in the easel of the still.
    Easel& Blur(const BlurEffect& effect, Easel& scene);
    void Copy(gl::Texture& from, Easel& to);
    /// Without the steps along its edges, which multisampling would have spared it.
    Easel& Smooth(Easel& scene);

private:
    void Step(const Variant& variant, Easel& into, std::initializer_list<Vec4> values);
    Easel& Shrink(Easel& source, Easel::Use use, int divisor, float threshold);
    /// Across and then down, by so many texels.
    void Spread(Easel& easel, Vec2 across, Vec2 down);
    Easel& Occlusion(const PostSettings::Occlusion& settings, const Camera& camera, const Easel& scene);

    Workshop& workshop;
};

}  // namespace engine
