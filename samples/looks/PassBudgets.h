// What the passes of the most telling views may cost, and how much of it they use.
#pragma once

#include <string_view>

namespace samples {

bool HasPassBudget(std::string_view view);
/// Measures the screen as it stands and reports each pass as a share of its budget. There is no verdict, since the
/// times belong to one machine.
void ReportPassShares(std::string_view view);

}  // namespace samples
