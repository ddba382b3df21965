#include "engine/render/Camera.h"

#include "engine/render/Rendering.h"

namespace engine {

REGISTER_COMPONENT(Camera);

Camera* Camera::Main() {
    Camera* last = nullptr;
    for (Camera* camera : Service<Rendering>().Live<Camera>()) {
        if (camera->Owner().tag == "MainCamera") return camera;
        if (camera->target.Status() == LoadStatus::None && (!last || camera->order >= last->order)) last = camera;
    }
    return last;
}

void Camera::Enabled() { Service<Rendering>().Live<Camera>().push_back(this); }
void Camera::Disabled() { std::erase(Service<Rendering>().Live<Camera>(), this); }

glm::ivec2 Camera::PixelSize() const { return target ? target->Size() : Rendering::ScreenSize(); }
float Camera::Aspect() const { return float(PixelSize().x) / float(PixelSize().y); }

Mat4 Camera::ViewMatrix() const {
    return glm::translate(glm::mat4_cast(glm::conjugate(Owner().Rotation())), -Owner().Position());
}

Mat4 Camera::Projection(float aspect) const {
    if (!orthographic) return glm::perspectiveLH_NO(Radians(fieldOfView), aspect, nearClip, farClip);
    const Vec2 half = Vec2(aspect, 1) * orthographicSize;
    return glm::orthoLH_NO(-half.x, half.x, -half.y, half.y, nearClip, farClip);
}

Vec3 Camera::WorldToViewport(Vec3 point) const {
    const Vec3 seen = Owner().DirectionToLocal(point - Owner().Position());
    const Vec4 clip = Projection(Aspect()) * Vec4(seen, 1);
    return {clip.w == 0 ? Vec2(0.5f) : Vec2(clip) / clip.w * 0.5f + 0.5f, seen.z};
}

Ray Camera::ViewportToRay(Vec2 viewport) const {
    const Vec2 aside = (viewport * 2.0f - 1.0f) * Vec2(Aspect(), 1);
    const Vec3 start = orthographic ? Vec3(aside * orthographicSize, nearClip)
                                    : Vec3(aside * std::tan(Radians(fieldOfView) / 2), 1) * nearClip;
    const Vec3 direction = orthographic ? Axis::Forward : glm::normalize(start);
    return {Owner().Position() + Owner().DirectionToWorld(start), Owner().DirectionToWorld(direction)};
}

Ray Camera::ScreenToRay(Vec2 pixel) const {
    const Vec2 share = pixel / Vec2(PixelSize());
    return ViewportToRay({share.x, 1 - share.y});
}

void Camera::RenderNow(RenderTexture& texture) { Service<Rendering>().DrawNow(*this, texture); }

}  // namespace engine
