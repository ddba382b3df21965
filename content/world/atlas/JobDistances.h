// How long jobs are: from load to bay on the route mesh, as the game measures a drive.
#pragma once

#include "content/world/Records.h"

namespace content::world {

/// In whole kilometres as shown.
struct JobDistances : JsonAsset<JobDistances> {
    static constexpr std::string_view assetType = "job distances";
    static constexpr const char* Key = "world/jobs";

    /// 0 where there are no jobs, for want of a road or of a city at either end.
    int Between(const std::string& from, const std::string& to) const {
        const auto ways = betweenTowns.find(from);
        if (ways == betweenTowns.end()) return 0;
        const auto way = ways->second.find(to);
        return way == ways->second.end() ? 0 : way->second;
    }

    // By the ids of towns and special roads.
    std::map<std::string, std::map<std::string, int>> betweenTowns;
    std::map<std::string, std::vector<std::vector<int>>> betweenStations;
    FIELDS(JobDistances, betweenTowns, betweenStations)
};

}  // namespace content::world
