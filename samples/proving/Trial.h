// What driving trials are made of: a stretch of ground, a rig on it, and figures with their bounds.
#pragma once

#include "content/fleet/Rows.h"
#include "samples/proving/RigDriver.h"

namespace game::trials {

inline constexpr content::TruckRow HeavyTruck = content::TruckRows[0];
inline constexpr content::TruckRow LightTruck = content::TruckRows[3];
/// A box on three axles, and a low loader.
inline constexpr content::TrailerRow BoxTrailer{content::TrailerRows[11].id, 15000, 1};
inline constexpr content::TrailerRow HeavyTrailer = content::TrailerRows[32];

struct Figure {
    std::string what;
    float value;
    const char* unit;
    float least = -1e30f, most = 1e30f;
};

inline Figure AtMost(std::string what, float value, const char* unit, float most) {
    return {std::move(what), value, unit, -1e30f, most};
}
inline Figure AtLeast(std::string what, float value, const char* unit, float least) {
    return {std::move(what), value, unit, least};
}

/// One line, which falls short if a figure is out of its bounds.
void Judge(std::string_view trial, const std::vector<Figure>& figures);

struct Setup {
    content::TruckRow truck = HeavyTruck;
    std::optional<content::TrailerRow> trailer;
    Vec3 position;
    Quat rotation{1, 0, 0, 0};
    bool isUpgraded = false;  // with all that the garage sells; else as it is bought
};

/// All that is made through it goes with it.
class Track {
public:
    using Heights = std::function<float(float x, float z)>;

    Track() = default;
    /// Ground without end, which rises by `grade` for each metre forwards.
    explicit Track(float grade);
    ~Track();

    static Quat OnSlope(float grade, float heading = 0);

    void AddBox(Vec3 size, Vec3 middle);
    /// Both reach 200 m to each side.
    void AddMesh(float cell, Vec3 middle, const Heights& heights);
    /// With the name of the land's material it is of sand.
    void AddFlatTerrain(std::string material = {});

    /// With its engine running, and its trailer on.
    Task<RigDriver> AddRig(Setup setup);

    Ref<Object> root = Object::Create("Track");
};

/// Hummocks of 5 cm on swells of 60 cm.
float Rough(float x, float z);

/// It fails a line whose rig has not got as far along the z axis.
Figure Arrival(const RigDriver& rig, float z);

struct PathErrors {
    float front = 0, tail = 0;  // m
    Figure arrival;
};

/// Along the z axis; `path` gives x.
Task<PathErrors> Follow(RigDriver& rig, float kmh, float length, std::function<float(float z)> path);
float NextLane(float z);

}  // namespace game::trials
