// What a frame takes of the main thread, from one Stage::Input to the next.
#pragma once

#include <string_view>

#include "engine/object/Engine.h"

namespace samples {

struct FrameTake {
    static constexpr int StageCount = int(engine::Stage::CleanUp) + 1;

    double Milliseconds() const { return std::accumulate(std::begin(stages), std::end(stages), 0.0); }
    /// The name of the stage that took most, together with what the loop does before it.
    std::string_view Longest() const;

    double stages[StageCount]{};  // ms of processor time, less that inside OpenGL
    int allocations = 0;
};

class FrameMeter final : public engine::System {
public:
    /// After each whole frame, outside the measured time.
    std::function<void(const FrameTake&)> onFrame;

private:
    void Run(engine::Stage stage) override;

    FrameTake frame;
    std::chrono::nanoseconds began{0};
    int allocationsBefore = 0;
    bool isWhole = false;
};

}  // namespace samples
