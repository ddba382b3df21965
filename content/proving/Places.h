// Where things lie on the proving ground. The game reads this without linking the recipe.
//
//              ___________________
//     uneven  /     town corner   \   hill of 8 %
//     road,  |        |___         |
//     kerbs  |        |   slalom   |
//            |______yard____|______|
//             \___________________/  oval
#pragma once

#include "engine/object/Maths.h"

namespace content::proving {

inline constexpr const char* GroundKey = "ProvingGround";

/// Of the level ground's asphalt.
inline constexpr float Level = 10;

struct Place {
    engine::Vec3 Position() const { return {x, Level + rise, z}; }
    engine::Quat Rotation() const { return engine::Euler(0, heading, 0); }

    float x, z;
    float heading = 0;
    float rise = 0;
};

inline constexpr Place TruckStart{-62, -66};

// Below a trailer's king pin
inline constexpr Place TrailerStart{-62, -82};
inline constexpr Place ReverseBay{-33.6f, -115};
inline constexpr Place PerpendicularBay{-2, -98, -90};
inline constexpr Place OpenBay{-30, -48};

// Where a lap of each part begins
inline constexpr Place OvalStart{-88.2f, 60};
inline constexpr Place SlalomStart{45, -45};
inline constexpr Place TownStart{-28.2f, 28};
inline constexpr Place HillFoot{151.8f, -135};
inline constexpr Place UnevenStart{-150, -110};
inline constexpr Place KerbStart{-150, 52};

}  // namespace content::proving
