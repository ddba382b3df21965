#include "game/cameras/RotationCamera.h"

#include "engine/device/Input.h"

namespace game {

REGISTER_COMPONENT(rotationCamera);

void rotationCamera::Started() {
    rotX = Owner().WorldEuler().y;
    rotY = DeltaAngle(0, Owner().WorldEuler().x);
}

void rotationCamera::Frame() {
    if (Service<Input>().Pointer().held) {
        const Vec2 turn = Vec2(Service<Input>().Axis("Mouse X"), Service<Input>().Axis("Mouse Y")) * Speed;
        rotX += turn.x;
        if (turn.y > 0 ? rotY > MinX : rotY < MaxX) rotY -= turn.y;
    }
    Owner().SetWorldEuler({rotY, rotX, 0});
}

}  // namespace game
