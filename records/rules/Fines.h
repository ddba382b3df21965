// What an offence costs.
#pragma once

#include "records/catalogue/ViolationData.h"
#include "records/rules/Pay.h"

namespace records {

constexpr int UsesOfRepairKit = 3;
constexpr int MostOffencesAtOnce = 20;  // of one kind, in one report

/// For its `order`th repetition, from 1. One beyond the table costs as much as its last row; null without rows.
inline Shared<VantCurrency> FineOf(const Violation& offence, int order) {
    const auto& rows = offence.violationPenaltyList;
    if (rows.empty()) return nullptr;
    const auto row = FirstWhere(rows, [order](const ViolationPenalty& penalty) { return penalty.Order == order; });
    return (row ? row : rows.back())->penaltyCurrency;
}

/// What is left of it after the share that a repair kit pays, and after the one that the player's character spares.
inline Shared<VantCurrency> FineOf(const Violation& offence, int order, float repaired, float spared) {
    const Shared<VantCurrency> fine = FineOf(offence, order);
    if (!fine) return nullptr;
    int amount = int(fine->Amount);
    for (const float share : {repaired, spared}) amount -= ShareOf(amount, share);
    return New<VantCurrency>(fine->CurrencyCode, uint32_t(amount));
}

}  // namespace records
