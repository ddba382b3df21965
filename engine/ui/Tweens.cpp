#include "engine/ui/Tweens.h"

#include "engine/object/AuthoredAnimation.h"
#include "engine/ui/widgets/Text.h"

namespace engine {

// The tween carries a share, not the number: a float would round a large one.
Tween CountBetween(Text& text, int64_t from, int64_t to, float seconds, std::function<std::string(int64_t)> write) {
    const auto show = [&text, from, to, write = std::move(write)](float share) {
        text.SetText(write(from + std::llround(double(to - from) * share)));
    };
    return Animate(text, "count", [] { return 0.0f; }, show, 1.0f, seconds).Replace();
}

namespace {

// To its place from so far beside it; in a language that is written from right to left, from the other side.
[[maybe_unused]] const bool animatable =
    AnimatedProperty::Register("slideIn", [](Object& target, Vec4 from, float seconds) {
        if (target.Get<Element>()->IsMirrored()) from.x = -from.x;
        target.SetLocalPosition(from);
        return MoveLocalTo(target, Vec3(0), seconds);
    });

}  // namespace

}  // namespace engine
