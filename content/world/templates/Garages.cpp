// The company's garage in its five sizes. A garage's doors stand on z = 0.
#include "content/world/templates/Templates.h"

namespace content::world {
namespace {

constexpr float Depth = 26, Height = 8.2f, GateHeight = 5.6f;
const Look Sheeting{Hex(0x3B4A54), Made::Plastic}, Lining{Hex(0xC4C6C0), Made::Wall},
    DoorPanel{Hex(0xB8BEC2), Made::Plastic};
const Look TubeLight = Glowing(0xFFF3DC);

struct Level {
    int gates;
    float gateWidth;
    int officeFloors;
};
constexpr Level Levels[] = {{1, 8.14f, 0}, {2, 6.2f, 0}, {3, 6.2f, 1}, {4, 6.2f, 2}, {4, 6.2f, 4}};

class Garage {
public:
    explicit Garage(int number)
        : level(Levels[number - 1]),
          width(float(level.gates) * 9.2f + (number == 1 ? 9 : 2.4f)),
          model(NewTemplate("Garage_LVL" + std::to_string(number))) {}

    Model Build() {
        AddShell();
        AddFront();
        AddWorkshop();
        if (level.officeFloors > 0) AddOffice();
        AddProp(model, "Building", building);  // the first child, where the lock goes
        AddDoors();
        AddPoints();
        return model;
    }

private:
    float GateX(int index) const { return (float(index) - float(level.gates - 1) / 2) * 9.2f; }

    void AddShell() {
        building.Plate({Hex(0x7E8284), Made::Plastic}, {0, 0.03f, -Depth / 2}, {width, Depth}, Up);
        building.Wall(Sheeting, {0, 0, -Depth}, {width, Height, 0.3f});
        building.Plate(Lining, {0, Height / 2, 0.17f - Depth}, {width, Height});
        building.Wall({Hex(0x2A3238), Made::Plastic}, {0, Height, -Depth / 2}, {width + 0.8f, 0.5f, Depth + 0.8f},
                      0.06f);
        for (float hand : {-1.f, 1.f}) {
            building.Wall(Sheeting, {hand * (width / 2 - 0.15f), 0, -Depth / 2}, {0.3f, Height, Depth});
            building.Plate(Lining, {hand * (width / 2 - 0.32f), Height / 2, -Depth / 2}, {Depth - 0.6f, Height},
                           {-hand, 0, 0});
            building.Plate(HouseOrange, {hand * (width / 2 - 0.34f), 1.3f, -Depth / 2}, {Depth - 0.6f, 0.3f},
                           {-hand, 0, 0});
            for (float z : Steps(0.5f - Depth, -0.5f, 25))
                building.Block(Sheeting, {hand * width / 2, 0, z}, {0.1f, Height, 0.16f});
        }
    }

    void AddFront() {
        float left = -width / 2;
        for (int gate = 0; gate <= level.gates; gate++) {
            const float right = gate < level.gates ? GateX(gate) - level.gateWidth / 2 : width / 2;
            building.Wall(Sheeting, {(left + right) / 2, 0, -0.15f}, {right - left, GateHeight, 0.3f});
            for (float x = left + 0.5f; x < right - 0.3f; x += 0.5f)
                building.Block(Sheeting, {x, 0, 0}, {0.14f, GateHeight, 0.08f});
            left = right + level.gateWidth;
        }
        building.Block(Sheeting, {0, GateHeight, -0.15f}, {width, Height - GateHeight, 0.3f});
        building.Block({Hex(0x20282E), Made::Plastic}, {0, 6.6f, 0.1f}, {12, 1.35f, 0.2f}, 0.05f);
        building.Words({Hex(0xFFA050), Made::LampSign}, "RIGWAY GARAGE", {-0.7f, 7.27f, 0.2f}, 0.74f);
        for (int gate = 0; gate < level.gates; gate++) {
            const float x = GateX(gate), half = level.gateWidth / 2 + 0.12f;
            for (float hand : {-half, half})
                building.Block(HouseOrange, {x + hand, 0, 0.02f}, {0.24f, GateHeight, 0.16f}, 0.02f);
            building.Block(HouseOrange, {x, GateHeight, 0.02f}, {2 * half + 0.24f, 0.24f, 0.16f}, 0.02f);
            building.Words(Whitewash, std::to_string(level.gates - gate), {x + half + 0.75f, 4.6f, 0.06f}, 0.75f);
            building.Block(Steel, {x, 6.15f, 0.35f}, {1.1f, 0.12f, 0.5f});
            building.Plate(Shining, {x, 6.13f, 0.38f}, {0.9f, 0.34f}, -Up);
        }
    }

