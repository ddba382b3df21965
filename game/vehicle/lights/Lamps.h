// Switches and dims the parts that lamps are made of. A part that the model lacks is passed over.
#pragma once

#include "engine/object/Tween.h"
#include "engine/render/DrawList.h"
#include "records/Record.h"

namespace game {

/// On a lamp's patch of light on the ground, which daylight drowns.
class GroundGlow final : public Component {
public:
    float strength = 1;  // by night
    FIELDS(GroundGlow, strength)

private:
    void FrameEnd() override;
};

}  // namespace game

namespace game::lamps {

void Show(const Ref<Object>& part, bool shown);
void Show(std::span<const Ref<Object>> parts, bool shown);
/// Of the colour of the part's own material.
void SetAlpha(const Ref<Object>& part, float alpha);

/// The halo of a lit lamp that shines that way. It costs no draw of its own, as a flare does.
void AddHalo(const View& view, DrawList& list, Vec3 lamp, Vec3 facing, Vec3 color, float radius, float strength);

/// The beat of all indicators: from 0 to 1 and back, without end. It starts dark, inside the call.
Tween Pulse(TweenTarget target, std::function<void(float)> show);

}  // namespace game::lamps
