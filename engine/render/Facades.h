// How a vertex of Made::Facade, Curtain or Shop tells shaders/Facades.glsl what kind of wall to draw.
//
// Its uv counts windows and storeys. Whole multiples of FacadeCodeStep on top of that name the masonry (in u) and the
// opening (in v). A wall whose uv is the same at all its corners has no windows.
#pragma once

#include "engine/object/Maths.h"

namespace engine {

/// In the order of the shader's table.
enum class Opening {
    Usual,  // a casement, a pane of a curtain wall or a shop window, by what the wall is made of
    Casement,
    Shuttered,
    Railed,  // reaches to the floor, behind an iron rail
    RailedAndShuttered,
    Sash,
    Round,
    Pointed,
    Ribbon,
    Loggia,
    Strips,  // upright bands between piers
    Slit,
    Arch,  // without glass
    PointedArch,
    Pane,
    ShopWindow,  // these two show any of the next three
    ShopArch,
    Shelves,
    Dummies,
    Tables,
    Bouquets,
};

enum class Masonry { Smooth = 1, Bricks, Boards, Ashlar };

constexpr float FacadeCodeStep = 256;

constexpr float CodeOf(Opening opening) { return float(opening) * FacadeCodeStep; }
constexpr float CodeOf(Masonry masonry, bool floodlit) { return float(2 * int(masonry) + floodlit) * FacadeCodeStep; }

inline bool HasFacadeCode(Vec2 uv) { return uv.x > FacadeCodeStep / 2 || uv.y > FacadeCodeStep / 2; }

}  // namespace engine
