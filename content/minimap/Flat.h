// The pieces that the things on the miniature world are made of. All are seen through whatever lies before them.
#pragma once

#include "content/emblems/Pen.h"
#include "content/minimap/Sheets.h"
#include "content/tables/Layers.h"

namespace content::minimap {

inline constexpr int IconSide = 128;

// Pictures for AddSprite are baked under this same key: "chart" becomes "map/chart".
inline std::string KeyOf(std::string_view name) { return Concat("map/", name); }

// The dark disc is laid first and the smaller ground over it, which leaves a rim of 2.5 of the
// drawing's 48 units around the symbol.
inline ImageData IconDisc(std::string_view symbol, std::string_view ground, std::string_view color) {
    constexpr vec2 Middle{24, 24};
    return Drawing(IconSide, IconSide, 48,
                   Dot(Middle, 23, ink::Night) + Dot(Middle, 20.5f, ground) + Symbol(symbol, Middle, 27, color));
}

// Takes the picture's name without "map/". It also moves the whole object to the map's layer, and
// hands back the component so that callers can set more.
inline TemplateComponent& AddSprite(TemplateObject& object, std::string_view picture, float width) {
    object.layer = Layer::Map;
    return object.Add("SpriteRenderer")
        .SetKey<ImageData>("sprite", KeyOf(picture))
        .Set("size", vec2(width, 0))
        .Set("overAll", true);
}

// Puts the object on the map's layer as well. The text itself is left for the caller to set.
inline TemplateComponent& AddLabel(TemplateObject& object, float height, uint32_t color) {
    object.layer = Layer::Map;
    return object.Add("WorldText")
        .Set("height", height)
        .Set("color", Color::Hex(color))
        .Set("outline", Color::Hex(0x0A1315))
        .Set("overAll", true);
}

inline TemplateComponent& AddTapBox(TemplateObject& object, Vec3 size) {
    return object.Add("BoxCollider").Set("size", size);
}

void BakeLocks(Baking& baking);

}  // namespace content::minimap
