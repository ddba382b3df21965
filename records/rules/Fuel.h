// What fuel costs, in cash.
#pragma once

#include <algorithm>
#include <cstdint>

namespace records {

/// At the pump: what the slip says, and the backend takes.
struct FuelPrice {
    static constexpr FuelPrice From(int price, int litres) { return {std::max(price / std::max(litres, 1), 1)}; }
    constexpr int Of(int litres) const { return litres * perLitre; }
    constexpr int LitresFor(int64_t cash) const { return int(std::max<int64_t>(cash, 0) / perLitre); }

    int perLitre = 0;
};

/// What a service truck asks for filling a tank that has run dry.
constexpr int RescuePriceOf(int tankLitres) { return tankLitres + 3000; }

}  // namespace records
