// What stands on each kind of lot. Positions count metres from its middle: to the right, and towards the street.
#pragma once

#include "content/world/plan/Cell.h"

namespace content::world {

/// One or more in a row.
struct Row {
    Vec2 first;
    float turn = 0;  // degrees; 0 looks at the street, 90 to the right
    int count = 1;
    Vec2 step{0};

    Spot On(const Plot& plot, int index) const { return {plot.ToCell(first + step * float(index)), plot.Yaw() + turn}; }
};

struct LotLayout {
    /// Points that missions and facilities use, under the name of their list in the place's record.
    struct Points {
        std::string_view list;
        Row row;
    };
    struct Dressing {
        std::string_view model;
        Row row;
        float chance = 1;
    };
    /// Painted bays. They reach back from the row's point, which is where a trailer's king pin stands.
    struct Bays {
        Row row;
        Vec2 size{4.6f, 16};
    };

    uint32_t paving = 0x55575A;
    bool fenced = false;
    std::vector<float> drives{};  // metres to the right
    std::vector<Points> points{};
    std::vector<Dressing> dressing{};
    std::vector<Bays> bays{};
    std::vector<Bays> aprons{};  // of pale concrete, measured like bays
    std::vector<Row> arrows{};   // painted, to show the way through
};

const LotLayout& LayoutOf(LotKind kind);

}  // namespace content::world
