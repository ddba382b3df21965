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

void MinimapCameraController::DrawAgain() {
    constexpr int Frames = 6;  // the minimap's picture is not due in each of them
    framesToDraw = Frames;
}

bool MinimapCameraController::DrawInto(const Handle<RenderTexture>& picture) {
    constexpr float LeastWay = 0.002f, LeastTurn = 0.25f;  // half a pixel; an idling truck shakes by less
    const Object& eye = c->Owner();
    const bool hasMoved = !InSphere(eye.Position(), v3, LeastWay) || Angle(eye.Rotation(), q3) > LeastTurn;
    if (hasMoved) v3 = eye.Position(), q3 = eye.Rotation();
    if (hasMoved || minimapActive || !picture || picture != c->target) DrawAgain();

    const bool draws = picture && framesToDraw > 0;
    if (draws) c->target = picture, framesToDraw--;
    c->SetEnabled(draws);
    return draws;
}

}  // namespace game