    void AddWorkshop() {
        for (int gate = 0; gate < level.gates; gate++) {
            const float x = GateX(gate);
            for (float hand : {-1.f, 1.f}) {
                building.Plate(TubeLight, {x + hand * 2, Height - 0.6f, -Depth / 2}, {0.3f, Depth - 8}, -Up);
                building.Plate(Warning, {x + hand * 2.4f, 0.045f, -11}, {0.15f, 20}, Up);
            }
            for (float offset : Steps(-2.4f, 2.4f, 3)) {
                building.Block({Hex(0xB9471C), Made::Plastic}, {x + offset, 0, 0.8f - Depth}, {1.4f, 2, 0.7f}, 0.03f);
                for (float y : {0.5f, 1.f, 1.5f}) building.Plate(Steel, {x + offset, y, 1.17f - Depth}, {1.25f, 0.04f});
            }
        }
        building.Add(PropNamed("tyres").At(Detail::Middle), At({width / 2 - 2.4f, 0, -20}));
        building.Block(Wood, {0.9f - width / 2, 0.85f, -17}, {0.9f, 0.08f, 4});
        building.Block(Steel, {0.9f - width / 2, 0, -17}, {0.8f, 0.85f, 3.8f});
        building.Plate(HousePetrol, {0.36f - width / 2, 3.2f, -9}, {5, 3},
                       {1, 0, 0});  // the board with the company's figures
    }

    void AddOffice() {
        const Vec3 foot(width / 2 + 3.5f, 0, -9), size(7, 3.6f * float(level.officeFloors), 16);
        building.Storeys(Made::Curtain, foot, size, {1.8f, 3.6f}, Vec3(0.55f));
        building.Obstacle(foot, size);
        building.Block(HouseOrange, foot + Up * size.y, {size.x + 0.4f, 0.6f, size.z + 0.4f}, 0.05f);
    }

    static Prop Door(float x, float doorWidth, float z) {
        Prop door;
        for (int panel = 0; panel < 6; panel++)
            door.Block(DoorPanel, {x, 0.02f + float(panel) * 0.93f, z}, {doorWidth, 0.935f, 0.07f}, 0.02f);
        for (float offset : Steps(-0.36f, 0.36f, 3))
            door.Plate(DarkGlass, {x + offset * doorWidth, 3.25f, z + 0.045f}, {doorWidth * 0.17f, 0.5f});
        return door;
    }

    // The smallest garage's two leaves slide to x = 2.5 and -9.71 of their parent; the others fold about their top.
    void AddDoors() {
        const bool sliding = level.gates == 1;
        Model& doors = model.Add("frontDoors", Vec3(sliding ? 3.605f : 0, 0, 0));
        for (int index = 0; index < (sliding ? 2 : level.gates); index++) {
            const float doorWidth = sliding ? level.gateWidth / 2 : level.gateWidth,
                        x = sliding ? (0.5f - float(index)) * doorWidth : GateX(index);
            Model& door = AddProp(doors, sliding && index == 0 ? "left" : "Door", Door(x, doorWidth, -0.4f),
                                  At({x, GateHeight, -0.4f}));
            door.collider = Bounds{{-doorWidth / 2, -GateHeight, -7}, {doorWidth / 2, 0, 9}};
            door.trigger = true;
        }
    }

