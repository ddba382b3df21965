#include "content/fleet/Items.h"
#include "content/fleet/Names.h"
#include "content/fleet/traffic/Cars.h"

namespace content {
namespace {

void BakeTraffic(Baking& baking) {
    for (std::string_view key : names::TrafficKeys) {
        const Model vehicle = BuildTrafficVehicle(key);
        RequireObjects(vehicle, names::TrafficVehicle);
        AddVehicle(baking, vehicle);
    }
}

RECIPE({.pack = "traffic", .sources = FleetSources({"traffic"}), .bake = BakeTraffic});

}  // namespace
}  // namespace content
