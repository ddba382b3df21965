// The solid ground between a lot and its street, as wheels meet it.
#pragma once

#include <map>

#include "content/world/plan/country/Ground.h"
#include "content/world/surfaces/Surfaces.h"
#include "engine/render/landscape/LandscapeData.h"

namespace content::world {

/// Heights before its front edge, in columns along the street and rows towards it.
class Relief {
public:
    static constexpr float Step = 0.25f, Inside = 3, Outside = 30;

    Relief(const Cell& planned, const Lot& lot)
        : cell(planned), plot(lot.plot), size(glm::ivec2(Vec2(2 * plot.half.x, Inside + Outside) / Step) + 1) {
        for (int row = 0; row < size.y; row++)
            for (int column = 0; column < size.x; column++) heights.push_back(GroundAt(PlaceOf({column, row})));
        const float reach = plot.half.x + Outside + 80;
        const Surfaces surfaces =
            BuildSurfaces(cell, {plot.ToMap({0, plot.half.y}) - reach, 2 * reach}, {.collision = true});
        for (const Mesh* mesh : {&surfaces.ground, &surfaces.unpaved}) {
            const auto corner = [&](size_t i) { return mesh->vertices[mesh->solid[i]].position; };
            for (size_t i = 0; i < mesh->solid.size(); i += 3) Cover(corner(i), corner(i + 1), corner(i + 2));
        }
    }

    /// In the lot's own coordinates.
    Vec2 PlaceOf(glm::ivec2 at) const { return Vec2(at) * Step + Low(); }
    float At(int column, int row) const { return heights[row * size.x + column]; }

    const Cell& cell;
    const Plot& plot;
    const glm::ivec2 size;

private:
    Vec2 Low() const { return {-plot.half.x, plot.half.y - Inside}; }

    // On the triangles of the finest tiles.
    float GroundAt(Vec2 own) {
        constexpr float Square = engine::LandscapeTile::FinestSize / engine::GroundPatch::Squares;
        const Vec2 place = plot.ToMap(own) / Square, low = floor(place), part = place - low;
        const auto height = [&](Vec2 corner) {
            const auto [entry, isNew] = corners.try_emplace({int(corner.x), int(corner.y)});
            if (isNew) entry->second = GroundHeight(cell, corner * Square, Square);
            return entry->second;
        };
        const float first = height(low), last = height(low + 1.f);
        const float beside = height(low + (part.x > part.y ? Vec2(1, 0) : Vec2(0, 1)));
        return first + (beside - first) * std::max(part.x, part.y) + (last - beside) * std::min(part.x, part.y);
    }

    void Cover(Vec3 a, Vec3 b, Vec3 c) {
        const auto onGrid = [&](Vec3 point) { return (plot.ToOwn(OnMap(point)) - Low()) / Step; };
        const Vec2 from = onGrid(a), ab = onGrid(b) - from, ac = onGrid(c) - from;
        const float area = ab.x * ac.y - ab.y * ac.x;
        if (std::abs(area) < 1e-6f) return;
        const glm::ivec2 low = max(glm::ivec2(ceil(from + min(min(ab, ac), 0.f))), 0),
                         high = min(glm::ivec2(floor(from + max(max(ab, ac), 0.f))), size - 1);
        for (int row = low.y; row <= high.y; row++) {
            for (int column = low.x; column <= high.x; column++) {
                const Vec2 place = Vec2(column, row) - from;
                const float v = (place.x * ac.y - place.y * ac.x) / area, w = (ab.x * place.y - ab.y * place.x) / area;
                if (std::min(v, w) < -0.001f || v + w > 1.001f) continue;
                float& height = heights[row * size.x + column];
                height = std::max(height, a.y + v * (b.y - a.y) + w * (c.y - a.y));
            }
        }
    }

    std::vector<float> heights;
    std::map<std::pair<int, int>, float> corners;
};

}  // namespace content::world
