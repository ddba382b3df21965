#include "engine/ui/widgets/FrameAnimation.h"

namespace engine {

REGISTER_COMPONENT(FrameAnimation);

Task<std::vector<Handle<Texture>>> LoadFrames(std::string name, int count) {
    std::vector<Handle<Texture>> frames;
    for (int index = 0; index < count; ++index) frames.emplace_back(Concat(name, index));
    for (Handle<Texture>& frame : frames) co_await frame;
    std::erase_if(frames, [](const Handle<Texture>& frame) { return !frame; });
    co_return frames;
}

Routine FrameAnimation::Run() {
    const std::vector<Handle<Texture>> frames = co_await LoadFrames(name, count);
    for (const Handle<Texture>& frame : frames) {
        Owner().GetOrAdd<Image>().SetPicture(frame);
        if (&frame != &frames.back()) co_await Seconds(secondsEach);
    }
    reachedLastFrame.Raise();
    co_await Seconds(secondsEach);
    ended.Raise();
}

}  // namespace engine
