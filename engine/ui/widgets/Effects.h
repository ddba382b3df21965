// Small things that move by themselves: a band of light, a spinner, lamps that light in turn.
#pragma once

#include "engine/ui/Graphic.h"

namespace engine {

/// A band of the text colour that sweeps over its element, within the element's corners.
class Shine : public Graphic {
public:
    /// Once, or again and again if it `loops`. Nothing happens while it is not active.
    void Play();
    void Stop() { started.reset(); }
    bool IsPlaying() const;

    float seconds = 0.9f;
    float pause = 0;  // between two sweeps
    bool loops = false;
    bool playOnEnable = false;
    FIELDS(Shine, seconds, pause, loops, playOnEnable)

    void Paint(Brush& brush, const Area& content, Color textColor) override;

private:
    void Enabled() override;
    void Disabled() override { Stop(); }

    std::optional<double> started;
};

/// Fades its element in each time it is switched on.
class FadesIn : public Widget {
public:
    float seconds = 0.5f;
    FIELDS(FadesIn, seconds)

private:
    void Enabled() override;
};

/// Turns its object, also during a pause.
class Spinner : public Component {
public:
    float degreesPerSecond = -500;  // below zero: clockwise
    FIELDS(Spinner, degreesPerSecond)

private:
    void Frame() override;

    float angle = 0;
};

/// Lights the Steps beside it one after another, then begins again.
class RunningLight : public Widget {
public:
    float secondsEach = 0.15f;
    FIELDS(RunningLight, secondsEach)

private:
    void Frame() override;
};

}  // namespace engine
