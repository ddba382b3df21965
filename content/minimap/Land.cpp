// Land, water and roads of the miniature world, from the same plans as the cells.
#include "content/minimap/Coast.h"
#include "content/minimap/Countries.h"
#include "content/minimap/Lines.h"
#include "engine/object/Jobs.h"
#include "engine/render/ImageData.h"
#include "engine/render/Material.h"

namespace content::minimap {
namespace {

using namespace world;

constexpr int PixelsPerCell = 256;
// The sheets lie a little apart so that they don't flicker through each other: sea lowest, then
// the far land, then the relief. The lines are drawn higher still.
constexpr float SeaLevel = -0.1f, FarLandLevel = -0.07f, LandLevel = -0.05f;
constexpr const char *ReliefKey = "map/relief", *FarLandKey = "map/farLand";
constexpr vec2 FarLandLow{-0.3f, -0.3f}, FarLandHigh{1.3f, 1.3f};

vec3 Shown(uint32_t rgb) { return Color::Hex(rgb).Rgba(); }

// The south is warmer. Slopes are shaded over two lengths, so that both ranges and their ridges show.
vec3 LandColor(const Country& country, vec2 point, float height, float south) {
    // Metres risen per metre towards the north-west. Ground that climbs that way faces away from
    // the sun.
    const auto towardsSun = [&](float metres) {
        return (country.Height(point + vec2(-metres, metres)) - height) / metres;
    };
    const vec3 lowland = mix(Shown(0x28443F), Shown(0x45493A), Smooth(0.5f, 0.85f, south));
    const vec3 ground = mix(lowland, Shown(0x7F9688), Smooth(40, 1000, height));
    // However steep the slope, tanh holds the shade between 0.58 and 1.42. The short reach brings
    // out ridges, the long one whole ranges.
    const float shade = 1 - 0.42f * std::tanh(towardsSun(50) + 1.2f * towardsSun(220));
    return ground * shade * (1 + 0.1f * Smooth(0, 0.7f, country.InTown(point)));
}

ImageData DrawRelief() {
    const Countries countries;
    const Coast coast;
    ImageData relief(CellColumns * PixelsPerCell, CellRows * PixelsPerCell, 3);
    relief.Paint([&](vec2 uv) {
        const auto [country, point] = countries.At(uv);
        const float height = country.Height(point);
        // Water turns from Shallows to Sea over its first 20 m of depth.
        const vec3 water = mix(Shown(Shallows), Shown(Sea), Smooth(0, 20, coast.Depth(uv)));
        // The shore is blended over 30 m to either side of the line, so a pixel on it is half
        // water and half land.
        const vec3 color = mix(water, LandColor(country, point, height, uv.y), Smooth(-30, 30, coast.Inland(uv)));
        // At the world's edge everything fades to Sea, the colour of the sheet below, so no border
        // shows.
        return vec4(mix(Shown(Sea), color, AwayFromTheEdge(uv)), 1);
    });
    return relief;
}

// What the far cities stand on, all round the world: hatched like any country without an office, and as good as dark.
ImageData DrawFarLand(const Model& farCities) {
    ImageData picture(1024, 640, 3);
    picture.Paint([&](vec2 part) {
        const vec2 uv = mix(FarLandLow, FarLandHigh, part);
        const vec3 here = AtUv(uv);
        // How far the point lies beyond the world's border, in units of the miniature world; 0
        // anywhere inside it.
        const float outside = length(max(max(-uv, uv - 1.f), 0.f) * WorldSize);
        float toCity = FarAway;
        for (const Model& city : farCities.children) toCity = std::min(toCity, distance(vec3(city.place[3]), here));
        // Land is 1 at a far city and falls to 0 at 22 units from it, before Hills frays the
        // coast.
        const float land = 1 - toCity / 22 + Hills(uv * WorldSize / 40.f + 9.f, 4);
        // Far land comes in over the first 14 units outside the world and is gone again at 95, so
        // it has no hard edge on either side.
        const float shown = Smooth(0, 14, outside) * (1 - Smooth(45, 95, outside));
        // The sine runs along both axes at once, which gives slanting stripes about 4.9 units
        // apart.
        const float hatch = Smooth(0.1f, 0.6f, std::sin(dot(uv, WorldSize) * 0.9f));
        const vec3 ground = mix(Shown(0x16262A), Shown(0x1D2F32), hatch);
        const vec3 water = mix(Shown(Sea), Shown(Shallows), 0.35f * Smooth(-0.5f, 0, land));
        return vec4(mix(Shown(Sea), mix(water, ground, Smooth(-0.03f, 0.03f, land)), shown), 1);
    });
    return picture;
}

Model& AddSheet(Model& parent, std::string_view name, Mesh mesh) {
    Model& sheet = parent.AddMesh(name, std::move(mesh));
    sheet.castsShadow = false;
    return sheet;
}

void BakeLand(Baking& baking) {
    baking.Add(ReliefKey, DrawRelief());
    baking.Add(ReliefKey, MaterialData{"MapRelief", "Unlit"}.SetTexture("_MainTex", ReliefKey));
    // The cities must be added before DrawFarLand runs, as it reads their places to know where
    // land is needed.
    Model farCities{.name = OtherCitiesKey};
    AddOtherCities(farCities);
    AddModel(baking, farCities);
    baking.Add(FarLandKey, DrawFarLand(farCities));
    baking.Add(FarLandKey, MaterialData{"MapFarLand", "Unlit"}.SetTexture("_MainTex", FarLandKey));
    baking.Add(InkKey, MaterialData{"MapInk", "Unlit"});
    baking.Add(RoadMaterialKey, DrawMargin());
    // Scale and offset turn the u of DrawLine into that of DrawMargin: 0.5, the solid part,
    // becomes 0 and is opaque, while 0.6, the outer edge of a pen with upTo 90, becomes 1 and is
    // clear. Change them together with TextureRepeats.
    baking.Add(RoadMaterialKey,
               MaterialData{"roadMaterial", "UnlitAlpha"}.SetTexture("_MainTex", RoadMaterialKey, {10, 1}, {-5, 1}));

    Model map{.name = WorldKey, .layer = "Map", .material = RoadMaterialKey};
    Model& land = map.Add("World_Map_001");
    AddSheet(land, "Relief", Sheet({0, 0}, {1, 1}, LandLevel)).material = ReliefKey;
    AddSheet(land, "Waterways", DrawWaterways()).material = InkKey;
    AddSheet(land, "Borders", DrawBorders());
    AddSheet(land, "Shores", DrawShores());
    Model& background = land.Add("minimapBackgroundObjects");
    // Seven worlds wide, so that the far land, which ends 0.3 of a world outside, still has sea
    // around it.
    AddSheet(background, "Sea", Sheet(vec2(-3), vec2(4), SeaLevel, Sea)).material = InkKey;
    AddSheet(background, "FarLand", Sheet(FarLandLow, FarLandHigh, FarLandLevel)).material = FarLandKey;

    const std::vector<CellRow>& cells = TheMap().cells;
    // Sized before the jobs start, so that each can write to its own element without a lock or a
    // move of the others.
    std::vector<CellLines> roads(cells.size());
    ParallelFor(int(cells.size()), [&](int i) {
        // Open ocean has no region and no roads. Its entry stays empty and still gets its sheets
        // below.
        if (!cells[size_t(i)].region.empty()) roads[size_t(i)] = DrawRoads(cells[size_t(i)].cell);
    });
    Model& detailed = land.Add("MapReferenceParent").Hidden();
    Mesh overview;
    // Joined only after the jobs, in the order of the cells, so the result doesn't depend on which
    // job ended first. Each cell keeps its own detailed sheets, while the overview becomes a
    // single mesh.
    for (size_t i = 0; i < cells.size(); i++) {
        AddSheet(detailed, "Roads " + cells[i].cell.Name(), roads[i].roads);
        AddSheet(detailed, "Streets " + cells[i].cell.Name(), roads[i].streets).material = InkKey;
        overview.Add(roads[i].overview);
    }
    AddSheet(map, "Roads", overview);
    AddModel(baking, map);
}

RECIPE({.pack = "minimap",
        .sources = WithKitSources({"content/minimap/Land.cpp", "content/minimap/Lines.cpp", "content/minimap/Coast.cpp",
                                   "content/minimap/OtherCities.cpp", "content/minimap/Minimap.h",
                                   "content/minimap/MapValues.h", "content/minimap/Sheets.h",
                                   "content/minimap/Countries.h", "content/world/map", "content/world/plan"}),
        .bake = BakeLand});

}  // namespace

Mesh Sheet(vec2 low, vec2 high, float height, uint32_t color) {
    Mesh sheet;
    // The corners go round from low, as Quad expects them. The picture's uv runs from 0 to 1 over
    // the sheet itself, whatever part of the world it covers, so low and high must differ on both
    // axes.
    for (vec2 uv : {low, vec2(high.x, low.y), high, vec2(low.x, high.y)})
        sheet.Point(AtUv(uv, height), Up, {Hex(color)}, (uv - low) / (high - low));
    sheet.Quad(0, 1, 2, 3);
    return sheet;
}

}  // namespace content::minimap
