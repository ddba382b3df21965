// Values over time: curves of numbers and gradients of colours, both constant outside their keys.
#pragma once

#include <vector>

#include "engine/object/Fields.h"

namespace engine {

struct Curve {
    struct Key {
        float time = 0;
        float value = 0;
        bool flat = false;  // level at the key; else the slope follows the neighbours
        FIELDS(Key, time, value, flat)
    };

    static Curve Constant(float value) { return {{{0, value}}}; }
    static Curve Linear(float fromTime, float from, float toTime, float to) {
        return {{{fromTime, from}, {toTime, to}}};
    }

    /// 0 without keys.
    float Evaluate(float time) const;

    std::vector<Key> keys;  // by time
    FIELDS(Curve, keys)
};

struct Gradient {
    struct ColorKey {
        float time = 0;
        Color color;
        FIELDS(ColorKey, time, color)
    };
    struct AlphaKey {
        float time = 0;
        float alpha = 1;
        FIELDS(AlphaKey, time, alpha)
    };

    /// White where there are no colour keys, opaque where there are no alpha keys.
    Color Evaluate(float time) const;
    /// Becomes the blend of two others, with the key times of both. Allocates only while it grows.
    void Blend(const Gradient& from, const Gradient& to, float share);

    std::vector<ColorKey> colors;  // by time
    std::vector<AlphaKey> alphas;
    FIELDS(Gradient, colors, alphas)
};

}  // namespace engine
