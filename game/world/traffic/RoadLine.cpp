#include "game/world/traffic/RoadLine.h"

#include "game/world/EnvironmentManagerGame.h"
#include "records/rules/MapScale.h"
#include "records/rules/Weathers.h"

namespace game {

void RoadLine::Add(Vec3 point, float kmh) {
    constexpr float SamePlace = 0.5f;  // m
    if (!points.empty() && glm::distance(points.back(), point) < SamePlace) return;
    along.push_back(points.empty() ? 0 : along.back() + glm::distance(points.back(), point));
    points.push_back(point);
    limits.push_back(kmh);
}

size_t RoadLine::Before(float metres) const {
    return std::clamp<size_t>(std::ranges::upper_bound(along, metres) - along.begin(), 1, along.size() - 1) - 1;
}

Vec3 RoadLine::PointAt(float metres) const {
    if (points.size() < 2) return End();
    const size_t at = Before(metres);
    return glm::mix(points[at], points[at + 1], (metres - along[at]) / (along[at + 1] - along[at]));
}

float RoadLine::LimitAt(float metres) const { return limits.size() < 2 ? limits.back() : limits[Before(metres) + 1]; }

Vec3 RoadLine::WayAt(float metres) const {
    constexpr float Stride = 2;
    return Normalise((PointAt(metres + Stride) - PointAt(metres)) * Vec3(1, 0, 1));
}

float RoadLine::ProgressFrom(float metres, Vec3 place) const {
    constexpr float WellOff = 3, WidestCut = 12;  // m
    constexpr Vec3 Level(1, 0, 1);
    const auto away = [&](float at) { return glm::distance(place * Level, PointAt(at) * Level); };
    metres += std::max(0.0f, glm::dot((place - PointAt(metres)) * Level, WayAt(metres)));
    if (away(metres) < WellOff) return metres;
    // Who cuts a corner of more than a right angle never draws level with it.
    for (float further = metres + 1; further < metres + WidestCut; ++further)
        if (away(further) < WellOff / 2) return further;
    return metres;
}

float RoadLine::KmhBefore(float kmh, float metres) {
    constexpr float Braking = 1.1f;  // m/s²
    return ToKmh(std::sqrt(FromKmh(kmh) * FromKmh(kmh) + 2 * Braking * std::max(metres, 0.0f)));
}

// On snow a truck that is any faster pushes straight on.
float RoadLine::CornerKmh() { return EnvironmentManagerGame::WeatherNow().grip == OnRoad::Snow ? 8 : 14; }

float RoadLine::KmhAt(float metres, float overTheLimit) const {
    constexpr float Sideways = 1.3f;                      // m/s²
    constexpr float Sight = 260, Arc = 24, Stride = 6;    // m
    constexpr float Trailer = 2 * Stride, Corner = 0.6f;  // m, radians
    const float corner = CornerKmh();
    float kmh = INFINITY;
    for (float ahead = -Trailer; ahead < Sight; ahead += Stride) {
        const float at = metres + ahead;
        const float turn = Radians(Angle(WayAt(at - Arc / 2), WayAt(at + Arc / 2)));
        const float inBend = std::max(corner, ToKmh(std::sqrt(Sideways * Arc / std::max(turn, 0.01f))));
        kmh = std::min(kmh, KmhBefore(turn > Corner ? corner : inBend, ahead - Stride));
        if (ahead >= 0) kmh = std::min(kmh, KmhBefore(LimitAt(at) + overTheLimit, ahead));
    }
    return kmh;
}

}  // namespace game
