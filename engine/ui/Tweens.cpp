#include "engine/ui/Tweens.h"

#include "engine/ui/widgets/Text.h"

namespace engine {

// The tween carries a share, not the number: a float would round a large one.
Tween CountBetween(Text& text, int64_t from, int64_t to, float seconds, std::function<std::string(int64_t)> write) {
    const auto show = [&text, from, to, write = std::move(write)](float share) {
        text.SetText(write(from + std::llround(double(to - from) * share)));
    };
    return Animate(text, "count", [] { return 0.0f; }, show, 1.0f, seconds).Replace();
}

}  // namespace engine
