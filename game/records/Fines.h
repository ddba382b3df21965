// What an offence costs.
#pragma once

#include "game/records/ContentWorld.h"
#include "game/records/Pay.h"

namespace records {

/// For its `order`th repetition, from 1. One beyond the table costs as much as its last row; null without rows.
inline Shared<VantCurrency> FineOf(const Violation& offence, int order) {
    const auto& rows = offence.violationPenaltyList;
    if (rows.empty()) return nullptr;
    const auto row = FirstWhere(rows, [order](const ViolationPenalty& penalty) { return penalty.Order == order; });
    return (row ? row : rows.back())->penaltyCurrency;
}

/// What is left of it for a player whose character spares that share of every fine.
inline Shared<VantCurrency> FineOf(const Violation& offence, int order, float spared) {
    const Shared<VantCurrency> fine = FineOf(offence, order);
    if (!fine) return nullptr;
    return New<VantCurrency>(fine->CurrencyCode, fine->Amount - uint32_t(ShareOf(int(fine->Amount), spared)));
}

}  // namespace records
