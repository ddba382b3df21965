#include "stories/driving/Ground.h"

#include <queue>

#include "content/tables/Layers.h"
#include "engine/physics/Physics.h"
#include "engine/physics/WalkingBody.h"

namespace stories {
namespace {

namespace Layer = content::Layer;

constexpr float MostRoom = 2.5f, RoomUnit = 0.02f;  // m
constexpr float Steepest = 0.9f;                    // the upward part of the ground's normal
constexpr float SteepestForTrucks = 0.97f;          // they get stuck on the banks round the yards
constexpr float FurthestFromLevel = 14;             // m

constexpr LayerMask Truck = MaskOf(Layer::MTC, Layer::MTC_HEAD);
constexpr LayerMask Passing = MaskOf(Layer::Traffic_AI, Layer::Bot, Layer::Zone);

bool IsPaved(const RayHit& hit) { return hit.collider->material == "Asphalt" || hit.collider->material == "Gravel"; }

/// Below roofs, bridges and vehicles.
std::optional<RayHit> GroundAt(Vec2 point, float level) {
    constexpr float Storey = 4;  // m
    std::optional<RayHit> best;
    for (const RayHit& hit :
         RaycastAll({point.x, level + FurthestFromLevel, point.y}, Axis::Down, 2 * FurthestFromLevel)) {
        if (!IsPaved(hit) && hit.collider->material != "Terrain") continue;
        if (!best || std::abs(hit.point.y - level) < std::abs(best->point.y - level) - Storey) best = hit;
    }
    return best;
}

}  // namespace

Ground::Ground(Vec3 middle, For whom)
    : corner(glm::floor(Flat(middle)) - float(Side / 2)),
      level(middle.y),
      whom(whom),
      obstacles(~(Passing | (whom == For::Walker ? 0 : Truck) | (whom == For::Rig ? MaskOf(Layer::Trailer) : 0))),
      isFelt(Side * Side / TileSide / TileSide),
      isFirm(Side * Side),
      room(Side * Side * PerMetre * PerMetre, uint8_t(MostRoom / RoomUnit)) {}

float Ground::RoomAt(Vec2 point) {
    const Vec2 own = point - corner;
    if (std::min(own.x, own.y) < 2 * TileSide || std::max(own.x, own.y) > Side - 2 * TileSide) return 0;
    for (const float x : {-MostRoom, MostRoom})
        for (const float z : {-MostRoom, MostRoom}) Feel(glm::ivec2(own + Vec2(x, z)) / TileSide);
    if (!IsFirm(glm::ivec2(own))) return 0;
    return RoomUnit * float(room[int(own.y * PerMetre) * Side * PerMetre + int(own.x * PerMetre)]);
}

// A lone square between firm ones is a lip where pavings meet, which wheels roll over.
bool Ground::IsFirm(glm::ivec2 square) const {
    const auto at = square.y * Side + square.x;
    return isFirm[at] || (isFirm[at - 1] && isFirm[at + 1] && isFirm[at - Side] && isFirm[at + Side]);
}

void Ground::Feel(glm::ivec2 tile) {
    if (isFelt[tile.y * Side / TileSide + tile.x]) return;
    isFelt[tile.y * Side / TileSide + tile.x] = true;

    const glm::ivec2 first = tile * TileSide;
    std::vector<float> heights;
    for (int z = first.y; z < first.y + TileSide; ++z) {
        for (int x = first.x; x < first.x + TileSide; ++x) {
            std::optional<RayHit> hit = GroundAt(corner + Vec2(x, z) + 0.5f, level);
            // A ray may slip through the seam between two pavings.
            if (!hit || !IsPaved(*hit)) hit = GroundAt(corner + Vec2(x, z) + Vec2(0.37f, 0.71f), level);
            if (!hit || hit->normal.y < (whom == For::Walker ? Steepest : SteepestForTrucks)) continue;
            heights.push_back(hit->point.y);
            isFirm[z * Side + x] = whom == For::Walker || IsPaved(*hit);
        }
    }
    if (heights.empty()) return;

    // From all four sides, since a ray sees only the near face of a box.
    std::ranges::sort(heights);
    const Vec3 low(corner.x + float(first.x), heights[heights.size() / 2], corner.y + float(first.y));
    // Each height between the last one's rays, or a thin post would slip through.
    float between = 0;
    for (const float height : {0.4f, 0.9f, 1.6f}) {
        between += 1.0f / 3 / PerMetre;
        for (float along = between; along < TileSide; along += 1.0f / PerMetre) {
            FeelForWalls(low + Vec3(0, height, along), Axis::Right);
            FeelForWalls(low + Vec3(TileSide, height, along), -Axis::Right);
            FeelForWalls(low + Vec3(along, height, 0), Axis::Forward);
            FeelForWalls(low + Vec3(along, height, TileSide), -Axis::Forward);
        }
    }
}

void Ground::FeelForWalls(Vec3 from, Vec3 direction) {
    constexpr float Past = 0.05f;
    for (float along = -Past; along < TileSide; along += Past) {
        const auto hit = Raycast(from + direction * along, direction, TileSide - along, obstacles);
        if (!hit) return;
        if (std::abs(hit->normal.y) < Steepest && !dynamic_cast<WalkingBody*>(hit->collider))
            NoteWall(Flat(hit->point));
        along += hit->distance;
    }
}

void Ground::NoteWall(Vec2 point) {
    const Vec2 own = (point - corner) * float(PerMetre);
    const glm::ivec2 low(own - MostRoom * PerMetre), high(own + MostRoom * PerMetre);
    for (int z = low.y; z <= high.y; ++z) {
        for (int x = low.x; x <= high.x; ++x) {
            uint8_t& known = room[z * Side * PerMetre + x];
            known = uint8_t(std::min(float(known), glm::distance(Vec2(x, z) + 0.5f, own) / PerMetre / RoomUnit));
        }
    }
}

float Ground::Distances::At(Vec2 point) const {
    const glm::ivec2 square(glm::floor(point - corner));
    const bool isInside = std::min(square.x, square.y) >= 0 && std::max(square.x, square.y) < Side;
    return isInside ? metres[square.y * Side + square.x] : Endless;
}

Ground::Distances Ground::Spread(std::span<const Vec2> from, float wantedRoom, const std::function<bool(Vec2)>& arrives,
                                 float beyond) {
    Distances distances;
    distances.corner = corner;
    distances.metres.assign(Side * Side, Endless);
    using Visit = std::tuple<float, int, int>;
    std::priority_queue<Visit, std::vector<Visit>, std::greater<>> open;
    const auto reach = [&](int x, int z, float metres) {
        if (std::min(x, z) < 1 || std::max(x, z) > Side - 2 || metres >= distances.metres[z * Side + x]) return;
        if (metres > 0 && RoomAt(corner + Vec2(x, z) + 0.5f) < wantedRoom) return;
        distances.metres[z * Side + x] = metres;
        open.emplace(metres, x, z);
    };
    for (const Vec2& point : from) reach(int(point.x - corner.x), int(point.y - corner.y), 0);

    for (float furthest = Endless; !open.empty();) {
        const auto [metres, x, z] = open.top();
        open.pop();
        if (metres > furthest) break;
        if (metres > distances.metres[z * Side + x]) continue;
        if (furthest == Endless && arrives(corner + Vec2(x, z) + 0.5f)) furthest = metres + beyond;
        for (const int right : {-1, 0, 1})
            for (const int ahead : {-1, 0, 1}) reach(x + right, z + ahead, metres + glm::length(Vec2(right, ahead)));
    }
    return distances;
}

}  // namespace stories
