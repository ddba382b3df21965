/*
 * Turns the plans of roads, plots, rivers, ferries, frontiers and shores into flat strips that lie
 * over the miniature land. Courses are first brought from their cell to the miniature world and
 * thinned where they run straight, then DrawLine lays them out with a Pen. Frontiers and shores
 * have no course of their own: they are found square by square on the grid of the height table,
 * from the points where a side passes from one country, or from land, to the other. DrawMargin is
 * the picture that fades the strips' outer parts.
 */
#include "content/minimap/Lines.h"

#include "content/minimap/Coast.h"
#include "content/world/plan/Cell.h"

namespace content::minimap {
namespace {

using namespace world;

// Lines that cross must differ in level, or they would flicker: roads over streets, streets over
// borders, borders over rivers.
constexpr float RiverLevel = -0.035f, BorderLevel = -0.03f, StreetLevel = -0.02f, RoadLevel = -0.01f;
constexpr float TextureRepeats = 900;  // at a camera height of 1

// A line has a solid part of real width and margins that follow the camera. A pen of 0 metres has
// margins only, and one without margin is solid only.
struct Pen {
    uint32_t color;
    float metres;
    float level;
    float margin = 0;  // on each side, as a share of the camera's height
    float upTo = 0;    // the height above which the margin grows no more
};

constexpr Pen Highway{0xC4D3CB, 48, RoadLevel / 2, 0.0022f, 90}, Road{0x8BA7A2, 36, RoadLevel, 0.0013f, 90};
constexpr Pen Street{0x5C7D77, 11, StreetLevel}, Yard{0x4E6E68, 0, StreetLevel - 0.005f};
constexpr Pen Border{0x1B302F, 0, BorderLevel, 0.0016f, 400}, Shore{0x4F8E97, 0, BorderLevel, 0.0011f, 400},
    Ferry{0x4E8CA4, 50, RiverLevel};

// The line is in the miniature world. The picture's u is 0.5 all across the solid part, and rises through the margins.
void DrawLine(Mesh& mesh, const Line3& line, const Pen& pen) {
    // The mesh is made as wide as the margin ever gets. For Highway that is 0.0022 * 90, or 0.198
    // units on each side, and u reaches 0.5 + 90 / 900 = 0.6 there. How much of it shows is up to
    // the material's scale.
    const float half = pen.metres * Scale / 2, outer = half + pen.margin * pen.upTo;
    const float outerU = 0.5f + pen.upTo / TextureRepeats;
    std::vector<vec2> across{{-half, 0.5f}};  // how far aside, and u
    // Without solid part both middle points would coincide, so one is enough.
    if (half > 0) across.emplace_back(half, 0.5f);
    if (pen.margin > 0) {
        across.insert(across.begin(), {-outer, outerU});
        across.emplace_back(outer, outerU);
    }

    const auto count = uint32_t(across.size());
    for (size_t i = 0; i < line.size() && line.size() > 1; i++) {
        // The direction comes from the neighbours on both sides, so bends are mitred; an end uses
        // the only one it has. These two points must not coincide.
        const vec3 along = line[std::min(i + 1, line.size() - 1)] - line[i > 0 ? i - 1 : 0];
        const vec3 right = normalize(vec3(along.z, 0, -along.x));
        for (uint32_t k = 0; k < count; k++) {
            const uint32_t last =
                mesh.Point(line[i] + right * across[k].x + Up * pen.level, Up, {Hex(pen.color)}, {across[k].y, 0});
            // Point returns the index of what it added, and each row holds count points, so last -
            // count is the same place in the row before.
            if (i > 0 && k > 0) mesh.Quad(last - count - 1, last - count, last, last - 1);
        }
    }
}

Line3 OnTheMap(CellIndex cell, Line3 line) {
    for (vec3& point : line) point = OnMinimap(cell, point);
    return line;
}

// Its ends, and a point wherever it has turned by some degrees.
Line3 CourseOf(CellIndex cell, const Way& way, float degrees) {
    Line3 course;
    vec2 heading(0);
    for (const Sample& sample : way.samples) {
        // The heading starts at 0, so the first sample is never skipped, and the last is kept by
        // its address. Comparing with the last kept heading, not the previous sample, lets a slow
        // curve add up until it earns a point.
        if (dot(sample.ahead, heading) > std::cos(Radians(degrees)) && &sample != &way.samples.back()) continue;
        course.push_back(OnMinimap(cell, sample.position));
        heading = sample.ahead;
    }
    return course;
}

// The frontiers wander a little, or they would be straight from one meeting of three countries to the next.
const std::string& CountryAt(vec2 uv) {
    const vec3 exact = AtUv(uv);
    const vec2 where = OnMap(exact) / 11.f;
    // The point is moved by noise before the nearest city is sought, which bends the straight
    // lines halfway between cities. The shift of 40 keeps the two axes from moving alike.
    const vec3 point = exact + vec3(Noise(where), 0, Noise(where + 40.f)) * 3.f;
    const auto away = [point](const Place& place) {
        // Other kinds of place count as far away, so cities alone decide.
        return place.kind == PlaceKind::City ? distance(OnMinimap(place.cell, place.position), point) : FarAway;
    };
    return std::ranges::min_element(TheMap().places, {}, away)->country;
}

vec3 FrontierBetween(vec2 one, vec2 other) {
    const std::string& home = CountryAt(one);
    // Halves the stretch five times, keeping one at home and other abroad, so 1/32 of it is left.
    // The two ends must lie in different countries.
    for (int step = 0; step < 5; step++) (CountryAt((one + other) / 2.f) == home ? one : other) = (one + other) / 2.f;
    return AtUv((one + other) / 2.f);
}

}  // namespace

ImageData DrawMargin() {
    ImageData margin(32, 1);
    margin.mipLevels = 1;
    // Opaque up to a u of 0.2 and clear from 0.95, so the line's solid part stays full and its
    // edge is soft.
    margin.Paint([](vec2 uv) { return vec4(1, 1, 1, 1 - Smooth(0.2f, 0.95f, uv.x)); });
    return margin;
}

CellLines DrawRoads(CellIndex index) {
    constexpr float HighestOverview = 420;
    CellLines lines;
    const Cell cell = PlanCell(TheMap(), index);
    for (const Way& way : cell.roads.ways) {
        if (!way.IsMain()) {
            DrawLine(lines.streets, CourseOf(index, way, 6), Street);
            continue;
        }
        // The sample in the middle decides for the whole way, so it doesn't change its look
        // halfway.
        Pen pen = way.samples[way.samples.size() / 2].highway > 0.5f ? Highway : Road;
        DrawLine(lines.roads, CourseOf(index, way, 3), pen);
        // The overview is seen from higher up, so its margins are made wider, up to u 0.967, and
        // its bends coarser. The pen is a copy, so the constants stay as they are.
        pen.upTo = HighestOverview;
        DrawLine(lines.overview, CourseOf(index, way, 7), pen);
    }
    for (const Lot& lot : cell.lots) {
        const Plot& plot = lot.plot;
        // A single line from front to back through the plot's middle, as wide as the plot, fills
        // it as a rectangle. The width replaces Yard's own 0.
        DrawLine(lines.streets, OnTheMap(index, {plot.ToCell({0, -plot.half.y}), plot.ToCell({0, plot.half.y})}),
                 {Yard.color, 2 * plot.half.x, Yard.level});
    }
    return lines;
}

Mesh DrawBorders() {
    const WorldMap& map = TheMap();
    const vec2 step = 1.f / vec2(map.heightCount - 1);
    Mesh borders;
    for (int row = 0; row + 1 < map.heightCount.y; row++) {
        for (int column = 0; column + 1 < map.heightCount.x; column++) {
            // Squares whose first corner lies lower than 3 m are left out, which keeps frontiers
            // off the sea.
            if (map.HeightAt(column, row) < 3) continue;
            const vec2 low = vec2(column, row) * step;
            // The first corner comes again at the end, so that the fourth side closes the square.
            const vec2 corners[] = {low, low + vec2(step.x, 0), low + step, low + vec2(0, step.y), low};
            Line3 crossings;
            for (int side = 0; side < 4; side++)
                if (CountryAt(corners[side]) != CountryAt(corners[side + 1]))
                    crossings.push_back(FrontierBetween(corners[side], corners[side + 1]));
            // Two crossings make one line. Where three countries meet there are three, and two
            // lines leave the first of them.
            for (size_t i = 1; i < crossings.size(); i++) DrawLine(borders, {crossings[0], crossings[i]}, Border);
        }
    }
    return borders;
}

Mesh DrawShores() {
    const Coast coast;
    const vec2 step = 1.f / vec2(TheMap().heightCount - 1);
    Mesh shores;
    for (float v = 0; v + step.y < 1; v += step.y) {
        for (float u = 0; u + step.x < 1; u += step.x) {
            const vec2 low(u, v), corners[] = {low, low + vec2(step.x, 0), low + step, low + vec2(0, step.y), low};
            // The relief fades to open sea here, so a shore would have nothing to border.
            if (AwayFromTheEdge(low) < 0.5f) continue;
            Line3 crossings;
            for (int side = 0; side < 4; side++) {
                const float from = coast.Inland(corners[side]), to = coast.Inland(corners[side + 1]);
                if ((from < 0) != (to < 0))
                    crossings.push_back(AtUv(mix(corners[side], corners[side + 1], from / (from - to))));
            }
            // Going round a square, crossings come in even numbers. Four could be joined in two
            // ways, so such a square stays without a line.
            if (crossings.size() == 2) DrawLine(shores, crossings, Shore);
        }
    }
    return shores;
}

Mesh DrawWaterways() {
    constexpr float Dash = 220;
    Mesh water;
    for (const RiverRow& river : TheMap().rivers)
        DrawLine(water, OnTheMap(river.cell, river.points), {Shallows, std::max(river.width, 60.f), RiverLevel});
    for (const RoadRow& ferry : TheMap().roads) {
        for (size_t i = 0; i + 1 < ferry.points.size() && ferry.kind == RoadClass::Ferry; i++) {
            const vec3 from = ferry.points[i], way = ferry.points[i + 1] - from;
            // Rounded up so that dashes and gaps fill the stretch evenly: 1000 m gives three pairs
            // of 333 m, and the first half of each is drawn. Equal points give none.
            const float dashes = std::ceil(length(way) / (2 * Dash));
            for (float at = 0; at < dashes; at++)
                DrawLine(water, OnTheMap(ferry.cell, {from + way * at / dashes, from + way * (at + 0.5f) / dashes}),
                         Ferry);
        }
    }
    return water;
}

}  // namespace content::minimap
