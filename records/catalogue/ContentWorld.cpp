#include "records/catalogue/ContentWorld.h"

namespace records {

CountryType ContentCityData::CountryOf(CityType city) const {
    const auto row = FirstWhere(countryCityList, [&](const CountryCity& row) { return row.CityType == city; });
    return row ? row->CountryType : CountryType::None;
}

RegionType ContentCityData::RegionOf(CityType city) const {
    const auto row = FirstWhere(regionCityList, [&](const RegionCity& row) { return row.CityType == city; });
    return row ? row->RegionType : RegionType::None;
}

}  // namespace records
