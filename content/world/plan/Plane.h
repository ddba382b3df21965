// Geometry and luck on the map, where a point is (x, z) and a yaw counts degrees from north over east.
#pragma once

#include <algorithm>
#include <cstdint>
#include <string_view>
#include <vector>

#include "content/kit/Numbers.h"
#include "engine/object/Maths.h"

namespace content::world {

using engine::Mat4;
using engine::Vec2;
using engine::Vec3;

constexpr Vec3 Up{0, 1, 0};
constexpr float FarAway = 1e9f;

inline Vec2 OnMap(Vec3 point) { return {point.x, point.z}; }
inline Vec3 AtHeight(Vec2 point, float height) { return {point.x, height, point.y}; }
inline Vec2 RightOf(Vec2 ahead) { return {ahead.y, -ahead.x}; }
inline float YawOf(Vec2 ahead) { return glm::degrees(std::atan2(ahead.x, ahead.y)); }
inline Vec2 Heading(float yaw) { return {std::sin(glm::radians(yaw)), std::cos(glm::radians(yaw))}; }
inline float MapDistance(Vec3 a, Vec3 b) { return distance(OnMap(a), OnMap(b)); }
/// The half width of the square around the cell's middle that just holds the point.
inline float Outwards(Vec2 point) { return std::max(std::abs(point.x), std::abs(point.y)); }

/// Random choices that depend on nothing but their seed, so that one step can change without moving the others.
class Dice {
public:
    explicit Dice(std::string_view name, int a = 0, int b = 0) {
        for (char letter : name) Stir(uint8_t(letter));
        Stir(uint32_t(a));
        Stir(uint32_t(b));
    }

    float Roll() {
        Stir(0x9E3779B9u);
        return float(state >> 8) / float(1 << 24);
    }
    float Between(float low, float high) { return low + (high - low) * Roll(); }
    int Below(size_t count) { return int(Roll() * float(count)); }
    bool Chance(float share) { return Roll() < share; }
    template <class List>
    const auto& Pick(const List& list) {
        return list[Below(std::size(list))];
    }

private:
    void Stir(uint32_t value) {
        state = (state ^ value) * 0x85EBCA6Bu;
        state = (state ^ (state >> 13)) * 0xC2B2AE35u;
        state ^= state >> 16;
    }

    uint32_t state = 2166136261u;
};

/// A turned, level rectangle. Its own coordinates count metres to the right and ahead from its middle.
struct Plot {
    Vec2 middle{0};
    Vec2 half{0};
    Vec2 ahead{0, 1};
    float height = 0;

    float Yaw() const { return YawOf(ahead); }
    Vec2 ToOwn(Vec2 point) const { return {dot(point - middle, RightOf(ahead)), dot(point - middle, ahead)}; }
    Vec2 ToMap(Vec2 own) const { return middle + RightOf(ahead) * own.x + ahead * own.y; }
    Vec3 ToCell(Vec2 own, float up = 0) const { return AtHeight(ToMap(own), height + up); }
    float Away(Vec2 point) const { return length(max(abs(ToOwn(point)) - half, 0.f)); }
    float Reach(Vec2 axis) const { return dot(abs(Vec2(dot(RightOf(ahead), axis), dot(ahead, axis))), half); }

    bool Touches(const Plot& other, float room) const {
        const Vec2 axes[] = {ahead, RightOf(ahead), other.ahead, RightOf(other.ahead)};
        return std::ranges::none_of(axes, [&](Vec2 axis) {
            return std::abs(dot(middle - other.middle, axis)) > Reach(axis) + other.Reach(axis) + room;
        });
    }
};

/// Finds what is near a point of a cell or of the strip around it.
template <class Entry>
class Buckets {
public:
    static constexpr float Size = 96;

    /// The entry will be found from every point within `reach` of the given one, and from some further away.
    void Add(Vec2 point, float reach, const Entry& entry) {
        const glm::ivec2 low = Index(point - reach), high = Index(point + reach);
        for (int row = low.y; row <= high.y; row++)
            for (int column = low.x; column <= high.x; column++) buckets[row * Count + column].push_back(entry);
    }

    const std::vector<Entry>& At(Vec2 point) const {
        const glm::ivec2 index = Index(point);
        return buckets[index.y * Count + index.x];
    }

private:
    static constexpr int Count = 200;

    static glm::ivec2 Index(Vec2 point) { return clamp(glm::ivec2(point / Size + Count / 2.f), 0, Count - 1); }

    std::vector<std::vector<Entry>> buckets{Count * Count};
};

}  // namespace content::world
