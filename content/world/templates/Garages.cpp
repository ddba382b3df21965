// The company's garage in its five sizes. A garage's doors stand on z = 0.
#include "content/world/models/lots/Fittings.h"
#include "content/world/templates/Templates.h"

namespace content::world {
namespace {

constexpr float Depth = 26, Height = 8.2f, GateHeight = 5.6f;
const Look Sheeting{Hex(0x2E3C46), Made::Plastic}, Lining{Hex(0xCFC7B8), Made::Matt},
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
        AddLining();
        AddWorkshop();
        AddRoofGear();
        if (level.officeFloors > 0) AddOffice();
        DarkenFeet(building);
        KeepDry();
        AddProp(model, "Building", building);  // the first child, where the lock goes
        AddDoors();
        AddPoints();
        return model;
    }

private:
    float GateX(int index) const { return (float(index) - float(level.gates - 1) / 2) * 9.2f; }

    void AddShell() {
        building.Wall(Sheeting, {0, 0, -Depth}, {width, Height, 0.3f});
        building.Wall({Hex(0x20282E), Made::Plastic}, {0, Height, -Depth / 2}, {width + 0.8f, 0.5f, Depth + 0.8f},
                      0.06f);
        building.Block(OrangeLight, {0, Height - 0.14f, 0.12f}, {width, 0.14f, 0.2f});
        for (float hand : Hands) {
            const Vec3 side(hand * width / 2, 0, -Depth / 2), out(hand, 0, 0);
            building.Wall(Sheeting, side - out * 0.15f, {0.3f, Height, Depth});
            building.Block(Footing, side, {0.2f, 0.9f, Depth + 0.1f});
            building.Block(Galvanised, {hand * (width / 2 - 0.25f), 0, 0.16f}, {0.13f, Height, 0.13f});
            Ribs(building, Sheeting, side + Up * Height / 2.f, {Depth, Height}, out, 0.5f);
            Glazing(building, side + Up * 6.6f, {Depth - 5, 1.1f}, out);
        }
    }

    // Pale sheeting above a dark dado, steel frames, and strips of light.
    void AddLining() {
        building.Plate({Hex(0x474A4C), Made::Plastic}, {0, 0.03f, -Depth / 2}, {width, Depth}, Up);
        building.Plate(Lining, {0, Height - 0.02f, -Depth / 2}, {width - 0.6f, Depth - 0.6f}, -Up);
        for (Vec3 in : {Ahead, Vec3(1, 0, 0), Vec3(-1, 0, 0)}) {
            const Vec3 wall = Vec3(0, 0, -Depth / 2) - in * Vec3(width / 2 - 0.32f, 0, Depth / 2 - 0.17f);
            const float length = (in.z > 0 ? width : Depth) - 0.6f;
            building.Plate(Lining, wall + Up * Height / 2.f, {length, Height}, in);
            Ribs(building, Lining, wall + Up * Height / 2.f, {length, Height}, in, 0.9f);
            building.Plate(HousePetrol, wall + in * 0.02f + Up * 0.6f, {length, 1.2f}, in);
            building.Plate(HouseOrange, wall + in * 0.02f + Up * 1.28f, {length, 0.16f}, in);
            if (in.z == 0) Glazing(building, wall + Up * 6.6f, {Depth - 5, 1.1f}, in);
        }
        for (float z : {-5.5f, -12.5f, -19.5f}) {
            Truss(building, Steel, {0.3f - width / 2, Height - 0.55f, z}, {width / 2 - 0.3f, Height - 0.55f, z}, 0.9f);
            for (float hand : Hands) building.Wall(Steel, {hand * (width / 2 - 0.48f), 0, z}, {0.3f, Height, 0.35f});
        }
        for (int gate = 0; gate < level.gates; gate++) {
            for (float hand : Hands) {
                for (float z : {-9.f, -16.f, -22.5f})
                    building.Block(TubeLight, {GateX(gate) + hand * 2.2f, Height - 1.1f, z}, {0.25f, 0.1f, 4.6f});
                building.Plate(Warning, {GateX(gate) + hand * 2.4f, 0.045f, -11}, {0.15f, 20}, Up);
            }
        }
        building.Plate(HousePetrol, {0.36f - width / 2, 3.2f, -9}, {5, 3}, {1, 0, 0});  // for the company's figures
    }

    // Snow and rain end at the gates.
    void KeepDry() {
        constexpr float NoSnow = 0.35f;  // of the sky: where a surface sees more, snow lies on it
        const Bounds hall{{-width / 2, 0, -Depth}, {width / 2, Height - 0.1f, 0}};
        for (MeshPoint& point : building.mesh.vertices)
            if (point.normal.y > 0.2f && hall.Contains(point.position)) point.light = std::min(point.light, NoSnow);
    }

