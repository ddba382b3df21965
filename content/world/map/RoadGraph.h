// Distances along the roads of the whole world, from the middle of one place to that of another, as signs tell them.
// Jobs are measured from yard to yard on the route mesh (atlas/JobDistances.h).
#pragma once

#include <optional>

#include "content/world/map/WorldMap.h"

namespace content::world {

class RoadGraph {
public:
    explicit RoadGraph(const WorldMap& map);

    /// Metres to drive; none where no road joins the two. Of the ferries only the short channel crossing counts.
    std::optional<float> Metres(const Place& from, const Place& to) const;
    /// The same in the whole kilometres that players are shown.
    std::optional<int> Kilometres(const Place& from, const Place& to) const;

    struct Goal {
        const Place* place;
        int kilometres;
    };
    /// The places whose shortest way from a point on a road starts in this direction (x, z), nearest first.
    std::vector<Goal> GoalsAhead(CellIndex cell, glm::vec3 point, glm::vec2 direction) const;

private:
    struct Link {
        int to;
        float metres;
    };
    struct Node {
        glm::vec2 position;  // in the frame of cell 1.1
        std::vector<Link> links;
    };

    int NearestNode(glm::vec2 position) const;
    void Connect(int a, int b, float metres);
    std::vector<float> MetresFrom(int start) const;
    size_t IndexOf(const Place& place) const { return size_t(&place - map.places.data()); }

    const WorldMap& map;
    std::vector<Node> nodes;
    std::vector<int> nodeOfPlace;
    std::vector<std::vector<float>> metresFromPlace;  // to every node
};

const RoadGraph& TheRoadGraph();

}  // namespace content::world
