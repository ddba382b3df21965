// Random picks.
#pragma once

#include "engine/object/Random.h"
#include "records/catalogue/Places.h"

namespace game {

namespace ListHelper {

/// Every item is equally likely; an empty list gives a default one.
template <class T>
T GetRandom(const std::vector<T>& list) {
    return list.empty() ? T() : list[Dice().Range(0, static_cast<int>(list.size()))];
}

}  // namespace ListHelper

namespace VantHelper {

/// The name of a cargo company of that city; empty if it has none.
std::string RandomCompanyFakeLogo(CityType cityType);

}  // namespace VantHelper

}  // namespace game
