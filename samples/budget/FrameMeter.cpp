#include "samples/budget/FrameMeter.h"

#include "bench/meters/Allocations.h"
#include "engine/object/ThreadTime.h"
#include "samples/budget/GlTime.h"

namespace samples {
namespace {

constexpr std::string_view StageNames[FrameTake::StageCount] = {
    "Input",      "Pointers",     "Arrivals",   "BeforePhysicsStep",
    "Simulation", "AfterPhysics", "Navigation", "Animation",
    "Cameras",    "Layout",       "Sound",      "Draw",
    "Present",    "CleanUp"};

std::chrono::nanoseconds OwnTime() { return engine::ThreadTime() - GlTime(); }

}  // namespace

std::string_view FrameTake::Longest() const {
    return StageNames[std::ranges::max_element(stages) - std::begin(stages)];
}

void FrameMeter::Run(engine::Stage stage) {
    const std::chrono::duration<double, std::milli> passed = OwnTime() - began;
    frame.stages[int(stage)] += passed.count();
    if (stage == engine::Stage::Input) {
        frame.allocations = bench::Allocations() - allocationsBefore;
        if (std::exchange(isWhole, true) && onFrame) onFrame(frame);
        frame = {};
        allocationsBefore = bench::Allocations();
    }
    began = OwnTime();
}

}  // namespace samples
