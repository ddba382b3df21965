#include "engine/object/Random.h"

#include "engine/object/Engine.h"

namespace engine {

uint64_t Random::Bits() {
    uint64_t bits = state += 0x9E3779B97F4A7C15;
    bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
    return bits ^ bits >> 31;
}

int Random::Range(int low, int high) {
    return high > low ? int(low + int64_t(Bits() % uint64_t(int64_t(high) - low))) : low;
}

float Random::Range(float low, float high) { return std::lerp(low, high, float(Bits() >> 40) / 0xFFFFFF); }

Vec3 Random::InUnitSphere() {
    for (;;) {
        const Vec3 point{Range(-1.0f, 1.0f), Range(-1.0f, 1.0f), Range(-1.0f, 1.0f)};
        if (glm::dot(point, point) <= 1) return point;
    }
}

Random& Dice() { return Engine::Current().random; }

}  // namespace engine
