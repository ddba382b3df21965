// An engine without a window whose time the test drives, one physics step a frame.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/object/Engine.h"
#include "engine/object/Object.h"

namespace engine {

class TestEngine : public Engine {
public:
    using Engine::Engine;

    void RunFrames(int count = 1);
    void RunSeconds(double seconds);
    /// False if the condition has not come true within so many seconds of the test's clock.
    [[nodiscard]] bool RunUntil(const std::function<bool()>& condition, double withinSeconds = 10);
};

/// An empty folder that is removed again.
class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();

    std::filesystem::path path;
};

/// How often the operation asks for memory on this thread.
int CountAllocations(const std::function<void()>& operation);

}  // namespace engine
