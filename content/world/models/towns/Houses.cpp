// The houses of the kits' table. Their windows come from the shader, so a tower of 24 storeys has some 100 triangles.
#include "content/world/models/Prop.h"
#include "content/world/plan/towns/HouseKits.h"

namespace content::world {
namespace {

constexpr uint32_t ShutterColours[] = {0x35573E, 0x7A2E24, 0x3E5566, 0x5A4230, 0xA8A69C};
const Look Trimming{Hex(0xC2BDB0), Made::Wall}, Timbering{Hex(0x5E4028), Made::Matt};

const Look SlateRoof{Hex(0x50565E), Made::Wall};

class HouseModel {
public:
    HouseModel(const HouseKit& houseKit, Prop& madeProp)
        : kit(houseKit),
          prop(madeProp),
          shop(kit.use == HouseUse::Shop || kit.use == HouseUse::Tower),
          storey(kit.use == HouseUse::Tower  ? 3.5f
                 : kit.use >= HouseUse::Hall ? 4.4f
                                             : 3.1f),
          base(shop ? 4.2f : 0.5f),
          upperFloors(kit.floors - shop),
          eaves(base + float(upperFloors) * storey),
          windows(int(std::lround(kit.width / (kit.use == HouseUse::Tower ? 1.9f : 2.7f)))),
          middle(0, 0, -kit.depth / 2) {}

    void Build() {
        prop.Obstacle(middle - Up, {kit.width, eaves + 1, kit.depth});
        AddWalls();
        AddRoof();
        if (prop.IsFar()) return;
        if (Has(Porch)) AddPorch();
        if (Has(Dormers)) AddDormers();
        if (kit.use >= HouseUse::Hall) return AddGates();
        if (!prop.IsNear()) return;
        if (shop)
            prop.Block(Trimming, {0, base - 0.1f, 0.05f}, {kit.width, 0.25f, 0.3f});
        else
            AddDoor();
        if (Has(Arcade) && shop) AddArcade();
        for (int floor = 0; floor < upperFloors && floor < 6; floor++) DressFloor(floor);
    }

private:
    bool Has(Trim trim) const { return kit.trim & trim; }
    Vec3 Size(float height, float grow = 0) const { return {kit.width + grow, height, kit.depth + grow}; }
    float WindowX(int index) const { return kit.width * ((float(index) + 0.5f) / float(windows) - 0.5f); }

    void AddWalls() {
        const Vec2 pitch(kit.width / float(windows), storey);
        if (prop.IsFar())
            return prop.Storeys(kit.floors > 10 ? Made::Curtain : Made::Facade, middle - Up * 2.f, Size(eaves + 2),
                                pitch);
        prop.Block({Hex(0x77736C), Made::Wall}, middle - Up * 2.f, Size(2.5f, 0.04f));
        if (kit.use >= HouseUse::Hall) {
            prop.Block(Plaster, middle + Up * 0.5f, Size(eaves - 0.5f));
            prop.Block(DarkGlass, middle + Up * (eaves - 1.7f), {kit.width + 0.06f, 0.7f, kit.depth - 4});
            return;
        }
        if (shop) {  // only a tower has shop windows all round
            const float depth = kit.use == HouseUse::Tower ? kit.depth : 3;
            prop.Storeys(Made::Shop, {0, 0.4f, -depth / 2}, {kit.width, base - 0.4f, depth}, {pitch.x * 1.5f, base},
                         Vec3(0.7f));
            if (depth < kit.depth)
                prop.Storeys(Made::Facade, middle + Vec3(0, 0.4f, -depth / 2),
                             {kit.width, base - 0.4f, kit.depth - depth}, {pitch.x, base}, Vec3(0.8f));
        }
        const bool timber = Has(Timber) && upperFloors > 1;
        prop.Storeys(kit.floors > 10 ? Made::Curtain : Made::Facade, middle + Up * base,
                     Size(timber ? storey : eaves - base), pitch);
        if (timber)
            prop.Storeys(Made::Facade, middle + Up * (base + storey), Size(eaves - base - storey), pitch,
                         {0.3f, 0.17f, 0.09f});
    }

