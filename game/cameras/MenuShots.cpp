#include "game/cameras/MenuShots.h"

#include "game/core/events/Camera.h"

namespace game {

REGISTER_COMPONENT(CameraBlendsMenu);
REGISTER_COMPONENT(DollyCartEdited);

namespace {

PathCart& CartOf(const VirtualCamera& shot) { return *shot.follow->Get<PathCart>(); }

}  // namespace

void CameraBlendsMenu::Started() {
    _blendListCamera = Owner().Get<ShotList>();
    After(3, [this] { startBool = true; });
}

void CameraBlendsMenu::Physics() {
    VirtualCamera* live = _blendListCamera->IsEnabled() ? _blendListCamera->LiveChild() : nullptr;
    if (!live) return;
    float& hold = _blendListCamera->shots[_blendListCamera->LiveIndex()].hold;

    if (lastLiveChild.Get() != &live->Owner()) {
        lastLiveChild = live->Owner();
        for (const ShotList::Entry& shot : _blendListCamera->shots) CartOf(*shot.camera).position = 0;
        hold = LongHold;
        _once = false;
    }

    const float position = CartOf(*live).position;
    if (position > FadeAt && startBool && !std::exchange(_once, true)) Vant::Events::Camera::BlendMenuFade.Raise();
    if (position > CutAt) hold = ShortHold;
}

void DollyCartEdited::FrameEnd() {
    SetCartPosition(m_Position + (Time::Scale() == 1 ? m_Speed * 1.1f * Time::Delta() : 0));
}

void DollyCartEdited::SetCartPosition(float distanceAlongPath) {
    if (!m_Path) return;
    m_Position = m_Path->Limit(distanceAlongPath, m_PositionUnits);
    Owner().SetPose(m_Path->PointAt(m_Position, m_PositionUnits), m_Path->RotationAt(m_Position, m_PositionUnits));
}

}  // namespace game
