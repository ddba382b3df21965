// Amounts and prices as text, written the way of the device's culture.
#pragma once

#include "engine/assets/Texts.h"
#include "records/Record.h"

namespace game {

namespace NumberFloatManager {

/// In thousands: 1499 gives 1K, 1500 gives 2K.
inline std::string NumberFix(double number) { return Service<Texts>().numbers.Thousands(number); }

/// Exact, however large: 1,234,567.
std::string NumberWithComma(std::integral auto number) { return Service<Texts>().numbers.Grouped(number); }

/// Rounded to a whole number from 1 up: 0.5, but 1,235.
inline std::string NumberWithComma(float number) {
    const Culture& culture = Service<Texts>().numbers;
    return number < 1 ? culture.Shortest(number) : culture.GroupedWhole(number);
}

}  // namespace NumberFloatManager

}  // namespace game