    void AddRoof() {
        const Vec3 top = middle + Up * eaves;
        const Vec2 plan(kit.width + 0.9f, kit.depth + 0.9f);
        const bool alpine = kit.architecture == Architecture::Alpine,
                   southern = kit.architecture == Architecture::Southern;
        const Look gable = Has(Timber) ? Timbering : Plaster;
        const float rise = std::min(kit.width, kit.depth) * (southern                                 ? 0.2f
                                                             : kit.roof == Roof::FrontGable && alpine ? 0.28f
                                                                                                      : 0.42f);
        switch (kit.roof) {
            case Roof::Gable: prop.GableRoof(Roofing, gable, top, Size(rise), alpine ? 1.2f : 0.5f); break;
            case Roof::FrontGable: prop.GableRoof(Roofing, gable, top, Size(rise), alpine ? 1.4f : 0.45f, true); break;
            case Roof::Stepped: AddSteppedGable(); break;
            case Roof::Hip:
                prop.Taper(Roofing, top, plan, max(plan - std::min(plan.x, plan.y), 0.f), rise * 0.85f);
                break;
            case Roof::Mansard:
                prop.Taper(SlateRoof, top, plan - 0.6f, plan - Vec2(1.4f, 3), 2.9f);
                prop.Taper(SlateRoof, top + Up * 2.9f, plan - Vec2(1.4f, 3), {plan.x - 6, 0}, 1.3f);
                break;
            case Roof::Dome: prop.Dome(Plaster, top + Up * 0.5f, 3, 2.8f); [[fallthrough]];
            case Roof::Flat: return AddFlatRoof();
        }
        if (kit.roof == Roof::Hip || kit.roof == Roof::Mansard) prop.Plate(Trimming, top, plan, -Up);
        if (kit.use < HouseUse::Hall && (prop.IsNear() || (!prop.IsFar() && kit.roof != Roof::Stepped)))
            prop.Block({Hex(0x6E5044), Made::Wall}, top + Vec3(kit.width * 0.2f, rise * 0.3f, 1),
                       {0.8f, rise * 0.7f + 1, 0.7f});
    }

    void AddSteppedGable() {
        constexpr int StepCount = 4;
        const float rise = kit.width * 0.62f;
        prop.GableRoof(Roofing, Plaster, middle + Up * eaves, Size(rise, -0.5f), 0.1f, true);
        for (int step = 0; step < StepCount && !prop.IsFar(); step++) {
            const float width = kit.width * (1 - float(step) / (StepCount - 0.2f)), height = (rise + 0.8f) / StepCount;
            const Vec3 foot(0, eaves + float(step) * height, -0.2f);
            if (prop.IsNear()) {
                prop.Taper(Plaster, foot, {width, 0.4f}, {width, 0.4f}, height);
                prop.Plate(Trimming, foot + Vec3(0, height - 0.08f, 0.23f), {width, 0.16f});
            } else {
                prop.Plate(Plaster, foot + Vec3(0, height / 2, 0.2f), {width, height});
            }
        }
        prop.Plate(DarkGlass, {0, eaves + 2.3f, 0.03f}, {0.9f, 1.1f});
    }

    void AddFlatRoof() {
        const Vec3 top = middle + Up * eaves;
        if (!prop.IsFar()) prop.Block({Vec3(0.85f), Made::Facade}, top - Up * 0.1f, Size(0.7f, 0.4f));
        prop.Plate({Hex(0x6E6C68), Made::Matt}, top + Up * (prop.IsFar() ? 0 : 0.66f), OnMap(Size(0, -0.2f)), Up);
        if (kit.use == HouseUse::Tower) prop.Block(Cement, top, Size(3, -12));
        if (Has(RoofTanks) && !prop.IsFar()) {
            prop.Block(Plaster, top + Vec3(-kit.width / 4, 0.6f, -1), {3, 2.2f, 3});
            prop.Column(Galvanised, top + Vec3(kit.width / 4, 0.6f, 1.5f), {{0.8f, 0}, {0.8f, 1.8f}, {0, 2.1f}}, 8);
        }
    }

    void AddDormers() {
        for (int index = windows % 2 ? 0 : 1; index < windows && prop.IsNear(); index += 2) {
            const bool mansard = kit.roof == Roof::Mansard;
            const Vec3 foot(WindowX(index) * (mansard ? 1 : 0.7f), eaves + (mansard ? 0.5f : 0.9f),
                            mansard ? -1.1f : -2.1f);
            prop.Block(Plaster, foot, {1.3f, 1.4f, 2});
            prop.Taper(mansard ? SlateRoof : Roofing, foot + Up * 1.4f, {1.7f, 2.4f}, {0, 1.8f}, 0.6f);
            prop.Plate(DarkGlass, foot + Vec3(0, 0.8f, 1.02f), {0.8f, 0.9f});
        }
    }

