// A number chosen by dragging a grip along a track.
#pragma once

#include "engine/ui/Touchable.h"

namespace engine {

class Slider : public Control {
public:
    float Value() const { return value; }
    /// Clamps, then raises `changed` with the clamped value if that differs from the present one.
    void SetValue(float wanted);
    void SetSilently(float wanted);
    /// 0 at `min`, 1 at `max`.
    float Share() const { return InverseLerp(min, max, value); }

    WidgetEvent<float> changed{"changed"};
    /// After every change, silent ones too: for labels that follow the grip.
    WidgetEvent<> moved{"moved"};

    float min = 0;
    float max = 1;
    float step = 0;  // 0: any value
    bool vertical = false;

    void PointerDown(const Pointer& pointer) override;
    void PointerUp(const Pointer& pointer) override;
    Drags TakesDrags() const override { return Drags::AtOnce; }
    void Drag(const Pointer& pointer) override;

protected:
    void Created() override;

private:
    Ref<Element> fill;
    Ref<Element> grip;
    float value = 0;
    MORE_FIELDS(Slider, Control, min, max, step, vertical, value, fill, grip)
};

}  // namespace engine