    void AddPoints() {
        Model &trucks = model.Add("truckSpawnPointList"), &drivers = model.Add("characterSpawnPointList");
        Model& lamps = model.Add("lightGroundTransform");
        for (int gate = 0; gate < level.gates; gate++) {
            trucks.Add("Truck", Vec3(GateX(gate), 0, -9));
            drivers.Add("Driver", Vec3(GateX(gate) - 3.2f, 0, -8));
            lamps.Add("Lamp", Vec3(GateX(gate), 5.9f, 1.6f)).Hidden().lamp = LampSettings{{1, 0.76f, 0.45f}, 5, 18};
        }
        model.Add("garageLightPosition", Vec3(0, 6.5f, -10));
        model.Add("garageLightPrefab", Vec3(0, 6.5f, -10)).Hidden().lamp =
            LampSettings{{1, 0.92f, 0.78f}, 6, width / 2 + 14};
        model.Add("outsideCompanyLogo").Add("Logo", At({5.1f, 7.27f, 0.23f}, 180));
        model.Add("insideCompanyLogo").Add("Logo", At({0, 6, 0.2f - Depth}, 180));
        model.Add("insideCompanyName").Add("Name", At({0, 3.8f, 0.2f - Depth}, 180));
        model.Add("tutorialCompanyLogo", At({width / 2 - 0.36f, 4, -9}, 90));
        model.Add("StatsBoard", At({0.38f - width / 2, 3.2f, -9}, -90));
        AddZone(model, "Inside", "garage", {0, 0, -Depth / 2 - 1.5f}, {width - 1, Height, Depth - 3}).layer = "Garage";
        AddZone(model, "Threshold", "GarageTwoLight", {0, 0, 0}, {width - 1, GateHeight, 6}).layer = "Garage";
        AddZone(model, "Floor", "FloorTrigger", {0, -6, -Depth / 2}, {width + 20, 3, Depth + 20});
    }

    const Level level;
    const float width;
    Model model;
    Prop building;
};

// Stands before the gate of a garage that is not the player's.
Model GarageLock() {
    Model model = NewTemplate("GARAGE_LOCK_PREFAB");
    Prop lock;
    for (float x : {-4.4f, 4.4f}) lock.Block(Steel, {x, 0, 1}, {0.15f, 1.3f, 0.6f});
    for (int stripe = 0; stripe < 9; stripe++)
        lock.Block(stripe % 2 ? Whitewash : SignalRed, {float(stripe - 4), 0.9f, 1}, {1, 0.3f, 0.06f});
    lock.Obstacle({0, 0, 1}, {9, 3, 0.4f});
    lock.Block(Warning, {0, 2, 0.6f}, {1.5f, 1.2f, 0.4f}, 0.1f);
    lock.mesh.Tube(Galvanised,
                   Bend({{-0.45f, 3.1f, 0.6f}, {-0.45f, 4, 0.6f}, {0.45f, 4, 0.6f}, {0.45f, 3.1f, 0.6f}}, 0.44f),
                   0.11f);
    lock.Disc(Steel, {0, 2.7f, 0.81f}, 0.15f);
    lock.Plate(Steel, {0, 2.45f, 0.81f}, {0.12f, 0.4f});
    AddProp(model, "Lock", lock);
    return model;
}

// For the scenes in which a garage stands by itself.
Model GarageYard() {
    Model model = NewTemplate("GarageYard");
    Prop yard;
    yard.Wall({Hex(0x66686A), Made::Wall}, {0, -1, 10}, {110, 1, 110});
    for (float yaw : {0.f, 90.f, 180.f, 270.f})
        yard.Add(PropNamed("warehouse").At(Detail::Middle),
                 At(AtHeight(Heading(yaw) * -44.f, 0) + Vec3(0, 0, 10), yaw));
    for (float x : {-20.f, 20.f}) yard.Add(PropNamed("container stack").At(Detail::Near), At({x, 0, -8}));
    AddProp(model, "Yard", yard);
    return model;
}

}  // namespace

Models GarageTemplates() {
    Models models{GarageLock(), GarageYard()};
    for (int level = 1; level <= int(std::size(Levels)); level++) models.push_back(Garage(level).Build());
    return models;
}

}  // namespace content::world
