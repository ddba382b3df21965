// What fuel costs, in cash.
#pragma once

#include <algorithm>

namespace records {

/// From a price for that many litres.
constexpr int LitrePriceOf(int price, int litres) { return std::max(price / std::max(litres, 1), 1); }

/// What a service truck asks for filling a tank that has run dry.
constexpr int RescuePriceOf(int tankLitres) { return tankLitres + 3000; }

}  // namespace records
