#include "content/kit/Outlines.h"

#include <algorithm>
#include <numeric>

namespace content {
namespace {

float Cross(vec2 a, vec2 b) { return a.x * b.y - a.y * b.x; }

Line2 Densified(const Line2& outline, float longest) {
    Line2 dense;
    for (size_t i = 0; i < outline.size(); i++) {
        const vec2 from = outline[i];
        const vec2 to = outline[(i + 1) % outline.size()];
        const int pieces = std::max(1, int(std::ceil(glm::distance(from, to) / longest)));
        for (int k = 0; k < pieces; k++) dense.push_back(glm::mix(from, to, float(k) / float(pieces)));
    }
    return dense;
}

template <class Point>
void AddCurve(std::vector<Point>& line, Point from, Point corner, Point to, int steps) {
    for (float t : Steps(0, 1, steps)) line.push_back(glm::mix(glm::mix(from, corner, t), glm::mix(corner, to, t), t));
}

// Whether the corner `at` of what is left of an outline can be cut off without cutting anything else.
bool IsEar(const Line2& outline, const std::vector<uint32_t>& left, size_t at, float turn) {
    const vec2 a = outline[left[(at + left.size() - 1) % left.size()]];
    const vec2 b = outline[left[at]];
    const vec2 c = outline[left[(at + 1) % left.size()]];
    if (Cross(b - a, c - b) * turn < 1e-10f) return false;
    return std::ranges::none_of(left, [&](uint32_t index) {
        const vec2 p = outline[index];
        if (p == a || p == b || p == c) return false;
        constexpr float OnEdge = -1e-9f;
        return Cross(b - a, p - a) * turn > OnEdge && Cross(c - b, p - b) * turn > OnEdge &&
               Cross(a - c, p - c) * turn > OnEdge;
    });
}

}  // namespace

Line2 Round(const Line2& corners, float radius, int steps, float longest) {
    Line2 outline;
    for (size_t i = 0; i < corners.size(); i++) {
        const vec2 corner = corners[i];
        const vec2 back = corners[(i + corners.size() - 1) % corners.size()] - corner;
        const vec2 on = corners[(i + 1) % corners.size()] - corner;
        const float reach = std::min({radius, glm::length(back) * 0.49f, glm::length(on) * 0.49f});
        if (reach < 1e-4f || steps == 0) {
            outline.push_back(corner);
            continue;
        }
        AddCurve(outline, corner + glm::normalize(back) * reach, corner, corner + glm::normalize(on) * reach, steps);
    }
    return Densified(outline, longest);
}

Line2 Rect(vec2 center, vec2 size, float radius, int steps) {
    const vec2 low = center - size * 0.5f;
    const vec2 high = center + size * 0.5f;
    return Round({low, {high.x, low.y}, high, {low.x, high.y}}, radius, steps);
}

Line2 Circle(vec2 center, float radius, int sides) {
    Line2 circle = Arc(center, radius, 0, 360, sides);
    circle.pop_back();
    return circle;
}

Line2 Arc(vec2 center, float radius, float fromDegrees, float toDegrees, int steps) {
    Line2 arc;
    for (float angle : Steps(glm::radians(fromDegrees), glm::radians(toDegrees), steps))
        arc.push_back(center + radius * vec2(std::cos(angle), std::sin(angle)));
    return arc;
}

Line2 Shrink(const Line2& outline, float by) {
    const float turn = Area(outline) > 0 ? 1.f : -1.f;
    auto inwards = [turn](vec2 along) {
        return glm::dot(along, along) < 1e-12f ? vec2(0) : glm::normalize(vec2(-along.y, along.x)) * turn;
    };
    Line2 shrunk;
    for (size_t i = 0; i < outline.size(); i++) {
        const vec2 before = inwards(outline[i] - outline[(i + outline.size() - 1) % outline.size()]);
        const vec2 after = inwards(outline[(i + 1) % outline.size()] - outline[i]);
        // Both edges move by the same amount; the limit keeps a sharp point from shooting off.
        shrunk.push_back(outline[i] + (before + after) * by / std::max(0.6f, 1 + glm::dot(before, after)));
    }
    return shrunk;
}

Line2 Joined(Line2 first, const Line2& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

Line3 Bend(const Line3& corners, float radius, int steps) {
    Line3 path{corners.front()};
    for (size_t i = 1; i + 1 < corners.size(); i++) {
        auto towards = [&](vec3 other) {
            const vec3 way = other - corners[i];
            return corners[i] + glm::normalize(way) * std::min(radius, glm::length(way) * 0.49f);
        };
        AddCurve(path, towards(corners[i - 1]), corners[i], towards(corners[i + 1]), steps);
    }
    path.push_back(corners.back());
    return path;
}

float Area(const Line2& outline) {
    float twice = 0;
    for (size_t i = 0; i < outline.size(); i++) twice += Cross(outline[i], outline[(i + 1) % outline.size()]);
    return twice / 2;
}

vec2 Middle(const Line2& outline) {
    return std::accumulate(outline.begin(), outline.end(), vec2(0)) / float(outline.size());
}

std::vector<std::array<uint32_t, 3>> Triangulate(const Line2& outline) {
    const float turn = Area(outline) > 0 ? 1.f : -1.f;
    std::vector<uint32_t> left(outline.size());
    std::iota(left.begin(), left.end(), 0u);
    std::vector<std::array<uint32_t, 3>> triangles;
    size_t at = 0;
    for (size_t misses = 0; left.size() >= 3 && misses < left.size();) {
        at %= left.size();
        if (IsEar(outline, left, at, turn)) {
            triangles.push_back({left[(at + left.size() - 1) % left.size()], left[at], left[(at + 1) % left.size()]});
            left.erase(left.begin() + std::ptrdiff_t(at));
            misses = 0;
        } else {
            misses++;
        }
        at++;
    }
    return triangles;
}

}  // namespace content