    void AddDoor() {
        const float x = WindowX(windows / 2);
        prop.Block(Trimming, {x, 0.3f, 0}, {1.7f, 2.7f, 0.12f});
        prop.Plate({Hex(0x4E2A1E), Made::Plastic}, {x, 1.6f, 0.08f}, {1.2f, 2.3f});
        prop.Block(Cement, {x, -0.3f, 0.3f}, {1.9f, 0.7f, 0.6f});
    }

    void AddPorch() {
        prop.Block(Roofing, {0, 3.1f, 1.1f}, {kit.width * 0.8f, 0.18f, 2.4f});
        for (float x : {-0.38f, 0.f, 0.38f}) prop.Block(Whitewash, {x * kit.width, 0, 2}, {0.2f, 3.1f, 0.2f});
    }

    void AddGates() {
        for (float x = 5 - kit.width / 2; x < kit.width / 2 - 3; x += 8)
            prop.Block(kit.use == HouseUse::Barn ? Timbering : Look{Hex(0x54626C), Made::Plastic}, {x, 0, 0.05f},
                       {4.2f, 4.2f, 0.15f});
        if (kit.use == HouseUse::Hall) prop.Block(Roofing, {0, 5.2f, 0.8f}, {kit.width - 2, 0.5f, 1.6f});
    }

    // Stone piers and round arches before the shop windows.
    void AddArcade() {
        const int bays = std::max(2, windows * 2 / 3);
        const float width = kit.width / float(bays);
        for (int bay = 0; bay <= bays; bay++) {
            const float x = float(bay) * width - kit.width / 2;
            prop.Block(Stone, {x, 0, 0.1f}, {0.8f, base, 0.5f});
            for (float hand : {-1.f, 1.f}) {
                const auto at = [&](float out, float y) { return Vec3(x + hand * out, y, 0.34f); };
                if (std::abs(x + hand) < kit.width / 2)
                    prop.Face(Stone,
                              {at(0.4f, base), at(0.4f, 2.3f), at(0.62f, 3), at(1.15f, 3.5f), at(width / 2, 3.7f),
                               at(width / 2, base)},
                              {0, 0, 1});
            }
        }
    }

    void DressFloor(int floor) {
        const float level = base + float(floor) * storey, field = kit.width / float(windows);
        const Look shutter{Hex(ShutterColours[size_t(kit.width + float(kit.floors)) % std::size(ShutterColours)]),
                           Made::Plastic};
        const bool balcony = Has(Balconies) && level > 3 && (Has(Timber) || floor % 2 == !shop);
        if (balcony) AddBalcony(level + 0.25f);
        for (int index = 0; index < windows && kit.use != HouseUse::Tower; index++) {
            const Vec3 window(WindowX(index), level + storey / 2, 0.05f);
            if (!shop && floor == 0 && index == windows / 2) continue;
            for (float hand : {-1.f, 1.f}) {
                if (Has(Shutters))
                    prop.Plate(shutter, window + Vec3(hand * field * 0.355f, 0, 0), {field * 0.17f, storey * 0.54f});
            }
            if (kit.architecture == Architecture::Alpine && !balcony && floor < 2)  // geraniums
                prop.Taper({Hex(index % 2 ? 0xA82222 : 0xB83A4A), Made::Matt}, window - Vec3(0, storey * 0.33f, -0.1f),
                           {field * 0.46f, 0.3f}, {field * 0.5f, 0}, 0.3f);
        }
        if (floor > 0 && !Has(Timber)) prop.Plate(Trimming, {0, level, 0.04f}, {kit.width, 0.14f});
    }

