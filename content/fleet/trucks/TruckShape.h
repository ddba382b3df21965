// The numbers from which a truck is built. A new truck is one row in TruckShapes.cpp that lists what differs.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

namespace content {

enum class Body { CabOver, Aero, Classic };
// How dear it looks: bare plastic gives way to paint, satin and chrome.
enum class Grade { Work, Fleet, Premium, Flagship };
// The face of a cab-over: two grilles, lamps high up beside a slim one, or a single tall one of some outline.
enum class Front { Split, Band, Shield, Hexagon, Funnel, Tower };
enum class Grille { Bars, Columns, Mesh, Wings, Blocks, Closed };
enum class HeadLamp { Slant, Block, Slim, Round, Tower, Hook };
enum class SideWindow { Square, Wedge, Dipped, Kicked };  // how the lower edge of the door's window runs
enum class Flank { Plain, Wrapped, Quarter };             // the dark glass behind it
enum class DoorCut { Square, Arched, Leaning };           // how the door's rear edge runs
enum class Entry { Open, Ladder, Covered, Hidden };       // the last two: the door reaches down over one step or both
enum class Crown { Plain, Deflector, Sign, Skylight, Spots, LampBar };  // what is over the windscreen
enum class TailLamp { Blocks, Round, Strip, Hook };
enum class Tank { Round, Boxed, Skirt };
enum class Livery { Band, Sweep, Skirt, Roof, Cap, Slashes, Coachline, Racing };
enum class Cabin { Work, Modern, Lounge, Classic, Racing };
enum class Trim { Slate, Sand, Tan, Wine, Navy, Ivory };

// Metres. The origin is the ground below the front axle.
struct CabShape {
    float front = 1.38f;  // z of the windscreen's foot
    float length = 2.25f;
    float half = 1.24f;
    float roof = 3.70f;
    float lean = 0.20f;    // how far the windscreen's top lies behind its foot
    float brow = 0.75f;    // how far the roof's top lies behind the windscreen's top
    float bow = 0.09f;     // curve of the front seen from above
    float corner = 0.22f;  // radius of the front corners
    float sill = 1.82f;    // heights of the windscreen
    float top = 2.72f;
};

struct BonnetShape {
    float length = 0;
    float top = 1.85f;
    float drop = 0.3f;    // how much lower it is at the nose
    float taper = 0.35f;  // share of its width that it loses towards the nose
};

struct FaceShape {
    Front front = Front::Split;
    Grille grille = Grille::Bars;
    int bars = 5;
    float top = 1.58f;     // of the grille
    float wide = 0.80f;    // half its width at the top
    float narrow = 0.74f;  // and at the bottom
    bool chrome = false;
    bool mask = false;  // a dark band across the face behind the grille
    HeadLamp lamps = HeadLamp::Slant;
    bool darkBumper = false;
};

struct FrameShape {
    int rearAxles = 1;
    float wheelbase = 3.7f;
    Tank tank = Tank::Boxed;
    TailLamp lamps = TailLamp::Blocks;
    uint32_t color = 0x3B3F46;
};

struct SideShape {
    SideWindow window = SideWindow::Square;
    Flank flank = Flank::Plain;
    DoorCut door = DoorCut::Square;
    Entry entry = Entry::Open;
};

struct TruckExtras {
    Crown crown = Crown::Plain;
    bool visor = true;
    bool stacks = false;
    bool horns = false;
    bool wing = false;
};

struct TruckStyle {
    uint32_t paint;  // for its pictures: the colour of the PaintId that it is sold with (trucks.csv)
    uint32_t accent;
    Livery livery;
    Cabin cabin;
    Trim trim;
};

struct TruckShape {
    std::string_view id;
    std::string_view maker;
    std::string_view model;  // as written on the door: an invented word, never a type number
    Grade grade;
    Body body = Body::CabOver;
    CabShape cab{};
    BonnetShape bonnet{};
    FaceShape face{};
    SideShape side{};
    FrameShape frame{};
    TruckExtras extras{};
    TruckStyle style;
};

std::span<const TruckShape> TruckShapes();
const TruckShape& TruckShapeOf(std::string_view id);  // throws for an id that has none

}  // namespace content
