// A seeded source of random numbers that gives the same row on every machine.
#pragma once

#include <cstdint>
#include <utility>

#include "engine/object/Maths.h"

namespace engine {

class Random {
public:
    explicit Random(uint64_t seed = 1) : state(seed) {}

    uint64_t Bits();
    /// Without the upper end; `low` if the range is empty.
    int Range(int low, int high);
    /// With both ends.
    float Range(float low, float high);
    float Value() { return Range(0.0f, 1.0f); }
    Vec3 InUnitSphere();

    template <class Items>
    void Shuffle(Items& items) {
        for (int i = int(items.size()); i > 1; --i) std::swap(items[i - 1], items[Range(0, i)]);
    }

private:
    uint64_t state;
};

/// The running engine's source.
Random& Dice();

}  // namespace engine
