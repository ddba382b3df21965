// Roads, ferry lines and cities as a clear sheet to lay over the relief, for a screen that has no map camera.
#include "content/minimap/Sheets.h"
#include "engine/render/ImageData.h"

namespace content::minimap {
namespace {

using namespace world;

constexpr int PixelsPerCell = 192;

struct Nib {
    uint32_t color;
    float radius;  // pixels
    float opacity;
    float dash = 0;  // pixels; 0 draws through
};

constexpr Nib Highway{0xC4D3CB, 1.1f, 0.85f}, Road{0x8BA7A2, 0.8f, 0.7f}, Ferry{0x4E8CA4, 0.8f, 0.9f, 5};
constexpr Nib City{0xF4EEDF, 3, 1};

// The chart's y grows southwards while z grows northwards, hence the minus. A point halfway across
// the world lands halfway across the chart's columns.
vec2 OnChart(CellIndex cell, vec3 point) {
    const vec3 fromCorner = OnMinimap(cell, point) - NorthWest;
    return vec2(fromCorner.x, -fromCorner.z) / WorldSize * vec2(CellColumns, CellRows) * float(PixelsPerCell);
}

void Dab(ImageData& chart, vec2 at, const Nib& nib) {
    // The box is cut to the chart, so a dab wholly outside leaves an empty range and draws
    // nothing.
    const glm::ivec2 low = glm::max(glm::ivec2(at - nib.radius - 1.f), 0);
    const glm::ivec2 high = glm::min(glm::ivec2(at + nib.radius + 1.f), glm::ivec2(chart.width, chart.height) - 1);
    for (int y = low.y; y <= high.y; y++) {
        for (int x = low.x; x <= high.x; x++) {
            // Cover is measured from the pixel's middle and fades over one pixel: a radius of 3 is
            // full up to 2.5 and gone at 3.5.
            const float cover = nib.opacity * Clamp01(nib.radius + 0.5f - distance(vec2(x, y) + 0.5f, at));
            // The stronger cover replaces the weaker instead of adding to it. Otherwise the dabs
            // of a stroke, a quarter of a pixel apart, would pile up until faint lines and soft
            // edges turned solid.
            if (cover > chart.At(x, y).a) chart.Set(x, y, vec4(vec3(Color::Hex(nib.color).Rgba()), cover));
        }
    }
}

void Stroke(ImageData& chart, const RoadRow& road, const Nib& nib) {
    constexpr float Step = 0.25f;  // pixels
    // Counted over the whole line and not reset at its points, so dashes run on round bends. With
    // a dash of 5, pixels 0 to 5 are drawn and 5 to 10 are left clear.
    float drawn = 0;
    for (size_t i = 1; i < road.points.size(); i++) {
        const vec2 from = OnChart(road.cell, road.points[i - 1]), to = OnChart(road.cell, road.points[i]);
        const float way = distance(from, to);
        for (float along = 0; along < way; along += Step, drawn += Step)
            if (nib.dash == 0 || int(drawn / nib.dash) % 2 == 0) Dab(chart, mix(from, to, along / way), nib);
    }
}

void BakeChart(Baking& baking) {
    ImageData chart(CellColumns * PixelsPerCell, CellRows * PixelsPerCell);
    // Filtering mixes in the colour of clear pixels too.
    chart.Paint([](vec2) { return vec4(vec3(Color::Hex(Road.color).Rgba()), 0); });
    for (const RoadRow& road : TheMap().roads)
        Stroke(chart, road, road.kind == RoadClass::Highway ? Highway : road.kind == RoadClass::Ferry ? Ferry : Road);
    // Order matters little here: with an opacity of 1 a city beats any road in Dab, also where
    // both meet.
    for (const Place& place : TheMap().places)
        if (place.kind == PlaceKind::City) Dab(chart, OnChart(place.cell, place.position), City);
    baking.Add("map/chart", chart);
}

RECIPE({.pack = "minimap-chart",
        .sources = {"content/minimap/Chart.cpp", "content/minimap/Minimap.h", "content/minimap/MapValues.h",
                    "content/minimap/Sheets.h", "content/world/map"},
        .bake = BakeChart});

}  // namespace
}  // namespace content::minimap
