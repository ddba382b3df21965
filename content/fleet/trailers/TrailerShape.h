// What a trailer is made of: one of a few bodies, its colours and lettering, and a load. Drawn with the ground at y = 0
// and the king pin over the origin.
#pragma once

#include "content/fleet/trailers/Emblems.h"
#include "content/kit/Trimmings.h"

namespace content {

enum class TrailerBody {
    Box,
    Cooler,
    Curtain,
    Container,
    Livestock,
    Tank,
    RibbedTank,
    ColdTank,
    Silo,
    Tipper,
    Flatbed,
    Stakes,
    CarCarrier,
    LowLoader
};

inline constexpr float TrailerFront = 1.3f;
inline constexpr float DeckHeight = 1.30f;
inline constexpr float LowDeckHeight = 1.12f;
inline constexpr float UpperDeckHeight = 2.88f;  // of a car carrier
inline constexpr float TipperRim = 2.85f;
inline constexpr uint32_t PolishedSteel = 0xDCE0E4;  // a tank of this colour is left unpainted

// z of a body's end and axles, and where its weight lies.
struct RunningGear {
    float rear;
    std::vector<float> axles;
    vec2 centerOfMass;  // z, y
};
RunningGear RunningGearOf(TrailerBody body);

struct TrailerShape {
    std::string_view id;
    TrailerBody body;
    uint32_t color;
    uint32_t accent = 0xF2F2EE;
    std::string_view title = {};
    std::string_view motto = {};
    Emblem emblem = Emblem::None;
    // Draws with the origin on the deck, in the middle of the room for loads.
    void (*load)(Mesh&) = nullptr;
    int hazard = 0;  // the number on its orange warning plates
};

const TrailerShape& TrailerShapeOf(std::string_view id);  // throws for an id that has none

Mesh BuildTrailerBody(const TrailerShape& shape);  // all above the frame
Mesh BuildVan(const TrailerShape& shape);          // those of them with rear doors
Mesh BuildVessel(const TrailerShape& shape);       // tanks and silos
// Its title with the motto below, as large as the room allows.
void AddLettering(Mesh& mesh, const TrailerShape& shape, const Look& ink, const Surface& wall, vec2 center, vec2 room);
vec3 LoadPlace(TrailerBody body);

}  // namespace content
