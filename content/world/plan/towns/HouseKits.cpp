#include "content/world/plan/towns/HouseKits.h"

namespace content::world {
namespace {

using enum Architecture;
using enum HouseUse;
using enum Roof;

struct Family {
    Architecture architecture;
    HouseUse use;  // each shop house also comes as a terrace house without the shop
    float width, depth;
    int floors;
    Roof roof;
    unsigned trim = 0;
};

// clang-format off
constexpr Family Families[] = {
    {Central, Home, 9, 9, 1, Gable, Dormers},
    {Central, Home, 11, 9, 2, Gable, Shutters},
    {Central, Home, 10, 10, 2, Hip, Balconies},
    {Central, Home, 9, 11, 1, FrontGable, Shutters},
    {Central, Shop, 12, 12, 3, Gable, Dormers},
    {Central, Shop, 15, 12, 4, Gable, Balconies},
    {Central, Shop, 18, 13, 5, Hip, Balconies | Dormers},
    {Central, Shop, 16, 13, 4, Flat},
    {Central, Shop, 10, 13, 3, FrontGable, Shutters},

    {Alpine, Home, 11, 12, 2, FrontGable, Shutters | Balconies | Timber},
    {Alpine, Home, 13, 14, 3, FrontGable, Shutters | Balconies | Timber},
    {Alpine, Home, 9, 10, 2, FrontGable, Shutters},
    {Alpine, Home, 12, 10, 2, Hip, Shutters | Dormers},
    {Alpine, Shop, 11, 13, 4, Gable, Shutters | Arcade | Dormers},
    {Alpine, Shop, 14, 13, 4, Gable, Arcade | Dormers | Balconies},
    {Alpine, Shop, 10, 13, 3, Gable, Shutters | Dormers},
    {Alpine, Shop, 16, 13, 5, Mansard, Shutters | Arcade | Dormers},
    {Alpine, Shop, 11, 13, 3, FrontGable, Shutters | Balconies},

    {Gabled, Home, 8, 11, 1, FrontGable, Shutters},
    {Gabled, Home, 12, 9, 2, Gable, Dormers},
    {Gabled, Home, 8, 10, 2, Stepped},
    {Gabled, Shop, 8.5f, 13, 4, Stepped},
    {Gabled, Shop, 9, 13, 3, Stepped, Shutters},
    {Gabled, Shop, 9.5f, 13, 5, Stepped},
    {Gabled, Shop, 14, 12, 3, Gable, Dormers},
    {Gabled, Shop, 12, 12, 4, Mansard, Dormers},

    {French, Home, 12, 9, 1, Gable, Shutters | Dormers},
    {French, Home, 11, 10, 2, Hip, Shutters},
    {French, Home, 10, 10, 2, Mansard, Shutters | Dormers},
    {French, Shop, 16, 13, 5, Mansard, Balconies | Dormers},
    {French, Shop, 20, 13, 6, Mansard, Balconies | Dormers},
    {French, Shop, 12, 12, 4, Mansard, Shutters | Dormers},
    {French, Shop, 11, 12, 3, Gable, Shutters},

    {Southern, Home, 11, 9, 1, Hip, Shutters | Porch},
    {Southern, Home, 10, 10, 2, Hip, Shutters | Balconies},
    {Southern, Home, 10, 9, 2, Flat, Shutters | RoofTanks},
    {Southern, Shop, 12, 12, 3, Hip, Shutters | Balconies},
    {Southern, Shop, 16, 13, 4, Hip, Shutters | Arcade},
    {Southern, Shop, 14, 12, 5, Flat, Balconies | RoofTanks},
    {Southern, Shop, 10, 12, 4, Gable, Shutters},

    {Oriental, Home, 11, 10, 1, Flat, RoofTanks},
    {Oriental, Home, 10, 9, 2, Flat, Balconies | RoofTanks},
    {Oriental, Home, 9, 9, 1, Dome, Shutters},
    {Oriental, Shop, 12, 12, 2, Flat, Arcade | RoofTanks},
    {Oriental, Shop, 14, 12, 3, Flat, Balconies | RoofTanks},
    {Oriental, Shop, 16, 13, 5, Flat, Balconies | RoofTanks},
    {Oriental, Shop, 12, 12, 3, Dome, Arcade | Shutters},

    {American, Home, 13, 9, 1, Hip, Porch},
    {American, Home, 9, 11, 2, FrontGable, Porch | Shutters},
    {American, Home, 12, 9, 2, Gable, Porch | Dormers},
    {American, Shop, 12, 14, 2, Flat},
    {American, Shop, 14, 14, 4, Flat, RoofTanks},
    {American, Shop, 18, 14, 6, Flat, Balconies | RoofTanks},
    {American, Shop, 10, 14, 3, Flat, Balconies},
};

// These are the same everywhere.
constexpr Family Common[] = {
    {Central, Tower, 24, 18, 8, Flat, Balconies},
    {Central, Tower, 26, 20, 12, Flat},
    {Central, Tower, 22, 22, 17, Flat},
    {Central, Tower, 24, 24, 24, Flat},
    {Central, Tower, 26, 26, 34, Flat},
    {Central, Hall, 34, 36, 2, Flat},
    {Central, Hall, 44, 28, 2, Flat},
    {Central, Barn, 22, 12, 1, Gable, Timber},
    {Central, Barn, 12, 20, 1, FrontGable, Timber},
};
// clang-format on

std::vector<HouseKit> MakeKits() {
    std::vector<HouseKit> kits;
    const auto add = [&](const Family& row, HouseUse use) {
        kits.push_back({"house " + std::to_string(kits.size()), row.architecture, use, row.width, row.depth, row.floors,
                        row.roof, row.trim});
    };
    for (const Family& row : Families) {
        add(row, row.use);
        if (row.use == Shop) add(row, Terrace);
    }
    for (const Family& row : Common) add(row, row.use);
    return kits;
}

}  // namespace

const std::vector<HouseKit>& HouseKits() {
    static const std::vector<HouseKit> kits = MakeKits();
    return kits;
}

std::vector<const HouseKit*> HouseKitsFor(Architecture architecture, HouseUse use) {
    std::vector<const HouseKit*> kits;
    for (const HouseKit& kit : HouseKits()) {
        if (kit.use == use && (use >= Tower || kit.architecture == architecture)) kits.push_back(&kit);
    }
    return kits;
}

}  // namespace content::world