    void AddBalcony(float level) {
        const float width = kit.width * (Has(Timber) ? 0.94f : 0.6f);
        prop.Block(Has(Timber) ? Timbering : Trimming, {0, level, 0.45f}, {width, 0.14f, 0.9f});
        prop.Block(Has(Timber) ? Timbering : Steel, {0, level + (Has(Timber) ? 0.2f : 0.95f), 0.88f},
                   {width, Has(Timber) ? 0.8f : 0.06f, 0.06f});
        for (float x : Steps(-width / 2, width / 2, int(width / 0.35f))) {
            if (!Has(Timber)) prop.Plate(Steel, {x, level + 0.55f, 0.89f}, {0.05f, 0.85f});
        }
    }

    const HouseKit& kit;
    Prop& prop;
    const bool shop;
    const float storey, base;
    const int upperFloors;
    const float eaves;
    const int windows;
    const Vec3 middle;
};

// Goods on lit shelves, to both sides of the door.
void ShopWindow(Prop& prop, Dice& dice) {
    constexpr uint32_t Goods[] = {0xC9A05A, 0xA83A2A, 0xD9D2C0, 0x3A6A8C, 0x6E8A3A, 0x8C5A3A};
    prop.Plate(Painted, {0, 1.7f, 0.04f}, {6.8f, 3.2f});
    prop.Plate(DarkGlass, {0, 1.3f, 0.06f}, {1.1f, 2.3f});
    for (float x : {-2.f, 2.f}) {
        prop.Plate({Hex(0x8C7350), Made::LampSign}, {x, 1.75f, 0.06f}, {2.4f, 2.1f});
        for (float shelf : {0.8f, 1.75f}) {
            for (float offset : {-0.75f, 0.f, 0.75f}) {
                const Vec2 size{dice.Between(0.3f, 0.6f), dice.Between(0.3f, 0.75f)};
                prop.Plate({Hex(dice.Pick(Goods)), Made::LampSign}, {x + offset, shelf + size.y / 2, 0.08f}, size);
            }
        }
    }
}

void ShopFront(Prop& prop, std::string_view name) {
    Dice dice(name);
    prop.Block(Painted, {0, 3.3f, 0.3f}, {6.8f, 0.72f, 0.2f});
    prop.Words({Hex(0xF6E8C8), Made::LampSign}, name, {0, 3.66f, 0.4f}, 0.42f);
    if (prop.IsNear()) ShopWindow(prop, dice);
    if (dice.Chance(0.35f))
        return prop.Block(Painted, {3.7f, 2.9f, 0.9f}, {0.08f, 0.8f, 0.9f});  // a hanging sign instead of an awning
    const int stripes = prop.IsNear() && dice.Chance(0.6f) ? 11 : 1;
    for (int stripe = 0; stripe < stripes; stripe++) {
        const float left = 6.6f * float(stripe) / float(stripes) - 3.3f, right = left + 6.6f / float(stripes);
        const Look& cloth = stripe % 2 ? Whitewash : Painted;
        for (Vec3 outwards : {Up, -Up})
            prop.Face(cloth, {{left, 3.25f, 0.3f}, {right, 3.25f, 0.3f}, {right, 2.75f, 1.6f}, {left, 2.75f, 1.6f}},
                      outwards);
        prop.Plate(cloth, {(left + right) / 2, 2.65f, 1.6f}, {right - left, 0.2f});
    }
}

// In front of a home: a path, and a hedge or a wall along the pavement.
void Garden(Prop& prop, const Look& border, float height) {
    for (float x : {-3.9f, 3.9f}) prop.Block(border, {x, -0.5f, 5.5f}, {5.6f, height + 0.5f, 0.6f}, 0.15f);
    prop.Block(Cement, {0, -0.5f, 3}, {1.6f, 0.48f, 6});
}

}  // namespace

PropRecipes HouseProps() {
    PropRecipes recipes{{"garden", 0, [](Prop& prop) { Garden(prop, {Hex(0x3E5230), Made::Matt}, 1); }},
                        {"garden wall", 0, [](Prop& prop) { Garden(prop, Plaster, 1.5f); }}};
    for (const HouseKit& kit : HouseKits()) {
        const int reach = kit.use == HouseUse::Tower ? 5 : kit.use == HouseUse::Home ? 3 : 4;
        recipes.push_back({kit.name, reach, [&kit](Prop& prop) { HouseModel(kit, prop).Build(); }});
    }
    for (std::string_view name : ShopNames)
        recipes.push_back({"shop " + std::string(name), 0, [name](Prop& prop) { ShopFront(prop, name); }});
    return recipes;
}

}  // namespace content::world
