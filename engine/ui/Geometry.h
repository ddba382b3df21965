// Rectangles and their placement in the plane of a canvas: x right, y down.
#pragma once

#include "engine/object/Maths.h"

namespace engine {

struct Area {
    Vec2 low{0};
    Vec2 size{0};

    static Area Between(Vec2 low, Vec2 high) { return {low, glm::max(high - low, 0.0f)}; }

    Vec2 High() const { return low + size; }
    Vec2 Centre() const { return low + size * 0.5f; }
    Vec2 At(Vec2 share) const { return low + size * share; }
    bool IsEmpty() const { return size.x <= 0 || size.y <= 0; }
    bool Contains(Vec2 point) const {
        return point.x >= low.x && point.y >= low.y && point.x < low.x + size.x && point.y < low.y + size.y;
    }
    Area Grown(float by) const { return {low - by, size + 2 * by}; }
    Area Within(const Area& other) const { return Between(glm::max(low, other.low), glm::min(High(), other.High())); }
    bool operator==(const Area&) const = default;
};

struct Affine {
    Vec2 x{1, 0};
    Vec2 y{0, 1};
    Vec2 origin{0};

    static Affine Scaled(float scale) { return {{scale, 0}, {0, scale}, {0, 0}}; }

    Vec2 Turn(Vec2 vector) const { return x * vector.x + y * vector.y; }
    Vec2 operator()(Vec2 point) const { return origin + Turn(point); }
    Affine operator*(const Affine& inner) const { return {Turn(inner.x), Turn(inner.y), (*this)(inner.origin)}; }

    /// Of something scaled to nothing, every point lies far outside.
    Affine Inverse() const {
        const float determinant = x.x * y.y - x.y * y.x;
        if (determinant == 0) return {{0, 0}, {0, 0}, Vec2(-1e9f)};
        Affine inverse{Vec2(y.y, -x.y) / determinant, Vec2(-y.x, x.x) / determinant, {0, 0}};
        inverse.origin = -inverse.Turn(origin);
        return inverse;
    }

    Area Bounds(const Area& area) const {
        const Vec2 size = glm::abs(x) * area.size.x + glm::abs(y) * area.size.y;
        return {(*this)(area.Centre()) - size * 0.5f, size};
    }
};

}  // namespace engine
