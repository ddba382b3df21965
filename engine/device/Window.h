// The window with its OpenGL ES 3.0 context. A headless run never makes one.
#pragma once

#include <chrono>
#include <string>

#include "engine/device/Input.h"
#include "engine/object/Event.h"

struct SDL_Window;
union SDL_Event;

namespace engine {

/// Its context is current from its start. It keeps the width and height of the engine's settings true, and shows the
/// default framebuffer at Stage::Present. The device is paused while it is hidden or lacks the focus.
class Window final : public System {
public:
    /// Throws an InputError where there is no display.
    Window();
    ~Window() override;

    void SetTitle(const std::string& title);
    /// The system has taken the context away, as phones do in the background. Another is current, and empty.
    Event<> contextLost{"ContextLost"};
    /// Never while it is hidden; in the background only when its picture has been spoilt.
    bool WantsPicture() const;
    /// Since the last frame: a finger, a key or the system.
    bool WasTouched() const { return wasTouched; }
    /// What the last frame took, less the wait for its turn.
    float FrameSeconds() const { return frameSeconds; }
    /// How much of that the main thread worked.
    float WorkSeconds() const { return workSeconds; }

    /// Frames a second at most. Below 30, a touch is answered at once.
    float rate = 60;

private:
    friend class Input;

    void Run(Stage stage) override;
    void FeedEvents(Input& input);
    void TakeWindowEvent(const SDL_Event& event, Input& input);
    void TakePointerEvent(const SDL_Event& event, Input& input);
    void TakeControllerEvent(const SDL_Event& event, Input& input);
    void TakeNewContext();
    void ReadSize();
    void WaitOutFrame();
    void SetSwapInterval(int displayFrames);

    SDL_Window* window = nullptr;
    void* context = nullptr;
    float pixelsPerPoint = 1;
    bool isHidden = false, hasFocus = true;
    bool isSpoilt = false, wasTouched = false;
    int swapInterval = 0;
    std::chrono::steady_clock::time_point lastShown;
    std::chrono::nanoseconds workBefore{0};
    float frameSeconds = 0, workSeconds = 0;
};

}  // namespace engine
