// Land, water and roads of the miniature world, from the same plans as the cells.
#include "content/minimap/Sheets.h"
#include "content/world/plan/Cell.h"
#include "engine/object/Jobs.h"
#include "engine/render/ImageData.h"
#include "engine/render/Material.h"

namespace content::minimap {
namespace {

using namespace world;

constexpr int PixelsPerCell = 256;
constexpr uint32_t Sea = 0x0C1A1F, Shallows = 0x17485A;
constexpr float SeaLevel = -0.1f, LandLevel = -0.04f, RiverLevel = -0.03f, StreetLevel = -0.02f, RoadLevel = -0.01f;
constexpr const char *ReliefKey = "map/relief", *InkKey = "map/ink", *RoadKey = "map/roads";

vec3 Shown(uint32_t rgb) { return Color::Hex(rgb).Rgba(); }

vec3 LandColor(const Country& country, vec2 point, float height) {
    const float towardsSun = country.Height(point + vec2(-120, 120)) - height;
    const vec3 ground = mix(Shown(0x28443F), Shown(0x7F9688), Smooth(40, 900, height));
    return mix(ground, Shown(0x46605A), Smooth(0, 0.2f, country.InTown(point)) * 0.6f) *
           std::clamp(1 - towardsSun * 0.009f, 0.55f, 1.45f);
}

ImageData DrawRelief() {
    std::vector<Country> countries;
    // The open ocean has no country of its own, and is drawn by that of its neighbour.
    for (const CellRow& row : TheMap().cells)
        countries.emplace_back(TheMap(), CellIndex{row.cell.row, row.cell.column - row.region.empty()});
    ImageData relief(CellColumns * PixelsPerCell, CellRows * PixelsPerCell, 3);
    relief.Paint([&](vec2 uv) {
        const vec2 inCells = uv * vec2(CellColumns, CellRows);
        const Country& country = countries[size_t(int(inCells.y) * CellColumns + int(inCells.x))];
        const vec2 point = (inCells * CellSize - country.InWorld({0, 0})) * vec2(1, -1);
        const float height = country.Height(point);
        const vec3 water = mix(Shown(Shallows), Shown(Sea), Smooth(0, 20, -height));
        const vec3 color = mix(water, LandColor(country, point, height), Smooth(-1, 1, height));
        const vec2 toEdge = min(uv, 1.f - uv) * WorldSize;
        return vec4(mix(Shown(Sea), color, Smooth(0, 4, std::min(toEdge.x, toEdge.y))), 1);
    });
    return relief;
}

struct Pen {
    uint32_t color;
    float metres;
    float level;
};

void DrawLine(Mesh& mesh, CellIndex cell, const Line3& line, const Pen& pen) {
    for (size_t i = 0; i < line.size() && line.size() > 1; i++) {
        const vec3 along = line[std::min(i + 1, line.size() - 1)] - line[i > 0 ? i - 1 : 0];
        const vec3 aside = normalize(vec3(along.z, 0, -along.x)) * pen.metres / 2.f;
        mesh.Point(OnMinimap(cell, line[i] - aside) + Up * pen.level, Up, {Hex(pen.color)});
        const uint32_t last = mesh.Point(OnMinimap(cell, line[i] + aside) + Up * pen.level, Up, {Hex(pen.color)});
        if (i > 0) mesh.Quad(last - 3, last - 2, last, last - 1);
    }
}

// Its ends, and a point wherever it has turned by some degrees.
Line3 CourseOf(const Way& way, float degrees) {
    Line3 course;
    vec2 heading(0);
    for (const Sample& sample : way.samples) {
        if (dot(sample.ahead, heading) > std::cos(Radians(degrees)) && &sample != &way.samples.back()) continue;
        course.push_back(sample.position);
        heading = sample.ahead;
    }
    return course;
}

struct CellRoads {
    Mesh detailed, overview;
};

CellRoads DrawRoads(CellIndex index) {
    CellRoads roads;
    const Cell cell = PlanCell(TheMap(), index);
    for (const Way& way : cell.roads.ways) {
        const bool highway = way.samples[way.samples.size() / 2].highway > 0.5f;
        const Pen pen = !way.IsMain() ? Pen{0x62807B, 11, StreetLevel}
                        : highway     ? Pen{0xC4D3CB, 36, RoadLevel / 2}
                                      : Pen{0x8BA7A2, 18, RoadLevel};
        DrawLine(roads.detailed, index, CourseOf(way, 4), pen);
        if (way.IsMain()) DrawLine(roads.overview, index, CourseOf(way, 7), {pen.color, pen.metres * 4.5f, pen.level});
    }
    return roads;
}

Mesh DrawWaterways() {
    constexpr float dash = 220;
    Mesh water;
    for (const RiverRow& river : TheMap().rivers)
        DrawLine(water, river.cell, river.points, {Shallows, std::max(river.width, 60.f), RiverLevel});
    for (const RoadRow& ferry : TheMap().roads) {
        for (size_t i = 0; i + 1 < ferry.points.size() && ferry.kind == RoadClass::Ferry; i++) {
            const vec3 from = ferry.points[i], way = ferry.points[i + 1] - from;
            const float dashes = std::ceil(length(way) / (2 * dash));
            for (float at = 0; at < dashes; at++)
                DrawLine(water, ferry.cell, {from + way * at / dashes, from + way * (at + 0.5f) / dashes},
                         {0x4E8CA4, 60, RiverLevel});
        }
    }
    return water;
}

Model& AddSheet(Model& parent, std::string_view name, Mesh mesh) {
    Model& sheet = parent.AddMesh(name, std::move(mesh));
    sheet.castsShadow = false;
    return sheet;
}

void BakeLand(Baking& baking) {
    baking.Add(ReliefKey, DrawRelief());
    baking.Add(ReliefKey, MaterialData{"MapRelief", "Unlit"}.SetTexture("_MainTex", ReliefKey));
    baking.Add(InkKey, MaterialData{"MapInk", "Unlit"});
    baking.Add(RoadKey, MaterialData{"roadMaterial", "Unlit"});

    Model map{.name = WorldKey, .layer = "Map", .material = RoadKey};
    Model& land = map.Add("World_Map_001");
    AddSheet(land, "Relief", Sheet({0, 0}, {1, 1}, LandLevel)).material = ReliefKey;
    AddSheet(land, "Waterways", DrawWaterways()).material = InkKey;
    AddSheet(land.Add("minimapBackgroundObjects"), "Sea", Sheet(vec2(-2), vec2(3), SeaLevel, Sea)).material = InkKey;

    const std::vector<CellRow>& cells = TheMap().cells;
    std::vector<CellRoads> roads(cells.size());
    ParallelFor(int(cells.size()), [&](int i) {
        if (!cells[size_t(i)].region.empty()) roads[size_t(i)] = DrawRoads(cells[size_t(i)].cell);
    });
    Model& detailed = land.Add("MapReferenceParent").Hidden();
    Mesh overview;
    for (size_t i = 0; i < cells.size(); i++) {
        AddSheet(detailed, cells[i].cell.Name(), roads[i].detailed);
        overview.Add(roads[i].overview);
    }
    AddSheet(map, "Roads", overview);
    AddModel(baking, map);

    Model farCities{.name = OtherCitiesKey};
    AddOtherCities(farCities);
    AddModel(baking, farCities);
}

RECIPE({.pack = "minimap",
        .sources = WithKitSources({"content/minimap/Land.cpp", "content/minimap/OtherCities.cpp",
                                   "content/minimap/Minimap.h", "content/minimap/Sheets.h", "content/world/map",
                                   "content/world/plan"}),
        .bake = BakeLand});

}  // namespace

Mesh Sheet(vec2 low, vec2 high, float height, uint32_t color) {
    Mesh sheet;
    for (vec2 uv : {low, vec2(high.x, low.y), high, vec2(low.x, high.y)})
        sheet.Point(AtUv(uv, height), Up, {Hex(color)}, clamp(uv, 0.f, 1.f));
    sheet.Quad(0, 1, 2, 3);
    return sheet;
}

}  // namespace content::minimap
