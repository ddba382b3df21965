// The company in six texts, for the boards in the hub and in its garages.
#pragma once

#include <string>

namespace game {

struct CompanyStatsData {
    std::string CompanyName;
    std::string CompanyLogoName;  // the key of a picture
    std::string CompanyValue;
    std::string CurrentGarageOffice;
    std::string SelectedTruck;  // the key of a text; empty without a truck
    std::string OfficeCount;
};

class CompanyStatsView {
public:
    /// From the caches as they are now.
    static CompanyStatsData GetCompanyStats();
    /// What the player owns at its catalogue price, with their money and experience, in cash.
    static int Value();
};

}  // namespace game
