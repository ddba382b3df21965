#include "game/core/VantHelper.h"

namespace game {
namespace {

struct CompanyFakeLogoReference {
    CityType cityType;
    std::vector<std::string> companyFakeLogoList;
};

struct CompanyFakeLogo {
    std::vector<CompanyFakeLogoReference> companyFakeLogoReferenceList{
        {CityType::Amsterdam,
         {"Aegun", "AgzoNobel", "Amsteel", "DZM", "GrandVisyon", "Heyneken", "IGN", "Jumboi", "Koyote", "TAMIOL"}},
    };
};

}  // namespace

std::string VantHelper::RandomCompanyFakeLogo(CityType cityType) {
    static const CompanyFakeLogo logos;
    for (const CompanyFakeLogoReference& city : logos.companyFakeLogoReferenceList) {
        if (city.cityType == cityType) return ListHelper::GetRandom(city.companyFakeLogoList);
    }
    return "";
}

}  // namespace game
