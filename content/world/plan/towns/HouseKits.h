// The few houses from which all towns are built; each one that is placed gets its own colours.
#pragma once

#include <string>
#include <vector>

#include "content/world/plan/country/Biomes.h"

namespace content::world {

enum class HouseUse { Home, Shop, Terrace, Tower, Hall, Barn };

enum class Roof {
    Gable,       // eaves to the street
    FrontGable,  // gable to the street, under a roof that juts out
    Stepped,     // gable to the street, rising above the roof
    Hip,
    Mansard,
    Flat,
    Dome,
};

/// What a house wears, as bits.
enum Trim : unsigned { Shutters = 1, Balconies = 2, Arcade = 4, Dormers = 8, Porch = 16, Timber = 32, RoofTanks = 64 };

struct HouseKit {
    std::string name;  // of its model
    Architecture architecture;
    HouseUse use;
    float width, depth;  // its front lies on z = 0 and looks along z
    int floors;
    Roof roof;
    unsigned trim;
};

const std::vector<HouseKit>& HouseKits();
std::vector<const HouseKit*> HouseKitsFor(Architecture architecture, HouseUse use);

/// Each has a model "shop NAME": a sign and an awning, 8 m wide, in the placed thing's paint.
constexpr std::string_view ShopNames[] = {"BAKERY", "CAFE",   "PHARMACY", "BOOKS",  "FLOWERS", "BUTCHER", "HOTEL",
                                          "BANK",   "GROCER", "PIZZA",    "SHOES",  "BARBER",  "TOYS",    "WATCHES",
                                          "MUSIC",  "TAILOR", "HARDWARE", "BISTRO", "CYCLES",  "OPTICIAN"};

}  // namespace content::world
