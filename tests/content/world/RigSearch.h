// Finds a way for a rig of 16.5 m between obstacles, forwards only. Backing into a bay is leaving it, played backwards.
#pragma once

#include <functional>
#include <queue>
#include <unordered_set>

#include "content/world/plan/Plane.h"

namespace content::world {

struct RigPose {
    Vec2 kingPin;
    float truck, trailer;  // yaws
};
using RigPath = std::vector<RigPose>;

/// Tells whether a point of the rig's middle line leaves room for half its width.
using HasRoom = std::function<bool(Vec2)>;

inline bool Fits(const RigPose& rig, const HasRoom& hasRoom) {
    const Vec2 truck = Heading(rig.truck), trailer = Heading(rig.trailer);
    for (float ahead : {3.6f, 2.4f, 1.2f})
        if (!hasRoom(rig.kingPin + truck * ahead)) return false;
    for (float behind = 0; behind < 11.1f; behind += 1)
        if (!hasRoom(rig.kingPin - trailer * behind)) return false;
    return true;
}

/// Empty if there is none. `left` guesses the metres that remain, and is 0 at the goal.
inline RigPath SearchPath(RigPose start, const HasRoom& hasRoom, const std::function<float(const RigPose&)>& left) {
    constexpr float Step = 2, TightestRadius = 8.5f, TrailerBase = 8.2f, MostFold = 60;
    struct Node {
        RigPose rig;
        int before;
        float cost;
    };
    std::vector<Node> nodes{{start, -1, 0}};
    std::priority_queue<std::pair<float, int>> open;
    std::unordered_set<uint64_t> seen;
    for (open.push({0, 0}); !open.empty();) {
        const int index = open.top().second;
        const Node node = nodes[index];
        open.pop();
        if (left(node.rig) == 0) {
            RigPath path;
            for (int at = index; at >= 0; at = nodes[at].before) path.insert(path.begin(), nodes[at].rig);
            return path;
        }
        for (float wheel : {0.f, -0.4f, 0.4f, -1.f, 1.f}) {
            const float turn = glm::degrees(wheel * Step / TightestRadius), fold = node.rig.truck - node.rig.trailer;
            const RigPose next{
                node.rig.kingPin + Heading(node.rig.truck + turn / 2) * Step, node.rig.truck + turn,
                node.rig.trailer + glm::degrees(std::sin(glm::radians(fold + turn / 2)) * Step / TrailerBase)};
            uint64_t key = 0;
            for (float part : {next.kingPin.x / 1.3f, next.kingPin.y / 1.3f, engine::Repeat(next.truck, 360) / 7,
                               (next.truck - next.trailer) / 15})
                key = key << 16 | uint16_t(int(std::floor(part)));
            if (std::abs(next.truck - next.trailer) > MostFold || !Fits(next, hasRoom) || !seen.insert(key).second)
                continue;
            nodes.push_back({next, index, node.cost + Step + std::abs(wheel)});
            open.push({-nodes.back().cost - 2 * left(next), int(nodes.size()) - 1});
        }
    }
    return {};
}

}  // namespace content::world
