// The names on the miniature world. Each takes the first free side of its dot, or stays away while there is none.
#pragma once

#include "game/map/MapLayout.h"
#include "game/map/MapSight.h"
#include "records/catalogue/Places.h"

namespace engine {
class WorldText;
}

namespace game {

class MapLabel;

class MapLabels {
public:
    /// Earlier kinds choose their side first.
    enum class Kind { City, SpecialRoad, Village };

    /// A label in the picture.
    struct Seen {
        MapLabel* label;
        Vec2 place;
        float unit;
    };

    /// Takes over an instance of the label's template.
    void Add(Object& label, Kind kind, std::string placeId);
    /// Of a city beyond the edge: it keeps its place, and gives way to all others.
    void AddFar(WorldText& name);
    void Dim(const std::function<bool(CityType)>& isDimmed);
    bool IsEmpty() const { return labels.empty(); }

    /// Scales and turns them, too. `taken` is what no name may cover; the places in `signposted` have their name on a
    /// sign. Capital letters become at least as high as `legible`, in heights of the picture.
    void Arrange(const MapSight& sight, const MapScales& scales, std::vector<Area>& taken,
                 std::span<const std::string> signposted, float legible);

private:
    struct Entry {
        Ref<MapLabel> label;
        Kind kind;
        std::string placeId;
    };

    std::vector<Entry> labels;
    std::vector<Ref<WorldText>> farNames;
    std::vector<Seen> named;  // of one Arrange; kept for its memory
};

/// A dot with a name beside it.
class MapLabel final : public Component {
public:
    /// What the name would cover on that side, so far from the middle of the dot; in the label's own units.
    Area NameAt(Vec2 side, float gap) const;
    /// The tap box follows.
    void PutName(Vec2 side, float gap);
    void HideName();
    /// Larger while it is lit as the home city.
    float DotRadius() const;
    /// To the right, unless the template knows better for its city.
    Vec2 BestSide() const;

    float dotRadius = 0;
    Color usualColor, dimmedColor;  // of the name
    std::vector<CityType> left, above, below;
    Ref<WorldText> name;
    std::optional<Vec2> side;  // that the name has now
    FIELDS(MapLabel, dotRadius, usualColor, dimmedColor, left, above, below, name)

private:
    void FitTapBox(const Area& covered);
};

}  // namespace game
