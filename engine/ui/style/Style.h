// How one element is laid out and drawn, once all rules have been applied. Properties.cpp names each field for XML.
#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/object/Maths.h"

namespace engine {

class FontFamily;

/// Canvas units, a share of the parent, and a multiple of the side margin that keeps clear of the device's cut-out.
struct Length {
    float units = 0;
    float share = 0;
    float safe = 0;
    bool set = false;

    static Length Units(float units) { return {.units = units, .set = true}; }
    static Length Share(float share) { return {.share = share, .set = true}; }

    float Of(float whole, float safeMargin) const { return units + share * whole + safe * safeMargin; }
    bool operator==(const Length&) const = default;
};

struct Sides {
    float top = 0;
    float right = 0;
    float bottom = 0;
    float left = 0;

    float Across() const { return left + right; }
    float Down() const { return top + bottom; }
    bool operator==(const Sides&) const = default;
};

enum class Flow : uint8_t { Free, Row, Column, Grid };
enum class Align : uint8_t { Auto, Start, Center, End, Stretch, Between };

struct BoxStyle {
    Flow flow = Flow::Free;
    Align align = Align::Auto;  // of the children, across the flow
    Align alignSelf = Align::Auto;
    Align justify = Align::Start;  // of the children, along the flow
    bool visible = true;           // false: takes no room either
    Length width, height, minWidth, maxWidth, minHeight, maxHeight;
    Length left, right, top, bottom;  // any of these takes the element out of the flow
    Length x, y;                      // where its pivot stands; likewise
    Vec2 pivot{0.5f};                 // share of its size, from the top left
    Sides padding, margin;
    Vec2 gap{0};
    float grow = 0;
    bool shrink = true;  // gives way in a row that is too narrow, unless it has a width
    float aspect = 0;    // width / height
    int columns = 1;
    float cellWidth = 0;  // grid: as many columns as fit

    bool IsAnchored() const { return left.set || right.set || top.set || bottom.set || x.set || y.set; }
    bool operator==(const BoxStyle&) const = default;
};

/// The colours of a gradient. Made once for each distinct value and kept.
struct Ramp {
    struct Stop {
        Color color;
        float at;
        bool operator==(const Stop&) const = default;
    };
    std::vector<Stop> stops;
};

struct BoxFill {
    enum class Kind : uint8_t { None, Solid, Linear, Radial, Stripes };
    Kind kind = Kind::None;
    bool takesTextColor = false;
    Color color{1, 1, 1, 1};
    const Ramp* ramp = nullptr;
    float angle = 180;  // degrees clockwise from "towards the top"
    float period = 0;   // of stripes

    bool operator==(const BoxFill&) const = default;
};

struct BoxShadow {
    Vec2 offset{0};
    float blur = 0;
    float spread = 0;
    Color color{0, 0, 0, 0};
    bool inset = false;
    bool takesTextColor = false;

    bool operator==(const BoxShadow&) const = default;
};

/// The first one lies on top.
struct Shadows {
    std::array<BoxShadow, 5> all;
    int count = 0;

    bool operator==(const Shadows&) const = default;
};

/// Two round holes punched into opposite edges, `at` units from the right edge or from the bottom.
struct Notches {
    float radius = 0;
    float at = 0;
    bool fromBottom = false;

    bool operator==(const Notches&) const = default;
};

enum class BoxOutline : uint8_t { Box, Hexagon };
enum class TouchRule : uint8_t { Auto, Block, Through, None };
enum class PictureFit : uint8_t { Cover, Contain, Stretch };

struct LookStyle {
    BoxFill background;
    Shadows shadows;
    BoxShadow edge;  // a line inside the outline
    Vec4 radius{0};  // top left, top right, bottom right, bottom left
    BoxOutline outline = BoxOutline::Box;
    Notches notches;
    float opacity = 1;
    float brightness = 1;
    Vec2 offset{0};  // moves the picture, not the room it takes
    Vec2 scale{1};
    float rotate = 0;  // degrees clockwise
    bool clip = false;
    Sides fade;  // clipped children fade out towards these edges
    TouchRule touch = TouchRule::Auto;
    float touchMargin = 0;
    PictureFit fit = PictureFit::Cover;
    Vec2 focus{0.5f};  // the part of a cropped picture that stays

    bool operator==(const LookStyle&) const = default;
};

/// What children take over from their parent.
struct TextStyle {
    Color color{1, 1, 1, 1};
    const FontFamily* font = nullptr;
    float size = 28;
    float lineHeight = 1.2f;  // times the size
    float tracking = 0;       // ems
    bool capitals = false;
    bool tabular = false;
    Align align = Align::Auto;
    int lines = 0;       // 0: any number
    float smallest = 1;  // how far it shrinks before it wraps or is cut
    float strokeWidth = 0;
    Color strokeColor{0, 0, 0, 0};
    bool mirror = true;    // follows a language that is written right to left
    float transition = 0;  // seconds from one look to the next

    bool operator==(const TextStyle&) const = default;
};

struct Style {
    BoxStyle box;
    LookStyle look;
    TextStyle text;

    bool operator==(const Style&) const = default;
};

}  // namespace engine
