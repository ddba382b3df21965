// What the backend takes from the map: places, the roads between them, and how much there is to explore.
#include "content/catalogue/Catalogue.h"
#include "content/world/atlas/JobDistances.h"
#include "content/world/map/RoadGraph.h"
#include "content/world/map/Squares.h"

namespace content {
namespace {

using world::PlaceKind;
using world::TheMap;
using world::TheRoadGraph;

/// Short, within one cell and easy to park: for a new player who starts at either end.
constexpr std::pair<CityType, CityType> FirstJobs[] = {
    {CityType::Amsterdam, CityType::Rotterdam}, {CityType::Bern, CityType::Zurich},
    {CityType::London, CityType::Dover},        {CityType::Istanbul, CityType::Belgrade},
    {CityType::NewYork, CityType::Boston},      {CityType::Miami, CityType::Orlando},
    {CityType::Ankara, CityType::Bolu},         {CityType::Riyadh, CityType::Doha}};

CityType FirstJobFrom(CityType city) {
    for (const auto& [a, b] : FirstJobs)
        if (city == a || city == b) return city == a ? b : a;
    return CityType::None;
}

server::Place PlaceOf(const world::Place& place, const world::JobDistances& jobs) {
    server::Place made{.region = ValueNamed<RegionType>(place.region, place.id),
                       .country = place.country,
                       .cell = {place.cell.row, place.cell.column},
                       .garage = {place.position.x, place.position.z},
                       .port = place.port};
    if (place.kind == PlaceKind::City) made.city = ValueNamed<CityType>(place.id, "the map");
    if (place.kind == PlaceKind::Village) made.village = ValueNamed<VillageType>(place.id, "the map");
    made.firstJob = FirstJobFrom(made.city);
    for (const world::LotRow& lot : TheMap().lots)
        if (lot.place == place.id && lot.kind == "depot") made.garage = {lot.position.x, lot.position.z};
    for (const world::Place& to : TheMap().places)
        if (to.kind != PlaceKind::Special) made.kilometres.push_back(jobs.Between(place.id, to.id));
    return made;
}

server::SpecialRoad RoadOf(const world::Place& gate, const world::JobDistances& jobs) {
    server::SpecialRoad made{.road = ValueNamed<SpecialRoadType>(gate.id, "the map"),
                             .kilometres = jobs.betweenStations.at(gate.id)};
    float nearest = INFINITY;
    for (const world::Place& city : TheMap().places) {
        const float metres = TheRoadGraph().Metres(gate, city).value_or(INFINITY);
        if (city.kind != PlaceKind::City || metres >= nearest) continue;
        nearest = metres;
        made.nearestCity = CityType(city.number);
    }
    return made;
}

ContentExploredMapRule CountExplorable() {
    const int cells = int(std::ranges::count_if(TheMap().cells, [](const auto& cell) { return !cell.region.empty(); }));
    return {cells, int(world::ExplorableSquares(TheMap()).size()) / cells};
}

}  // namespace

void AddPlaces(server::BakedContent& baked, const world::JobDistances& jobs) {
    server::TitleData& title = baked.title;
    for (const world::Place& place : TheMap().places) {
        if (place.kind == PlaceKind::Special) {
            baked.specialRoads.push_back(RoadOf(place, jobs));
            continue;
        }
        const server::Place& made = baked.places.emplace_back(PlaceOf(place, jobs));
        if (place.kind == PlaceKind::Village) {
            title.AllVillageData.cityTypeList.push_back(made.village);
            continue;
        }
        title.AllCityData.cityTypeList.push_back(made.city);
        title.CityData.countryCityList.push_back(
            New<CountryCity>(made.city, ValueNamed<CountryType>(place.country, place.id)));
        title.CityData.regionCityList.push_back(New<RegionCity>(made.city, made.region));
    }
    std::ranges::sort(title.AllCityData.cityTypeList);
    std::ranges::sort(title.AllVillageData.cityTypeList);
    title.ExploredMapRule = CountExplorable();
}

}  // namespace content
