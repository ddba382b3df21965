// What a service truck asks for filling a tank that has run dry.
#pragma once

namespace records {

/// In cash.
constexpr int RescuePriceOf(int tankLitres) { return tankLitres + 3000; }

}  // namespace records
