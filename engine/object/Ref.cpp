#include "engine/object/Ref.h"

#include <algorithm>

namespace engine {
namespace {

// Plain memory that is never given back, because events of static lifetime end their lives in any order.
uint32_t endlessSlot = 0;
uint32_t* freeSlots = nullptr;
uint32_t freeCount = 0;
uint32_t slotCount = 1;
uint32_t capacity = 1;

}  // namespace

uint32_t* Life::generations = &endlessSlot;

Life Life::Begin() {
    if (freeCount == 0 && slotCount == capacity) {
        capacity = std::max(capacity * 2, 16384u);
        uint32_t* larger = new uint32_t[capacity * 2]();
        std::copy_n(generations, slotCount, larger);
        if (generations != &endlessSlot) delete[] generations;
        generations = larger;
        freeSlots = larger + capacity;
    }
    Life life;
    life.slot = freeCount > 0 ? freeSlots[--freeCount] : slotCount++;
    life.generation = generations[life.slot];
    return life;
}

void Life::End() const {
    if (IsEndless() || !IsAlive()) return;
    ++generations[slot];
    freeSlots[freeCount++] = slot;
}

}  // namespace engine
