// What the game puts onto the miniature world: markers, labels, and the veils over regions that are still locked.
#include "content/emblems/Pen.h"
#include "content/minimap/Sheets.h"
#include "content/tables/Layers.h"
#include "engine/render/Material.h"

namespace content::minimap {
namespace {

constexpr int Side = 128;
constexpr vec2 Middle{24, 24};
constexpr float VeilLevel = 0.005f;

struct Marker {
    const char* name;
    const char* symbol;
    const char* ground;
};

// clang-format off
constexpr Marker Markers[] = {
    {"truckObj", "local_shipping", ink::Amber}, {"trailerObj", "rv_hookup", ink::Amber},
    {"dropoffObj", "local_parking", ink::Go}, {"pathStartObj", "place", ink::Paper}, {"pathFinishObj", "flag", ink::Amber},
    {"fuelObj", "local_gas_station", ink::Paper}, {"restObj", "hotel", ink::Paper}, {"foodObj", "restaurant", ink::Paper},
    {"toiletObj", "wc", ink::Paper}, {"washObj", "local_car_wash", ink::Paper}, {"portObj", "directions_boat", ink::Paper},
    {"fastTravelObj", "fast_forward", ink::Sky}, {"stationObjActive", "home", ink::Go},
    {"stationObjPassive", "location_city", ink::Sky},
    {"specialRoadMountainObj", "terrain", ink::Coin}, {"specialRoadMarbleObj", "account_balance", ink::Coin},
    {"specialRoadCoalMineObj", "grain", ink::Coin}, {"specialRoadMineObj", "construction", ink::Coin},
    {"specialRoadVolcanoObj", "whatshot", ink::Coin}, {"specialRoadFrozenObj", "ac_unit", ink::Coin},
};

constexpr uint32_t OtherPlayers[PlayerColors] = {0xFBF6EA, 0x6CC6F2, 0x46D694, 0xFF6A57, 0xC792F5, 0xF2E05A, 0xF58AC0, 0x5A82F2, 0xEDA27C};

struct Region {
    const char *name, *fieldPrefix;
    vec2 buttonUv;
};
constexpr Region Regions[] = {
    {"NorthAmerica", "northAmerica", {0.12f, 0.5f}}, {"Europe", "europe", {0.5f, 0.32f}}, {"MiddleEast", "middleEast", {0.8f, 0.68f}},
};
// clang-format on

std::string KeyOf(std::string_view name) { return Concat("map/", name); }

TemplateObject& OnMapLayer(TemplateObject& object) {
    object.layer = Layer::Map;
    return object;
}

TemplateComponent& AddSprite(TemplateObject& object, std::string_view picture, float width = 1) {
    return OnMapLayer(object)
        .Add("SpriteRenderer")
        .SetKey<ImageData>("sprite", KeyOf(picture))
        .Set("size", vec2(width, 0))
        .Set("overAll", true);
}

TemplateComponent& AddLabel(TemplateObject& object, float height, uint32_t color) {
    return OnMapLayer(object)
        .Add("WorldText")
        .Set("height", height)
        .Set("color", Color::Hex(color))
        .Set("shadow", Color::Hex(0x0A1315, 0.9f))
        .Set("overAll", true);
}

void AddTapBox(TemplateObject& object, vec2 size) { object.Add("BoxCollider").Set("size", vec3(size, 0.1f)); }

TemplateObject Lying(std::string name) { return {.name = std::move(name), .rotation = Euler(90, 0, 0)}; }

std::string Disc(std::string_view symbol, std::string_view ground, std::string_view color) {
    return Dot(Middle, 23, ink::Night) + Dot(Middle, 20.5f, ground) + Symbol(symbol, Middle, 27, color);
}

ImageData Pointer(std::string_view color) {
    return Drawing(Side, Side, 48, Area("M24 1l20 45-20-10L4 46", ink::Night) + Area("M24 8l14 32-14-7-14 7", color));
}

void BakeMarker(Baking& baking, const char* name, const ImageData& picture) {
    baking.Add(KeyOf(name), picture);
    TemplateObject marker = Lying(name);
    AddSprite(marker, name);
    AddTapBox(marker, {1, 1});
    baking.Add(KeyOf(name), Template(marker));
}

void BakeLabels(Baking& baking) {
    TemplateObject city = Lying("cityName"), other = Lying("otherCitiesName");
    AddLabel(city, 0.5f, 0xFBF6EA);
    AddTapBox(city, {3, 1});
    for (const auto& [look, picture] :
         {std::pair("tmpStationObjPassive", "stationObjPassive"), {"tmpStationObjActive", "stationObjActive"}}) {
        TemplateObject& station = city.AddChild(look, {0, -0.9f, 0});
        station.active = false;
        AddSprite(station, picture);
    }
    AddLabel(other, 3.6f, 0x4A6365);
    for (const TemplateObject& label : {city, other}) baking.Add(KeyOf(label.name), Template(label));
}

// Hatched wherever the nearest place belongs to the region.
ImageData DrawVeil(std::string_view region) {
    ImageData veil(1024, 640);
    veil.Paint([&](vec2 uv) {
        float own = 1e9f, foreign = 1e9f;
        for (const world::Place& place : world::TheMap().places) {
            float& nearest = place.region == region ? own : foreign;
            nearest = std::min(nearest, distance(OnMinimap(place.cell, place.position), AtUv(uv)));
        }
        const vec2 toEdge = min(uv, 1.f - uv) * WorldSize;
        const float cover = Smooth(0, 1.5f, foreign - own) * Smooth(0, 4, std::min(toEdge.x, toEdge.y));
        const float hatch = Smooth(0.6f, 1, std::sin(dot(uv, WorldSize) * 1.6f));
        return vec4(mix(Color::Hex(0x101C1F).Rgba(), Color::Hex(0x28403F).Rgba(), hatch * 0.7f) *
                    vec4(1, 1, 1, 0.78f * cover));
    });
    return veil;
}

void AddButton(TemplateObject& lock, const Region& region, std::string_view name, const char* caption, bool shown) {
    TemplateObject& button =
        lock.AddChild(Concat(region.fieldPrefix, name), AtUv(region.buttonUv, 0.05f), Euler(90, 0, 0));
    button.active = shown;
    AddSprite(button, "button", 34);
    AddTapBox(button, {34, 13});
    AddLabel(button.AddChild("Caption", {0, 0, -1}), 3.4f, 0xFBF6EA).Set("text", caption).Set("maxWidth", 29);
    AddSprite(button.AddChild("Lock", {0, 15, 0}), "lock", 13);
}

void BakeLocks(Baking& baking) {
    baking.Add(KeyOf("lock"), Drawing(Side, Side, 48, Disc("lock", "#1a2a2e", ink::Paper)));
    baking.Add(KeyOf("button"),
               Drawing(256, 96, 64, Block({0, 0}, {64, 24}, "#4a6365", 5) + Block({1, 1}, {62, 22}, ink::Slate, 4)));
    Model veils{.name = LocksKey, .layer = "Map"};
    for (const Region& region : Regions) {
        Model& veil = veils.AddMesh(Concat(region.name, "Lock"), Sheet({0, 0}, {1, 1}, VeilLevel));
        veil.material = KeyOf(veil.name);
        veil.castsShadow = false;
        baking.Add(veil.material, DrawVeil(region.name));
        baking.Add(veil.material, MaterialData{"RegionLock", "UnlitAlpha"}.SetTexture("_MainTex", veil.material));
    }
    TemplateObject locks = Describe(baking, LocksKey, veils);
    for (const Region& region : Regions) {
        TemplateObject& lock = *locks.FindBelow(Concat(region.name, "Lock"));
        AddButton(lock, region, "GetProButton", "Get Pro", true);
        AddButton(lock, region, "OpenOfficeButton", "Open office", false);
    }
    baking.Add(LocksKey, Template(locks));
}

void BakeMarkers(Baking& baking) {
    for (const Marker& marker : Markers)
        BakeMarker(baking, marker.name, Drawing(Side, Side, 48, Disc(marker.symbol, marker.ground, ink::Night)));
    BakeMarker(baking, "characterObj", Pointer(ink::Amber));
    BakeMarker(baking, "onlineCharacterObj", Pointer("#fff"));
    for (int player = 0; player < PlayerColors; player++)
        baking.Add(KeyOf(Concat("player-", player)),
                   MaterialData{"MapPlayer", "UnlitAlpha"}.Set("_Color", Color::Hex(OtherPlayers[player])));
    BakeLabels(baking);
    BakeLocks(baking);
}

RECIPE({.pack = "minimap-markers",
        .sources = WithPenSources(WithKitSources({"content/minimap", "content/world/map"})),
        .bake = BakeMarkers});

}  // namespace
}  // namespace content::minimap
