#include "tests/support/TestEngine.h"

#include "bench/meters/Allocations.h"

namespace engine {

void TestEngine::RunFrames(int count) {
    for (int i = 0; i < count; ++i) RunFrame(Time::PhysicsStep);
}

void TestEngine::RunSeconds(double seconds) { RunFrames(RoundHalfAway(seconds / Time::PhysicsStep)); }

bool TestEngine::RunUntil(const std::function<bool()>& condition, double withinSeconds) {
    const double end = Time::RealNow() + withinSeconds;
    while (!condition()) {
        if (Time::RealNow() >= end) return false;
        RunFrames();
    }
    return true;
}

TemporaryFolder::TemporaryFolder() {
    std::string pattern = std::filesystem::temp_directory_path() / "rigway-test-XXXXXX";
    ASSERT(mkdtemp(pattern.data()), "cannot make ", pattern);
    path = pattern;
}

TemporaryFolder::~TemporaryFolder() { std::filesystem::remove_all(path); }

int CountAllocations(const std::function<void()>& operation) {
    const int before = bench::Allocations();
    operation();
    return bench::Allocations() - before;
}

}  // namespace engine
