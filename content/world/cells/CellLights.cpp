#include "content/world/cells/CellLights.h"

#include "content/world/models/Prop.h"

namespace content::world {
namespace {

/// One lamp of a thing.
struct PlacedLamp {
    bool IsFloodlight() const { return own.range > 40; }
    /// On a mast with an arm, above the road.
    bool IsStreetLamp() const { return own.position.y > 6.5f && length(OnMap(own.position)) > 1.5f && !IsFloodlight(); }
    Vec3 Head() const { return thing->position + engine::Euler(0, thing->yaw, 0) * own.position * thing->size; }

    const Thing* thing;
    Prop::Lamp own;
    const char* spotType;
};

/// A prop has to be built to know them, so all cells share what is found.
const std::vector<Prop::Lamp>& LampsOf(std::string_view model) {
    static const std::vector<std::vector<Prop::Lamp>> ofProps = [] {
        std::vector<std::vector<Prop::Lamp>> lamps;
        for (const PropRecipe& recipe : AllProps()) {
            lamps.push_back(recipe.At(Detail::Near).lamps);
            std::erase_if(lamps.back(), [](const Prop::Lamp& lamp) { return lamp.range == 0; });  // reflectors
        }
        return lamps;
    }();
    return ofProps[size_t(&PropNamed(model) - AllProps().data())];
}

std::vector<PlacedLamp> LampsOf(const Cell& cell) {
    std::vector<PlacedLamp> placed;
    for (const Thing& thing : cell.things) {
        if (!IsInCell(thing.position)) continue;
        const std::vector<Prop::Lamp>& lamps = LampsOf(thing.model);
        for (size_t i = 0; i < lamps.size(); i++)
            placed.push_back({&thing, lamps[i],
                              lamps.size() != 2 ? "SingleLight"
                              : i == 0          ? "DoubleLight"
                                                : "DoubleLightsecond"});
    }
    return placed;
}

// It leans with the road, or its patch of light would sink into a slope.
TemplateObject& AddStreetZone(const Cell& cell, const PlacedLamp& lamp, TemplateObject& parent) {
    constexpr float BeyondTheHead = 1.8f;
    const float foot = lamp.thing->position.y;
    const Vec2 arm = normalize(OnMap(lamp.Head() - lamp.thing->position)), along = RightOf(arm) * 6.f;
    const Vec2 below = OnMap(lamp.Head()) + arm * BeyondTheHead;
    const auto ground = [&](Vec2 point) {
        const auto road = cell.roads.Nearest(point, 6);
        return AtHeight(point, road && std::abs(road->height - foot) < 2 ? road->height : foot);
    };
    const float rise = ground(below + along).y - ground(below - along).y;
    TemplateObject& zone = AddCopy(parent, "StreetLight", {ground(below)});
    zone.rotation =
        engine::Euler(0, YawOf(arm), 0) * glm::angleAxis(std::atan2(rise, 2 * length(along)), Vec3(0, 0, 1));
    return zone;
}

}  // namespace

// The game switches one night object in each physics step, so they are few and large.
void AddNightObjects(const Cell& cell, TemplateObject& root, TemplateComponent& grid) {
    TemplateObject& night = root.AddChild("Night");
    TemplateObject &beams = night.AddChild("Beams"), &halos = night.AddChild("Halos");
    beams.active = halos.active = false;
    std::vector<std::string> turning;
    for (const PlacedLamp& lamp : LampsOf(cell)) {
        if (!lamp.IsFloodlight()) continue;
        const Spot spot{lamp.Head(), lamp.thing->yaw};
        AddCopy(beams, "FloodlightBeam", spot);
        turning.push_back("Night/Halos/" + AddCopy(halos, "FloodlightHalo", spot).name);
    }
    grid.Set("gridNightObj", "Night/Beams, Night/Halos").Set("gridRotateObj", turning);
}

void AddLightZones(const Cell& cell, TemplateObject& parent) {
    constexpr float Beside = 12;
    for (const PlacedLamp& lamp : LampsOf(cell)) {
        const Vec2 point = OnMap(lamp.Head());
        if (!cell.NearestLot(point, Beside) && !cell.roads.Nearest(point, Beside)) continue;
        const Spot below{AtHeight(point, lamp.thing->position.y), lamp.thing->yaw};
        TemplateObject& zone = lamp.IsStreetLamp()
                                   ? AddStreetZone(cell, lamp, parent)
                                   : AddCopy(parent, lamp.IsFloodlight() ? "YardLight" : "LanternLight", below);
        zone.Add("SpotLights").Set("spotType", lamp.spotType);
    }
}

}  // namespace content::world
