#include "tests/support/TestEngine.h"

#include <cstdlib>

namespace {
thread_local int allocations = 0;
}

// The address checker brings its own operator new, and a hook for counting.
#if __has_feature(address_sanitizer)
extern "C" void __sanitizer_malloc_hook(const volatile void*, size_t) { ++allocations; }
#else
void* operator new(size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
#endif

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
    const int before = allocations;
    operation();
    return allocations - before;
}

}  // namespace engine
