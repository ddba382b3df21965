#include "samples/looks/PassBudgets.h"

#include <numeric>

#include "engine/object/Session.h"
#include "engine/render/Rendering.h"

namespace samples {
namespace {

using namespace engine;

// Milliseconds of processor time on a software renderer at 1280 × 720, in the order of Pass. 0: the view has none.
struct Budget {
    std::string_view view;
    std::array<int, int(Pass::Resolve) + 1> milliseconds;
};

constexpr Budget Budgets[] = {
    {"highway-noon", {143, 0, 467, 21, 440, 440, 76, 24, 0, 16}},
    {"highway-night", {330, 0, 632, 33, 682, 464, 79, 41, 6, 18}},
    {"highway-rain", {155, 403, 328, 36, 658, 358, 76, 10, 36, 19}},
    {"highway-snow", {496, 0, 989, 22, 1311, 414, 73, 18, 11, 16}},
    {"mountains", {156, 0, 552, 8, 626, 647, 82, 47, 0, 19}},
    {"cab", {135, 0, 1060, 19, 461, 453, 81, 105, 13, 19}},
    {"town", {171, 0, 199, 1086, 342, 309, 74, 5, 0, 18}},
};

const Budget* BudgetOf(std::string_view view) {
    const auto found = std::ranges::find(Budgets, view, &Budget::view);
    return found == std::end(Budgets) ? nullptr : found;
}

}  // namespace

bool HasPassBudget(std::string_view view) { return BudgetOf(view); }

void ReportPassShares(std::string_view view) {
    const auto& allowed = BudgetOf(view)->milliseconds;
    const FrameCost cost = Service<Rendering>().Measure();
    const auto report = [view](std::string_view what, double used, int budget) {
        if (budget > 0) Report(Concat(view, '.', what), std::round(100 * used / budget), "%");
    };
    for (size_t pass = 0; pass < allowed.size(); ++pass)
        report(NameOf(Pass(pass)), cost.passes[pass].milliseconds, allowed[pass]);
    report("frame", cost.Total().milliseconds, std::reduce(allowed.begin(), allowed.end()));
}

}  // namespace samples
