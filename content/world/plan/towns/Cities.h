// What each city is known by: its landmarks and its skyline. A landmark is one of some forty forms in a city's own
// stone, size and roofs.
#pragma once

#include <string>
#include <vector>

#include "content/world/plan/Plane.h"
#include "content/world/plan/towns/Styles.h"

namespace content::world {

/// The comments say what `count` counts.
enum class Form {
    Church,
    Cathedral,    // towers; none gives a front of pinnacles
    Basilica,     // bell towers
    OnionChurch,  // domes round the middle one
    DomedMosque,  // minarets, as in all mosques
    PortalMosque,
    CourtMosque,
    TentMosque,
    SpiralTower,

    ClockGate,
    Parliament,  // towers
    Capitol,     // small domes on its wings
    Campanile,
    Chateau,
    Castle,  // towers
    RoundTower,
    ColumnGate,
    TriumphalArch,
    Temple,  // 0 a ruin, 1 whole
    Arena,
    Obelisk,  // how many
    VictoryColumn,
    Statue,
    Pyramids,
    RockTemple,
    RockChimneys,

    Windmill,
    Lighthouse,
    GrainElevator,
    Mill,  // chimneys
    Wheel,
    Stadium,
    GreatArch,
    SplayedArch,
    LatticeTower,
    BallTower,  // balls
    PodTower,
    TieredTower,  // pairs of wings
    Needle,
    Splinter,
    Bullet,
    Twisted,
    TwinSails,
    Keyhole,
    Stack,
};

/// What ends a tower or a drum.
enum class Cap { Flat, Battlements, Pyramid, Flared, Cone, Spire, Baroque, Dome, Shallow, Pointed, Onion };

constexpr uint32_t Gilded = 0xD0A438;  // a roof of this colour shines

struct Landmark {
    Form form;
    uint32_t stone, roof;
    float height;  // of its main tower or drum, without the cap
    Cap cap = Cap::Flat;
    int count = 1;
    std::string name{};  // of its model
};

/// No landmark reaches further from its middle, but for what is high above the street.
constexpr Vec2 LandmarkHalf{32, 23};

enum class Skyline { Low, Modest, High, Soaring };

struct City {
    std::string_view id;
    Skyline skyline;
    std::vector<Landmark> landmarks;  // the best known first
};

const std::vector<City>& Cities();
/// Throws std::runtime_error for a city that the table lacks.
const City& CityNamed(std::string_view id);

/// They are built in the placed thing's paint, and fit a square of 36 by 30 m.
const std::vector<Landmark>& VillageLandmarks();
const Landmark& LandmarkOfVillage(const Place& village);

}  // namespace content::world
