// What stands on each kind of lot. Positions count metres from its middle: to the right, and towards the street.
//
// A layout is a table and nothing else: Lots.cpp places its things and plants, Points.cpp its points, and
// surfaces/Yards.cpp draws its paving and paint. A test steers a rig through every one, so move things freely.
#pragma once

#include "content/world/plan/Cell.h"

namespace content::world {

constexpr float FenceField = 8;      // the length of a fence's model
constexpr float BedHeight = 0.14f;   // of a planted bed above the paving
constexpr float SquareAlley = 2.3f;  // from a city's square to the shops that frame it, paved like it

/// One or more in a row.
struct Row {
    Vec2 first;
    float turn = 0;  // degrees; 0 looks at the street, 90 to the right
    int count = 1;
    Vec2 step{0};

    Vec2 At(int index) const { return first + step * float(index); }
    Spot On(const Plot& plot, int index) const { return {plot.ToCell(At(index)), plot.Yaw() + turn}; }
};

/// A rectangle along the lot's sides.
struct Patch {
    Vec2 low, high;

    bool Holds(Vec2 point) const { return all(greaterThan(point, low)) && all(lessThan(point, high)); }
};

struct LotLayout {
    /// Points that missions and facilities use, under the name of their list in the place's record.
    struct Points {
        std::string_view list;
        Row row;
    };
    struct Dressing {
        std::string_view model;  // or several to choose from: "car|van"
        Row row;
        float chance = 1;
        uint32_t paint = 0;  // 0: by luck
    };
    struct Planting {
        enum class Habit { Tree, Slim, Bush, Native } habit;  // native trees are what grows there by itself
        Row row;
    };
    /// Painted bays. They reach back from the row's point.
    struct Bays {
        Row row;
        Vec2 size{4.6f, 16};
        uint32_t paint = 0xC9A63A;
    };
    /// Paving other than the lot's own. Floors don't overlap.
    struct Floor {
        enum class Kind { Concrete, Flags, Earth } kind;
        Patch patch;
        uint32_t colour = 0x84827B;
        bool roofed = false;  // no rain or snow falls on it
    };
    struct Stripe {
        enum class Kind { Solid, Dashed, Walkway, Zebra, Hatched, Drain, Rail } kind;
        Vec2 from, to;
    };
    /// On the ground, to be read by whoever looks the row's way; or on a wall that looks that way.
    struct Lettering {
        std::string text;  // "#" counts along the row, "@" is the name of the place
        Row row;
        float size;
        float up = 0;
        float width = FarAway;  // it shrinks to fit
    };

    std::optional<Floor::Kind> surface{};  // none: asphalt
    uint32_t paving = 0x55575A;
    uint32_t accent = 0;                      // 0: by luck
    std::string_view fence{}, streetFence{};  // models; none for an open lot
    uint32_t fencePaint = 0xFFFFFF;
    std::vector<float> drives{};  // metres to the right
    std::vector<Points> points{};
    std::vector<Dressing> dressing{};
    std::vector<Dressing> afloat{};
    std::vector<Patch> beds{};  // kerbed lawns
    std::vector<Planting> plantings{};
    std::vector<Floor> floors{};
    std::vector<Bays> bays{};
    std::vector<Stripe> stripes{};
    std::vector<Row> arrows{};
    std::vector<Lettering> lettering{};
    std::vector<std::vector<Vec2>> tyreMarks{};  // the corners of the ways that most rigs take

    float HeightAt(Vec2 point) const;

    /// Paves and fences it in the manner of the place's country (YardStyles.cpp).
    void BuildAsIn(const Place& place);

    /// Paves it like the stations of a special road, and lays a row of their goods there (Stations.cpp).
    void PaveForGoods(const Place& road, const Row& goods);

    /// Groups that several layouts have.
    void AddNameBoard(Vec2 place, float turn, std::string_view business);
    void AddCarPark(Row row);
    /// A king pin's point between two walls that leave this much room, with a third wall behind.
    void AddWalledBay(std::string_view list, Vec2 place, float turn, float room);
    /// A king pin's point between two neighbours, whose middles stand `pitch` away and `behind` further back.
    void AddFlankedBay(std::string_view list, Vec2 place, float turn, Dressing neighbour, float pitch, float behind);
};

template <class Entry>
void Append(std::vector<Entry>& list, const std::vector<Entry>& more) {
    list.insert(list.end(), more.begin(), more.end());
}

using Habit = LotLayout::Planting::Habit;
using FloorKind = LotLayout::Floor::Kind;
using StripeKind = LotLayout::Stripe::Kind;

LotLayout LayoutOf(const Lot& lot);

/// The straight runs of a lot's fence, from one end to the other; those along the street come first.
struct FenceRun {
    Vec2 from, to;
    bool alongStreet;
};
std::vector<FenceRun> FenceRunsOf(const Lot& lot);

/// The main road that one reaches by driving straight out of a lot.
std::optional<NearWay> StreetBefore(const RoadNet& roads, const Plot& plot, float right);

/// The layouts.
LotLayout DepotLayout(const Place& place);  // Depots.cpp
LotLayout PoliceLayout();
LotLayout CargoYardLayout(const Place& place);  // CargoYards.cpp
LotLayout VillageYardLayout(const Place& place);
LotLayout ServicesLayout();  // Services.cpp
LotLayout VillageServicesLayout();
LotLayout ServiceAreaLayout();
LotLayout LayByLayout(const Place& land, int luck);      // LayBys.cpp
LotLayout QuayLayout();                                  // Quays.cpp
LotLayout StationLayout(const Place& road, int number);  // Stations.cpp

}  // namespace content::world
