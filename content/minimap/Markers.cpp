// What the game puts onto the miniature world: markers, labels and the route line.
#include "content/minimap/Flat.h"
#include "content/tables/Layers.h"
#include "engine/render/Material.h"

namespace content::minimap {
namespace {

// The game multiplies the icons' curve by one of these for the scale of a marker's root.
constexpr float AsIcon = panel::zoomMultiplier, AsStation = 2 * AsIcon, AsStart = 500 * AsIcon / 1.5f,
                AsFinish = 500 * AsIcon / 2.5f;

constexpr float AnyHeight = 10'000;
constexpr float DotRadius = 0.22f;

struct Marker {
    const char* name;
    const char* symbol;
    const char* ground;
    float scaledAs = AsIcon;
    float size = 1;              // beside other icons
    Vec2 heights{0, AnyHeight};  // of the camera, between which it is shown
};

// The services of a place stand a few lorries' lengths apart, so from above only the filling station speaks for them.
// A special road's icon is put a kilometre north of it: it hangs below that point, which only passes from afar.
constexpr Vec2 Close{0, 4.5f}, Afar{30, AnyHeight};

// clang-format off
constexpr Marker Markers[] = {
    {"truckObj", "local_shipping", ink::Amber}, {"trailerObj", "rv_hookup", ink::Amber},
    {"dropoffObj", "local_parking", ink::Go, AsStart, 1.1f},
    {"pathStartObj", "place", ink::Paper, AsStart, 0.95f}, {"pathFinishObj", "flag", ink::Amber, AsFinish, 1},
    {"fuelObj", "local_gas_station", ink::Paper, AsIcon, 0.7f, {0, 45}},
    {"restObj", "hotel", ink::Paper, AsIcon, 0.7f, {0, 9}},
    {"foodObj", "restaurant", ink::Paper, AsIcon, 0.55f, Close}, {"toiletObj", "wc", ink::Paper, AsIcon, 0.55f, Close},
    {"washObj", "local_car_wash", ink::Paper, AsIcon, 0.55f, Close},
    {"portObj", "directions_boat", ink::Paper, AsIcon, 0.8f, {0, 130}},
    {"fastTravelObj", "near_me", ink::Sky, AsStation, 1.35f}, {"stationObjActive", "home", ink::Go, AsStation, 1.35f},
    {"stationObjPassive", "location_city", ink::Sky, AsStation},
    {"specialRoadMountainObj", "terrain", ink::Coin, AsIcon, 1, Afar},
    {"specialRoadMarbleObj", "account_balance", ink::Coin, AsIcon, 1, Afar},
    {"specialRoadCoalMineObj", "grain", ink::Coin, AsIcon, 1, Afar},
    {"specialRoadMineObj", "construction", ink::Coin, AsIcon, 1, Afar},
    {"specialRoadVolcanoObj", "whatshot", ink::Coin, AsIcon, 1, Afar},
    {"specialRoadFrozenObj", "ac_unit", ink::Coin, AsIcon, 1, Afar},
};

constexpr uint32_t OtherPlayers[PlayerColors] = {0xFBF6EA, 0x6CC6F2, 0x46D694, 0xFF6A57, 0xC792F5, 0xF2E05A, 0xF58AC0, 0x5A82F2, 0xEDA27C};
// clang-format on

// Until the game scales it, it has the size that suits the minimap.
TemplateObject Lying(std::string name, float scale) {
    return {.name = std::move(name), .layer = Layer::Map, .rotation = Euler(90, 0, 0), .scale = Vec3(scale)};
}

void BakeMarker(Baking& baking, const Marker& marker, const ImageData& picture) {
    constexpr float OnTheMinimap = 0.25f;
    const float width = marker.size / marker.scaledAs;
    baking.Add(KeyOf(marker.name), picture);
    TemplateObject root = Lying(marker.name, OnTheMinimap * marker.scaledAs);
    TemplateObject& face = marker.heights == Afar ? root.AddChild("Face", {0, -0.9f * width, 0}) : root;
    TemplateComponent& sprite = AddSprite(face, marker.name, width);
    sprite.Set("showFrom", marker.heights.x).Set("showTo", marker.heights.y);
    if (marker.symbol) sprite.Set("turning", "Full");  // a pointer lies on the ground
    if (marker.scaledAs == AsStation) {
        root.Add("FastTravelCityName").Set("available", marker.name == std::string_view("stationObjActive"));
        AddTapBox(root, Vec3(1.5f, 1.5f, 0.02f) * width);
    }
    baking.Add(KeyOf(marker.name), Template(root));
}

ImageData Pointer(std::string_view color) {
    return Drawing(IconSide, IconSide, 48,
                   Area("M24 1l20 45-20-10L4 46", ink::Night) + Area("M24 8l14 32-14-7-14 7", color));
}

// A mesh, so that all of them are one draw.
Model CityDot() {
    constexpr uint32_t Corners = 14;
    Model dot{.name = "tmpStationObjPassive", .material = InkKey};
    dot.castsShadow = false;
    for (const auto& [radius, color] : {std::pair(DotRadius, 0x101C1F), {0.15f, 0xFBF6EA}}) {
        const uint32_t middle = dot.mesh.Point({0, 0, radius - 0.25f}, {0, 0, -1}, {Hex(color)});
        for (uint32_t i = 0; i < Corners; i++) {
            const float angle = Radians(360.f * float(i) / Corners);
            dot.mesh.Point({vec2(std::cos(angle), std::sin(angle)) * radius, radius - 0.25f}, {0, 0, -1}, {Hex(color)});
        }
        for (uint32_t i = 0; i < Corners; i++)
            dot.mesh.Triangle(middle, middle + 1 + i, middle + 1 + (i + 1) % Corners);
    }
    return dot;
}

// Where a name to the right of its dot would cover a neighbour, or a road along its whole length.
void AddLabelSides(TemplateObject& label) {
    using Names = std::vector<std::string>;
    label.Add("MapLabel")
        .Set("name", "Text")
        .Set("dotRadius", DotRadius)
        .Set("usualColor", Color::Hex(0xFBF6EA))
        .Set("dimmedColor", Color::Hex(0x8A9E9E))
        .Set("left", Names{"Trois", "Bern", "TelAviv", "Riyadh", "Ashgabat"})
        .Set("above", Names{"Bolu", "Sivas", "Warsaw", "Minsk", "Moscow", "Dryden"})
        .Set("below", Names{"Istanbul", "Madrid", "Winnipeg"});
}

// The name stands to the right of its dot, and leaves room for an icon on that.
void BakeCityLabel(Baking& baking) {
    Model model{.name = "cityName", .layer = "Map"};
    model.children.push_back(CityDot());
    TemplateObject label = Lying(model.name, 0.3f);
    label.children = Describe(baking, KeyOf(model.name), model).children;
    AddLabel(label.AddChild("Text", {0.66f, 0, 0}), 0.5f, 0xFBF6EA).Set("pivot", Vec2(0, 0.5f));

    baking.Add(KeyOf("chosenCity"), IconDisc("home", ink::Amber, ink::AmberInk));
    TemplateObject& chosen = label.AddChild("tmpStationObjActive");
    chosen.active = false;
    AddSprite(chosen, "chosenCity", 1.05f);
    label.Add("CityName").Set("tmpStationObjPassive", "tmpStationObjPassive").Set("tmpStationObjActive", chosen.name);
    AddLabelSides(label);
    AddTapBox(label, {4, 1.4f, 0.05f}).Set("center", Vec3(1.3f, 0, 0));
    baking.Add(KeyOf(label.name), Template(label));
}

// The game lays it down upside down.
void BakeFarLabel(Baking& baking) {
    TemplateObject label = Lying("otherCitiesName", 1);
    AddLabel(label.AddChild("Text", {}, Euler(0, 0, 180)), 3.6f, 0x4A6365);
    baking.Add(KeyOf(label.name), Template(label));
}

// Across it: a dark edge, the colour, and in the middle one dash of the lane line.
ImageData DrawRoute() {
    ImageData route(64, 32);
    route.repeats = true;
    route.Paint([](vec2 uv) {
        const vec2 out = abs(uv - 0.5f) * 2.f;
        const float dash = Smooth(0.17f, 0.11f, out.x) * Smooth(0.56f, 0.48f, out.y);
        const vec3 road = mix(vec3(panel::mission_LinerendererRoad.Rgba()), vec3(Color::Hex(0xFBF6EA).Rgba()), dash);
        return vec4(mix(road, vec3(Color::Hex(0x0A1315).Rgba()), Smooth(0.62f, 0.7f, out.x)), Smooth(1, 0.88f, out.x));
    });
    return route;
}

void BakeRouteLine(Baking& baking) {
    baking.Add(RouteLineKey, DrawRoute());
    baking.Add(RouteLineKey, MaterialData{"MapRoute", "Line"}.SetTexture("_MainTex", RouteLineKey));
    TemplateObject line{.name = "routeLine", .layer = Layer::Map};
    line.Add("LineRenderer").SetKey<MaterialData>("materials", RouteLineKey);
    baking.Add(RouteLineKey, Template(line));
}

void BakeMarkers(Baking& baking) {
    for (const Marker& marker : Markers) BakeMarker(baking, marker, IconDisc(marker.symbol, marker.ground, ink::Night));
    BakeMarker(baking, {"characterObj"}, Pointer("#fff"));
    BakeMarker(baking, {"onlineCharacterObj"}, Pointer("#fff"));
    const auto addTint = [&](std::string_view name, uint32_t color) {
        baking.Add(KeyOf(name), MaterialData{"MapPlayer", "UnlitAlpha"}.Set("_Color", Color::Hex(color)));
    };
    addTint("characterMat", 0xFFB22E);
    addTint("characterMatMinimap", 0xFFFFFF);
    for (int player = 0; player < PlayerColors; player++) addTint(Concat("player-", player), OtherPlayers[player]);
    BakeCityLabel(baking);
    BakeFarLabel(baking);
    BakeRouteLine(baking);
    BakeLocks(baking);
}

RECIPE({.pack = "minimap-markers",
        .sources = WithPenSources(WithKitSources({"content/minimap", "content/world/map", "content/world/plan"})),
        .bake = BakeMarkers});

}  // namespace
}  // namespace content::minimap
