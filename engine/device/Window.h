// The window with its OpenGL ES 3.0 context. A headless run never makes one.
#pragma once

#include <memory>
#include <string>

#include "engine/device/Input.h"
#include "engine/object/Event.h"

namespace engine {

/// Its context is current from its start. It keeps the width and height of the engine's settings true, and shows the
/// default framebuffer at Stage::Present. The device is paused while it is hidden or lacks the focus.
class Window final : public System {
public:
    /// Throws an InputError where there is no display.
    Window();
    ~Window() override;

    void SetTitle(const std::string& title);
    /// As if somebody dragged its edge. No page can do that to its browser.
    void Resize(glm::ivec2 pixels);
    /// The system has taken the context away, as phones do in the background. Another is current, and empty.
    Event<> contextLost{"ContextLost"};
    /// Never while it is hidden; in the background only when its picture has been spoilt.
    bool WantsPicture() const { return !isHidden && (isSpoilt || !Engine::Current().isInBackground); }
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

    /// What each port keeps for itself.
    struct Port;

    void Run(Stage stage) override;
    void FeedEvents(Input& input);

    std::unique_ptr<Port> port;
    bool isHidden = false, isSpoilt = false, wasTouched = false;
    float frameSeconds = 0, workSeconds = 0;
};

}  // namespace engine
