// All ways of a cell, their junctions, and the one question that everything else asks: which roads are near here?
#pragma once

#include <deque>
#include <optional>

#include "content/world/plan/roads/Way.h"

namespace content::world {

/// Where a point lies, seen from a way.
struct NearWay {
    int way = NoWay;
    float along = 0;
    float aside = 0;   // metres to the right of the middle
    float edge = 0;    // metres beyond the asphalt; negative on it
    float height = 0;  // of the surface, carried on sideways
    Sample sample;
};

/// Every junction is made of these: the surface between two round corners where one way opens into another's side.
struct Mouth {
    int way = NoWay, end = 0;
    int target = NoWay, side = Right;
    float along = 0;  // on the target
    Vec3 middle{0};
    float radius = 0;
    bool town = false;
    bool signals = false;
    /// The left and the right edge, seen from the target. They begin under its asphalt and end where the way begins.
    std::array<std::vector<Vec3>, 2> edges;
    /// From the beginning of the left edge to that of the right one, under the target's asphalt and round its bend.
    std::vector<Vec3> base;
    /// What kerb or verge follows of each, beginning a little before it.
    std::array<std::vector<Vec3>, 2> rims;

    bool Covers(Vec2 point) const;
};

class RoadNet {
public:
    static constexpr float Sight = 88;  // questions are answered for ways whose edge is at most this far away

    std::deque<Way> ways;  // references stay good while it grows
    std::vector<Mouth> mouths;

    struct Filter {
        int except = NoWay;
        bool mainOnly = false;
    };
    struct Found {
        std::array<NearWay, 16> ways;
        size_t count = 0;

        const NearWay* begin() const { return ways.data(); }
        const NearWay* end() const { return ways.data() + count; }
    };

    Found Near(Vec2 point, float reach, Filter filter) const;
    std::optional<NearWay> Nearest(Vec2 point, float reach, Filter filter) const;
    std::optional<NearWay> Nearest(Vec2 point, float reach = Sight) const { return Nearest(point, reach, {}); }
    std::optional<NearWay> NearestMain(Vec2 point) const { return Nearest(point, Sight, {.mainOnly = true}); }
    /// In a mouth, or less than `margin` beyond the edge of a way.
    bool IsPaved(Vec2 point, float margin = 0) const;
    /// In a mouth, or where whoever turns there cuts its corners.
    bool IsAtCorner(const Plot& plot) const;
    const std::vector<uint16_t>& MouthsNear(Vec2 point) const { return mouthBuckets.At(point); }

    /// Adds a side way whose ends may open into others, and answers its number.
    int Add(WayKind kind, std::span<const Vec3> points, int firstOpensInto, int lastOpensInto);
    /// Lays the end of a way into the plane of the other one.
    void Join(int way, int end, int target);
    /// Makes a way known to the questions above, once it has its final line.
    void Index(int way);
    /// Once all ways are there (Mouths.cpp).
    void OpenMouths();

private:
    struct Entry {
        Vec2 position;
        uint16_t way, sample;
    };

    Buckets<Entry> buckets;
    Buckets<uint16_t> mouthBuckets;
};

}  // namespace content::world
