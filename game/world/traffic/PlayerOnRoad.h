// The player's truck, trailer and walking driver as users of the road.
#pragma once

#include "engine/object/Object.h"
#include "game/world/traffic/RoadUser.h"

namespace game {

/// Of its solid boxes.
Footprint FootprintOf(const Object& vehicle);

class PlayerOnRoad {
public:
    /// Once a frame, from what is spawned.
    void Look();
    void AskForGap(std::span<const Vec3> line);

    /// Those that are there.
    std::span<const RoadUser* const> Users() const { return present; }
    /// Null if there is none.
    const RoadUser* Truck() const { return truck.object ? &truck.user : nullptr; }
    /// The driver on foot, or else the truck; none before either is spawned.
    std::optional<Vec3> Place() const;
    /// The stretch of road at which the head lamps have just been flashed.
    static std::optional<Footprint> Flashed();

private:
    struct Part {
        Ref<Object> object;
        Bounds box;  // in the object
        RoadUser user{.isCar = false, .isQueuing = true};
    };

    void Follow(Part& part, Object* object);
    void Foresee();
    void AskForGap();
    void ClaimInsideOfTurn(float bend);

    Part truck, trailer, walker;
    std::vector<Step> truckWay, insideOfTurn, gap;
    double asksUntil = 0, mayAskFrom = 0;  // by the game's clock
    std::vector<const RoadUser*> present;
};

}  // namespace game
