// Looks along its object's forward axis and draws what it sees to the screen or into a texture.
#pragma once

#include "engine/object/Object.h"
#include "engine/render/Texture.h"
#include "engine/render/View.h"

namespace engine {

/// What a camera begins its picture with. The last two keep what earlier cameras of the same target have drawn.
ENUM(Clear, Sky, Color, DepthOnly, Nothing);

class Camera final : public Component {
public:
    /// The enabled one whose object is tagged "MainCamera", else the last that draws to the screen. May be null.
    static Camera* Main();

    /// Of its target, in pixels.
    glm::ivec2 PixelSize() const;
    float Aspect() const;
    Mat4 ViewMatrix() const;
    Mat4 Projection(float aspect) const;
    Mat4 ViewProjection() const { return Projection(Aspect()) * ViewMatrix(); }

    /// x and y run from 0 at the left and the bottom to 1; z is metres ahead of the camera, negative behind it.
    Vec3 WorldToViewport(Vec3 point) const;
    /// Begins on the near plane.
    Ray ViewportToRay(Vec2 viewport) const;
    /// Pixels from the top left, as touches have them.
    Ray ScreenToRay(Vec2 pixel) const;

    /// Draws into the texture inside the call, enabled or not, with or without a window. Its own target stays.
    void RenderNow(RenderTexture& texture);

    float fieldOfView = 50;  // degrees from the bottom to the top
    bool orthographic = false;
    float orthographicSize = 5;  // half of the height in metres
    float nearClip = 0.2f;
    float farClip = 16000;
    LayerMask layers = AllLayers;
    Clear clear = Clear::Sky;
    Color background{0, 0, 0, 1};
    int order = 0;                 // higher ones draw later
    Handle<RenderTexture> target;  // none: the screen
    bool shadows = true;
    bool fog = true;
    FIELDS(Camera, fieldOfView, orthographic, orthographicSize, nearClip, farClip, layers, clear, background, order,
           target, shadows, fog)

private:
    void Enabled() override;
    void Disabled() override;
};

}  // namespace engine
