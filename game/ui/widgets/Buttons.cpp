#include "game/ui/widgets/Buttons.h"

#include "game/core/events/UIMenu.h"
#include "game/ui/UIManager.h"
#include "game/ui/layers/CanvasBlockManager.h"

namespace game {

REGISTER_COMPONENT(VantUIButton);
REGISTER_COMPONENT(VantButton);
REGISTER_COMPONENT(ButtonImageSelector);
REGISTER_COMPONENT(HighlightButtonAnimation);

namespace {

constexpr float PressedScale = 0.99f;

// A curve whose time runs from 0 to 1, as eases have it.
Curve OverWholeTween(Curve curve) {
    const float length = curve.keys.back().time;
    for (Curve::Key& key : curve.keys) key.time = length > 0 ? key.time / length : 1;
    return curve;
}

}  // namespace

void VantUIButton::PointerDown(const Pointer&) {
    ShowPressed(true);
    if (reset()) return;
    if (!silent) Vant::Events::UIMenu::ButtonClick.Raise();
    if (!UIManager::Instance) return;
    const Curve& curve = UIManager::Instance->animationCurve;
    pulse = ScaleTo(Owner(), Vec3(PressedScale), curve.keys.back().time)
                .Eased(OverWholeTween(curve))
                .Loops(2, LoopKind::YoYo)
                .IgnoreTimeScale();
}

void VantUIButton::PointerClick(const Pointer& pointer) {
    if (CanvasBlockManager::instance) CanvasBlockManager::instance->BlockCanvas();
    Button::PointerClick(pointer);
}

void ButtonImageSelector::ChangeStatus() {
    if (++currentStatus >= int(img.size())) currentStatus = 0;
    for (int look = 0; look < int(img.size()); ++look) img[look]->SetActive(look == currentStatus);
}

void HighlightButtonAnimation::StartButtonAnimation() {
    if (!highlightImage) return;
    highlightImage->Play();
    next.Stop();
    next = After(restartTime, [this] { StartButtonAnimation(); });
}

}  // namespace game