    // The larger the firm, the more stands on its roof.
    void AddRoofGear() {
        const Look panel{Hex(0x1A2A4A), Made::Chrome};
        const float roof = Height + 0.5f;
        for (int gate = 0; gate < level.gates; gate++) {
            building.Block(Galvanised, {GateX(gate), roof, -20}, {2.4f, 1.2f, 1.8f}, 0.05f);
            for (float z = -4; z > -16 && level.officeFloors > 1; z -= 4)
                building.mesh.Box(panel, {GateX(gate), roof + 0.7f, z}, {8, 0.08f, 2.6f}, 0,
                                  glm::mat3(Turned(24, {1, 0, 0})));
        }
    }

    void AddFront() {
        float left = -width / 2;
        for (int gate = 0; gate <= level.gates; gate++) {
            const float right = gate < level.gates ? GateX(gate) - level.gateWidth / 2 : width / 2;
            building.Wall(Sheeting, {(left + right) / 2, 0, -0.15f}, {right - left, GateHeight, 0.3f});
            building.Block(Footing, {(left + right) / 2, 0, 0}, {right - left, 0.9f, 0.12f});
            Ribs(building, Sheeting, {(left + right) / 2, GateHeight / 2, 0}, {right - left, GateHeight}, Ahead, 0.5f);
            left = right + level.gateWidth;
        }
        building.Block(Sheeting, {0, GateHeight, -0.15f}, {width, Height - GateHeight, 0.3f});
        Ribs(building, Sheeting, {0, (Height + GateHeight) / 2, 0}, {width, Height - GateHeight}, Ahead, 0.5f);
        if (level.gates == 1) SideDoor(building, HouseOrange, {width / 2 - 1.6f, 0, 0});
        building.Block({Hex(0x161C20), Made::Plastic}, {0, 6.6f, 0.1f}, {12, 1.35f, 0.2f}, 0.05f);
        building.Words({Hex(0xFFA050), Made::LampSign}, "RIGWAY GARAGE", {-0.7f, 7.27f, 0.2f}, 0.74f);
        for (int gate = 0; gate < level.gates; gate++) {
            const float x = GateX(gate), half = level.gateWidth / 2 + 0.12f;
            for (float hand : {-half, half}) {
                building.Block(HouseOrange, {x + hand, 0, 0.02f}, {0.24f, GateHeight, 0.16f}, 0.02f);
                GuardPost(building, {x + hand * 1.04f, 0, 0.45f});
            }
            building.Block(HouseOrange, {x, GateHeight, 0.02f}, {2 * half + 0.24f, 0.24f, 0.16f}, 0.02f);
            building.Words(Whitewash, std::to_string(level.gates - gate), {x + half + 0.75f, 4.6f, 0.06f}, 0.75f);
            building.Block(Steel, {x, 6.15f, 0.35f}, {1.1f, 0.12f, 0.5f});
            building.Plate(Shining, {x, 6.13f, 0.38f}, {0.9f, 0.34f}, -Up);
        }
    }

    void AddToolChest(float x) {
        const Look red{Hex(0xA8281C), Made::Plastic};
        const float front = 1.2f - Depth;
        building.Wall(red, {x, 0.1f, front - 0.4f}, {1.8f, 0.9f, 0.8f}, 0.03f);
        building.Block(Planks, {x, 1, front - 0.4f}, {1.9f, 0.06f, 0.86f});
        for (float y : Steps(0.25f, 0.88f, 3)) building.Plate(Galvanised, {x, y, front + 0.01f}, {1.5f, 0.03f});
        building.Plate(Steel, {x, 2.05f, 0.2f - Depth}, {1.8f, 1.2f});
        for (int tool = 0; tool < 8; tool++)
            building.Plate(Whitewash, {x - 0.7f + 0.2f * float(tool), 2.15f, 0.22f - Depth},
                           {0.05f, 0.25f + 0.06f * float(tool)});
    }

    // Along the right wall.
    void AddTyreRack(float z) {
        const float x = width / 2 - 1;
        building.Obstacle({x, 0, z}, {1.1f, 2.6f, 3.8f});
        for (float end : Hands)
            for (float hand : Hands)
                building.Block(HouseOrange, {x + hand * 0.45f, 0, z + end * 1.8f}, {0.07f, 2.6f, 0.07f});
        for (float y : {0.15f, 1.4f}) {
            building.Block(Steel, {x, y, z}, {1, 0.06f, 3.6f});
            for (float along : Steps(-1.5f, 1.5f, 7))
                building.mesh.Lathe(Tyre,
                                    {{0.15f, 0.26f}, {0.15f, 0.46f}, {0, 0.52f}, {-0.15f, 0.46f}, {-0.15f, 0.26f}}, 10,
                                    At({x, y + 0.56f, z + along}) * Forward);
        }
    }

