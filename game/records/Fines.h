// What an offence costs.
#pragma once

#include "game/records/ContentWorld.h"

namespace records {

/// For its `order`th repetition, from 1. One beyond the table costs as much as its last row; null without rows.
inline Shared<VantCurrency> FineOf(const Violation& offence, int order) {
    const auto& rows = offence.violationPenaltyList;
    if (rows.empty()) return nullptr;
    const auto row = FirstWhere(rows, [order](const ViolationPenalty& penalty) { return penalty.Order == order; });
    return (row ? row : rows.back())->penaltyCurrency;
}

}  // namespace records
