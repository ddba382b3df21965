// What draws a new player's eye: a frame round a button, a button that pulses, and the guide in the first garage.
#pragma once

#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/ui/Ui.h"
#include "engine/ui/widgets/Effects.h"
#include "records/Record.h"

namespace game {

/// Lays its element over one of another screen, whatever shape the display has. The element then knows where it is, by
/// the states :high and :leftwards. A frame that is itself a button takes its whole step away, as :lost, while another
/// screen covers what it points at.
class HintFrame final : public Widget {
    void Frame() override;

    /// Names from the outside in, as "offerList/rows/#0"; of several such paths, the first that is on the screen.
    std::string around;
    float room = 10;  // canvas units on each side
    FIELDS(HintFrame, around, room)

    Ref<Element> target;
};

/// Lets its button swell and shine from one event on. After the other it ends its cycle, and never begins again.
class TutorialButtonScaler : public Component {
public:
    void ScaleButtonAnimation() { Start(Pulse()); }

    Ref<Shine> effectImage;
    float delay = 0.4f;  // seconds before each swell
    FIELDS(TutorialButtonScaler, effectImage, delay)

protected:
    void PulseBetween(Event<>& start, Event<>& stop);

private:
    Routine Pulse();

    bool isStopped = false;
    bool isWorked = false;
};

/// Keeps a figure changing between its nine ways to stand.
class TutorialsCharacter final : public Component {
public:
    int ramdomValue = 0;

private:
    void Started() override { Start(Idle()); }
    Routine Idle();
};

/// Photographs the first garage from inside, with the truck and driver that were chosen and the guide beside them.
class TutorialRenderManager final : public Component {
public:
    static inline InstanceRef<TutorialRenderManager> Instance;

    /// In the screen's shape. It is drawn only in frames in which somebody asks for it.
    const Handle<RenderTexture>& Picture();

private:
    void Created() override;

    Ref<Camera> camera;
};

}  // namespace game