    // One of two, with its arms folded. Low enough not to hide the company's name.
    void AddLiftColumn(Vec3 foot, float hand) {
        constexpr float Tall = 2.4f;
        const auto at = [&](float out, float up, float along) { return foot + Vec3(hand * out, up, along); };
        building.Obstacle(foot, {0.5f, Tall, 0.5f});
        building.Block(Steel, at(0, 0, 0), {0.9f, 0.04f, 1});
        building.Block(Warning, at(0.14f, 0, 0), {0.1f, Tall, 0.46f}, 0.02f);
        for (float side : Hands) {
            building.Block(Warning, at(0, 0, side * 0.2f), {0.28f, Tall, 0.06f}, 0.02f);
            building.Block(Steel, at(-0.24f, 0.34f, side * 0.62f), {0.12f, 0.1f, 1.1f}, 0.02f);
            building.Block(Soot, at(-0.24f, 0.44f, side * 1.08f), {0.2f, 0.06f, 0.2f}, 0.02f);
        }
        building.Block(Soot, at(0.06f, 0.04f, 0), {0.06f, Tall - 0.1f, 0.3f});
        building.Block(Steel, at(-0.12f, 0.25f, 0), {0.2f, 0.75f, 0.32f}, 0.02f);
        building.Block(Steel, at(0, Tall, 0), {0.36f, 0.08f, 0.52f}, 0.02f);
        building.Block(HousePetrol, at(0.28f, 1.3f, 0), {0.2f, 0.55f, 0.34f}, 0.03f);
        for (float up : {0.15f, 0.45f, 0.75f}) building.Block(Soot, at(0.14f, up, 0), {0.11f, 0.15f, 0.47f});
    }

    void AddWorkshop() {
        for (int gate = 0; gate < level.gates; gate++) {
            for (float offset : Steps(-2, 2, 2)) AddToolChest(GateX(gate) + offset);
            for (float hand : Hands) AddLiftColumn({GateX(gate) + hand * 2.9f, 0, -15}, hand);
        }
        AddTyreRack(-22.6f);
        AddTyreRack(-16);
        Include(building, "barrels", {1.4f - width / 2, 0, -23});
        building.Block(Planks, {0.9f - width / 2, 0.85f, -16}, {0.9f, 0.08f, 4});
        building.Wall(Steel, {0.9f - width / 2, 0, -16}, {0.8f, 0.85f, 3.8f});
    }

    void AddOffice() {
        constexpr float Storey = 3.6f;
        const Vec3 foot(width / 2 + 3.5f, 0, -9), size(7, Storey * float(level.officeFloors), 16);
        building.Wall(Whitewash, foot, size);
        for (float y = 1.9f; y < size.y; y += Storey)
            for (Vec3 out : AllRound)
                Glazing(building, foot + out * size / 2.f + Up * y, {length(cross(out, Up) * size) - 0.8f, 2.4f}, out);
        building.Block(Sheeting, foot + Up * size.y, {size.x + 0.4f, 0.7f, size.z + 0.4f}, 0.05f);
        building.Block(OrangeLight, foot + Vec3(0, 3.2f, size.z / 2 + 0.6f), {size.x, 0.2f, 1.6f});
        if (size.y < Height + Storey) return;
        building.Block(OrangeLight, foot + Vec3(0, size.y + 0.7f, 7), {4.4f, 2.4f, 0.4f}, 0.08f);
        building.Words(Lettered, "RW", foot + Vec3(0, size.y + 1.9f, 7.2f), 1.5f);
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

// Marks a garage that is not the player's. It hangs above the gate and bars nothing: a job may still begin inside.
Model GarageLock() {
    Model model = NewTemplate("GARAGE_LOCK_PREFAB");
    Prop lock;
    lock.Block(SignalRed, {0, 6.5f, 0.3f}, {12.2f, 1.55f, 0.1f}, 0.03f);
    lock.Words(Lettered, "FOR SALE", {0, 7.27f, 0.35f}, 0.9f);
    const Vec3 body(-6.4f, 2, 0.35f);
    lock.Block(Warning, body, {1.8f, 1.45f, 0.4f}, 0.1f);
    lock.mesh.Tube(Galvanised,
                   Bend({body + Vec3(-0.55f, 1.4f, 0), body + Vec3(-0.55f, 2.5f, 0), body + Vec3(0.55f, 2.5f, 0),
                         body + Vec3(0.55f, 1.4f, 0)},
                        0.54f),
                   0.13f);
    lock.Disc(Soot, body + Vec3(0, 0.9f, 0.21f), 0.18f);
    lock.Plate(Soot, body + Vec3(0, 0.6f, 0.21f), {0.14f, 0.5f});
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
