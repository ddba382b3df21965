#include "engine/object/Recycled.h"

#include <new>

namespace engine {
namespace {

constexpr size_t Step = 64, LargestRecycled = 2048;  // bytes

struct FreeBlock {
    FreeBlock* next;
};

// Never given back to the system: there are as many as were once alive together.
FreeBlock* freeBlocks[LargestRecycled / Step + 1] = {};

/// The address checker could not tell a reused block from a living one.
constexpr bool IsRecycled(size_t size) { return size <= LargestRecycled && !__has_feature(address_sanitizer); }

size_t StepsOf(size_t size) { return (size + Step - 1) / Step; }

}  // namespace

void* TakeBlock(size_t size) {
    if (!IsRecycled(size)) return ::operator new(size);
    FreeBlock*& first = freeBlocks[StepsOf(size)];
    if (!first) return ::operator new(StepsOf(size) * Step);
    FreeBlock* taken = first;
    first = taken->next;
    return taken;
}

void GiveBlockBack(void* block, size_t size) noexcept {
    if (!IsRecycled(size)) return ::operator delete(block);
    FreeBlock*& first = freeBlocks[StepsOf(size)];
    first = new (block) FreeBlock{first};
}

}  // namespace engine
