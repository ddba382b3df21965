// The houses and shop fronts from which all towns are built; each one that is placed gets its own colours.
#pragma once

#include <string>
#include <vector>

#include "content/world/plan/towns/Styles.h"
#include "engine/render/Facades.h"

namespace content::world {

using engine::Masonry;
using engine::Opening;

/// From Flats on they are the same in all countries.
enum class HouseUse { Home, Shop, Terrace, Flats, Tower, Hall, Mall, Barn };

enum class Roof {
    Gable,       // eaves to the street
    FrontGable,  // gable to the street, under a roof that juts out
    Stepped,     // gable to the street, rising above the roof
    Bell,        // likewise, with curved shoulders
    Hip,
    Mansard,
    Flat,
    Crenellated,
    Dome,
    SetBack,  // these four crown towers
    Slanted,
    Pointed,
    Round,
};

/// What a house wears, as bits.
enum Trim : unsigned {
    Balconies = 1 << 0,
    Arcade = 1 << 1,
    Dormers = 1 << 2,
    Porch = 1 << 3,
    Timber = 1 << 4,  // upper floors of dark wood
    RoofTanks = 1 << 5,
    Oriel = 1 << 6,  // a bay before the upper floors
    Bays = 1 << 7,   // bay windows from the ground up
    FireEscape = 1 << 8,
    HalfTimber = 1 << 9,
    Geraniums = 1 << 10,
    Pediment = 1 << 11,
    Fins = 1 << 12,  // an upright blade and shades over the windows
    WindTower = 1 << 13,
    Garage = 1 << 14,
};

struct HouseKit {
    Architecture architecture;
    HouseUse use;
    float width, depth;  // its front lies on z = 0 and looks along z
    int floors;
    Roof roof;
    Opening opening = Opening::Casement;
    Masonry masonry = Masonry::Smooth;
    unsigned trim = 0;
    std::string name{};  // of its model
};

const std::vector<HouseKit>& HouseKits();
std::vector<const HouseKit*> HouseKitsFor(Architecture architecture, HouseUse use);

enum class Trade { Baker, Cafe, Chemist, Books, Flowers, Grocer, Hotel, Restaurant, Clothes, Hardware };
constexpr int Trades = 10;
constexpr float ShopFrontWidth = 6.8f, AwningDepth = 1.4f;

constexpr bool HasAwning(Trade trade) {
    using enum Trade;
    return trade == Baker || trade == Cafe || trade == Restaurant || trade == Grocer || trade == Flowers;
}

/// The words over a shop.
std::string_view ShopSign(Tongue tongue, Trade trade);
/// What stands over the gate of a yard.
std::string_view ExitSign(Tongue tongue);
/// Whose trailers are seen there.
std::string_view Haulier(Tongue tongue);
/// His name alone, for the sides of a box trailer at the same spot.
inline std::string HaulierModel(Tongue tongue) { return "haulier " + std::string(Haulier(tongue)); }
/// Its model is a front with sign, windows and awning in the placed thing's paint, to stand against a house.
inline std::string ShopModel(Tongue tongue, Trade trade) { return "shop " + std::string(ShopSign(tongue, trade)); }

}  // namespace content::world
