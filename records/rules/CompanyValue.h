// What a boss's belongings count in the company's value, the hub's one figure for how far the player has come.
#pragma once

#include "records/Values.h"

namespace records {

constexpr double CashPerExperience = 10;

/// Of real money a unit is a cent, as everywhere in the catalogue.
constexpr double CashPerUnit(CurrencyCode currency) {
    switch (currency) {
        case CurrencyCode::CM: return 1;
        case CurrencyCode::DM: return 2000;
        case CurrencyCode::TC: return 5000;
        case CurrencyCode::RM: return 500;
        default: return 0;
    }
}

constexpr double InCash(const VantCurrency& money) { return money.Amount * CashPerUnit(money.CurrencyCode); }

}  // namespace records
