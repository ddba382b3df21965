// Memory for small things that come and go all the time, such as tweens and routines. A block that is given back waits
// for the next thing of its size, so a steady frame asks the system for none. Main thread only.
#pragma once

#include <cstddef>

namespace engine {

void* TakeBlock(size_t size);
void GiveBlockBack(void* block, size_t size) noexcept;

/// A base for such things.
struct Recycled {
    static void* operator new(size_t size) { return TakeBlock(size); }
    static void operator delete(void* block, size_t size) noexcept { GiveBlockBack(block, size); }
};

/// For `std::allocate_shared`.
template <class T>
struct RecyclingAllocator {
    using value_type = T;

    RecyclingAllocator() = default;
    template <class Other>
    RecyclingAllocator(const RecyclingAllocator<Other>&) {}

    T* allocate(size_t count) { return static_cast<T*>(TakeBlock(count * sizeof(T))); }
    void deallocate(T* block, size_t count) noexcept { GiveBlockBack(block, count * sizeof(T)); }
    bool operator==(const RecyclingAllocator&) const = default;
};

}  // namespace engine
