#include "bench/meters/Allocations.h"

#include <cstdlib>
#include <new>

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

int bench::Allocations() { return allocations; }
