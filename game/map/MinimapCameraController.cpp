#include "game/map/MinimapCameraController.h"

#include "game/core/events/GamePlay.h"

namespace game {

void MinimapCameraController::Enabled() {
    c->SetEnabled(false);
    Listen<&MinimapCameraController::DrawAgain>(Vant::Events::GamePlay::LineRendererPath);
}

void MinimapCameraController::Disabled() {
    if (c) c->SetEnabled(false);
}

// A picture is not drawn in every frame in which its camera is on, so its own count tells when a change is in it.
bool MinimapCameraController::DrawInto(const Handle<RenderTexture>& picture) {
    constexpr float LeastWay = 0.002f, LeastTurn = 0.25f;  // half a pixel; an idling truck shakes by less
    if (!picture) {
        DrawAgain();
        c->SetEnabled(false);
        return false;
    }
    const Object& eye = c->Owner();
    const bool hasMoved = !InSphere(eye.Position(), v3, LeastWay) || Angle(eye.Rotation(), q3) > LeastTurn;
    if (std::exchange(hasChanged, false) || hasMoved || minimapActive || picture != c->target) {
        v3 = eye.Position();
        q3 = eye.Rotation();
        c->target = picture;
        staleDrawCount = picture->DrawCount();
    }
    c->SetEnabled(picture->DrawCount() == staleDrawCount);
    return c->IsEnabled();
}

}  // namespace game
