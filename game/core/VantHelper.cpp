#include "game/core/VantHelper.h"

namespace game {
namespace {

struct CompanyFakeLogoReference {
    CityType cityType;
    std::vector<std::string> companyFakeLogoList;
};

const CompanyFakeLogoReference companyFakeLogoReferenceList[] = {
    {CityType::Amsterdam,
     {"Aegun", "AgzoNobel", "Amsteel", "DZM", "GrandVisyon", "Heyneken", "IGN", "Jumboi", "Koyote", "TAMIOL"}},
};

}  // namespace

std::string VantHelper::RandomCompanyFakeLogo(CityType cityType) {
    for (const CompanyFakeLogoReference& city : companyFakeLogoReferenceList) {
        if (city.cityType == cityType) return ListHelper::GetRandom(city.companyFakeLogoList);
    }
    return "";
}

}  // namespace game
