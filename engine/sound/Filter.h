// A state-variable filter: low, band and high pass at once, stable while its frequency moves.
#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

class Filter {
public:
    struct Parts {
        double low, band, high;
    };

    // `frequency` is a share of the sample rate; `q` is the resonance, 0.707 for none.
    Filter(double frequency, double q) { Tune(frequency, q); }

    void Tune(double frequency, double q) {
        slope = std::tan(std::numbers::pi * std::min(frequency, 0.45));
        feedback = slope + 1 / q;
        scale = 1 / (1 + slope * feedback);
    }

    Parts Step(double in) {
        const double high = (in - feedback * bandState - lowState) * scale;
        const double band = slope * high + bandState;
        const double low = slope * band + lowState;
        bandState = slope * high + band;
        lowState = slope * band + low;
        return {low, band, high};
    }

private:
    double slope = 0, feedback = 0, scale = 0;
    double bandState = 0, lowState = 0;
};

}  // namespace engine
