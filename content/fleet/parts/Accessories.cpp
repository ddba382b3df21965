// What a driver keeps in the cab.
#include <array>

#include "content/fleet/Palette.h"
#include "content/fleet/parts/Parts.h"

namespace content {
using namespace palette;
namespace {

const Look Gold{Hex(0xE6B84A), Made::Chrome};
constexpr uint32_t Festive[] = {0xD8321E, 0xF2C230, 0x2F9A5B, 0x2A78C8, 0xF0F0EC};

Model Chosen(const std::array<void (*)(Model&), 4>& recipes, int number) {
    Model accessory;
    recipes.at(size_t(number))(accessory);
    BakeLightTogether(accessory.ActiveMeshes(), 0.5f, false);
    return accessory;
}

template <void (*Build)(Mesh&)>
void Still(Model& accessory) {
    Build(accessory.mesh);
}

Surface TowardsDriver(vec3 at) { return Facing(at, {0, 0, -1}); }

// A flat thing of this outline (x, y), seen from both sides.
void AddCutOut(Mesh& mesh, const Look& look, const Line2& outline, vec3 at, float thickness = 0.003f) {
    Mesh flat;
    flat.Prism(look, outline, -thickness / 2, thickness / 2, 0);
    mesh.Add(flat, At(at, 90));
}

void AddCord(Mesh& mesh, vec3 to) { mesh.Tube(Cloth(0xD8D4C8), {{0, 0, 0}, to}, 0.0015f, 3); }

// On the dashboard

void Cactus(Mesh& mesh) {
    const Look green = Matt(0x4E8A45);
    mesh.Lathe(Matt(0xB8603A),
               {{0.052f, 0.036f}, {0.06f, 0.038f}, {0.06f, 0.044f}, {0.045f, 0.043f}, {0.045f, 0.039f}, {0, 0.03f}}, 14,
               Upright);
    mesh.Lathe(Matt(0x3A2A1E), {{0.052f, 0}, {0.052f, 0.037f}}, 14, Upright);
    mesh.Ball(green, {0, 0.1f, 0}, {0.021f, 0.062f, 0.021f}, 10);
    for (vec2 arm : {vec2(-0.036f, 0.125f), vec2(0.036f, 0.14f)}) {
        mesh.Tube(green, Bend({{0, arm.y - 0.04f, 0}, {arm.x, arm.y - 0.036f, 0}, {arm.x, arm.y, 0}}, 0.02f, 3), 0.01f,
                  7);
        mesh.Ball(green, vec3(arm, 0), vec3(0.01f), 7);
    }
    mesh.Ball(Matt(0xE85A8A), {0, 0.163f, 0}, {0.011f, 0.007f, 0.011f}, 6);
}

void Mug(Mesh& mesh) {
    const Look china{Hex(HouseCream), Made::Window};
    mesh.Lathe({Hex(0x3A2210), Made::Window}, {{0.085f, 0}, {0.085f, 0.039f}}, 18, Upright);
    mesh.Lathe(china, {{0.085f, 0.038f}, {0.1f, 0.039f}, {0.1f, 0.043f}, {0.008f, 0.04f}, {0, 0.034f}}, 18, Upright);
    mesh.Lathe(Plastic(HouseOrange), {{0.07f, 0.0432f}, {0.032f, 0.042f}}, 18, Upright);
    mesh.Tube(china,
              Bend({{0.04f, 0.082f, 0}, {0.072f, 0.082f, 0}, {0.068f, 0.028f, 0}, {0.038f, 0.024f, 0}}, 0.025f, 3),
              0.006f, 6);
    const Surface side{
        [](vec2 p) { return vec3(0.043f * std::sin(p.x / 0.043f), p.y, -0.043f * std::cos(p.x / 0.043f)); }};
    mesh.Text(White, "No.1", side, {0, 0.051f}, 0.019f, 0.002f);
}

void Dog(Model& dog) {
    const Look fur = Matt(0xB07A42);
    const Look dark = Matt(0x5A3820);
    Mesh& head = dog.Add("head", {0, 0.088f, -0.018f}).mesh;
    head.Ball(fur, {0, 0.1f, -0.03f}, vec3(0.034f), 12);
    head.Ball(Matt(0xE8D2AE), {0, 0.088f, -0.062f}, {0.019f, 0.015f, 0.022f}, 8);
    head.Ball(Black, {0, 0.096f, -0.083f}, vec3(0.007f), 6);
    dog.mesh.Ball(fur, {0, 0.04f, 0.02f}, {0.034f, 0.038f, 0.06f}, 10);
    dog.mesh.Lathe(Plastic(0xC8201A), {{0.005f, 0.026f}, {-0.005f, 0.028f}}, 10, At({0, 0.07f, -0.018f}) * Upright);
    dog.mesh.Tube(dark, {{0, 0.055f, 0.07f}, {0, 0.1f, 0.095f}}, 0.006f, 5);
    for (float side : {-1.f, 1.f}) {
        head.Ball(dark, {side * 0.035f, 0.092f, -0.026f}, {0.008f, 0.03f, 0.017f}, 8);
        head.Ball(Black, {side * 0.014f, 0.111f, -0.059f}, vec3(0.0048f), 6);
        for (float z : {-0.04f, 0.035f})
            dog.mesh.Ball(fur, {side * (z < 0 ? 0.02f : 0.034f), 0.011f, z}, {0.012f, 0.011f, 0.026f}, 8);
    }
}

void Trophy(Mesh& mesh) {
    mesh.Box(GlossBlack, {0, 0.016f, 0}, {0.07f, 0.032f, 0.07f}, 0.004f);
    mesh.Panel(Gold, TowardsDriver({0, 0.016f, -0.035f}), Rect({0, 0}, {0.045f, 0.016f}, 0, 0), 0.001f, 0);
    mesh.Lathe(Gold,
               {{0.11f, 0},
                {0.16f, 0.04f},
                {0.16f, 0.044f},
                {0.12f, 0.038f},
                {0.092f, 0.022f},
                {0.08f, 0.007f},
                {0.05f, 0.007f},
                {0.032f, 0.026f}},
               16, Upright);
    for (float side : {-1.f, 1.f})
        mesh.Tube(Gold,
                  Bend({{side * 0.04f, 0.148f, 0},
                        {side * 0.072f, 0.15f, 0},
                        {side * 0.055f, 0.105f, 0},
                        {side * 0.025f, 0.1f, 0}},
                       0.02f, 3),
                  0.004f, 5);
}

// Hanging in the windscreen

void Dice(Mesh& mesh) {
    Mesh die;
    die.Box(Cloth(0xF0F0EC), {}, vec3(0.055f), 0.009f);
    int pips = 1;
    for (vec3 normal : {vec3(0, 1, 0), vec3(1, 0, 0), vec3(0, 0, 1), vec3(-1, 0, 0), vec3(0, 0, -1)}) {
        const Line2 places{{1, 1}, {-1, -1}, {1, -1}, {-1, 1}};
        Line2 shown(places.begin(), places.begin() + pips / 2 * 2);
        if (pips++ % 2) shown.push_back({0, 0});
        for (vec2 pip : shown)
            die.Panel(Dark, Facing(normal * 0.0275f, normal), Circle(pip * 0.012f, 0.005f, 8), 0.0005f, 0);
    }
    for (vec3 at : {vec3(-0.028f, -0.15f, 0), vec3(0.03f, -0.19f, 0)}) {
        AddCord(mesh, at);
        mesh.Add(die, At(at, at.x * 700) * Turned(at.x * 600, {0.4f, 0, 1}));
    }
}

void PineTree(Mesh& mesh) {
    AddCord(mesh, {0, -0.1f, 0});
    for (float tier : {0.f, 1.f, 2.f})
        mesh.Lathe(Matt(0x2F7A4B), {{0.05f, 0}, {0, 0.024f + tier * 0.009f}, {0.004f, 0}}, 10,
                   At({0, -0.14f - tier * 0.028f, 0}) * Upright);
    mesh.Tube(Wood, {{0, -0.19f, 0}, {0, -0.22f, 0}}, 0.008f, 6);
}

void LuckyCharm(Mesh& mesh) {
    AddCord(mesh, {0, -0.13f, 0});
    for (float y : {-0.07f, -0.088f, -0.106f}) mesh.Ball(Plastic(0x2A78C8), {0, y, 0}, vec3(0.008f), 8);
    Line3 shoe;
    for (vec2 p : Arc({0, -0.165f}, 0.036f, -55, 235, 12)) shoe.push_back({p * vec2(0.9f, 1), 0});
    mesh.Tube(Gold, shoe, 0.008f, 6);
    for (vec2 leaf : Circle({0, -0.166f}, 0.011f, 4))
        mesh.Ball(Plastic(0x2F9A5B), {leaf, 0}, {0.009f, 0.009f, 0.002f}, 8);
}

void AddPennant(Mesh& mesh, vec3 top, uint32_t color, std::string_view text) {
    AddCutOut(mesh, Cloth(0xE6B84A),
              {{-0.062f, 0.003f}, {0.062f, 0.003f}, {0.062f, -0.105f}, {0, -0.17f}, {-0.062f, -0.105f}}, top);
    AddCutOut(mesh, Cloth(color), {{-0.055f, 0}, {0.055f, 0}, {0.055f, -0.1f}, {0, -0.158f}, {-0.055f, -0.1f}}, top,
              0.005f);
    for (float way : {-1.f, 1.f})
        mesh.Text(White, text, Facing(top, {0, 0, way}), {0, -0.06f}, FittingHeight(text, 0.09f, 0.045f), 0.004f);
}

void Pennant(Mesh& mesh) {
    for (float x : {-0.055f, 0.055f}) AddCord(mesh, {x, -0.06f, 0});
    AddPennant(mesh, {0, -0.06f, 0}, HouseOrange, "RW");
}

// Along the top of the driver's window

void SidePennant(Mesh& mesh) {
    AddPennant(mesh, {-0.2f, 0, 0}, HousePetrol, "LONG");
    AddPennant(mesh, {-0.06f, 0, 0}, 0x8C1F1F, "HAUL");
}

void AddValance(Mesh& mesh, float half, uint32_t color, uint32_t tassel, float drop) {
    const int scallops = int(half * 2 / 0.085f);
    Line2 outline{{half, 0}, {-half, 0}};
    for (float x : Steps(-half, half, scallops * 4))
        outline.push_back({x, -drop + 0.014f * std::cos((x + half) / half * Pi * float(scallops))});
    AddCutOut(mesh, Cloth(color), outline, {});
    for (float x : Steps(-half, half, scallops)) {
        mesh.Tube(Cloth(tassel), {{x, 0.014f - drop, 0}, {x, -drop - 0.02f, 0}}, 0.002f, 3);
        mesh.Ball(Cloth(tassel), {x, -drop - 0.026f, 0}, {0.009f, 0.013f, 0.009f}, 6);
    }
}

void Tassels(Mesh& mesh) { AddValance(mesh, 0.42f, 0x1D4F9C, 0xF0F0EC, 0.06f); }

void Curtain(Mesh& mesh) {
    const Surface cloth{[](vec2 p) {
        const float gathered = 1 - 0.62f * Smooth(0, 0.62f, p.y) + 0.2f * Smooth(0.62f, 1, p.y);
        return vec3(-0.47f + p.x * 0.36f * gathered, -p.y * 0.72f, 0.012f * std::sin(p.x * 31));
    }};
    for (const Surface& side : {Lift(cloth, 0.001f), Lift(Reversed(cloth), 0.001f)})
        mesh.Skin(Cloth(0x8C1F2B), side, Steps(0, 1, 20), Steps(0, 1, 6));
    mesh.Box(Cloth(0xE6B84A), {-0.4f, -0.45f, 0}, {0.15f, 0.025f, 0.035f}, 0.008f);
    AddValance(mesh, 0.46f, 0x8C1F2B, 0xE6B84A, 0.05f);
}

void NamePlate(Mesh& mesh) {
    const vec3 middle(-0.15f, -0.075f, 0);
    mesh.Box(Plastic(0xF2C230), middle, {0.36f, 0.09f, 0.006f}, 0.002f);
    for (float way : {-1.f, 1.f}) {
        mesh.Rim(Black, Facing(middle + vec3(0, 0, way * 0.003f), {0, 0, way}), Rect({0, 0}, {0.35f, 0.08f}, 0.008f, 1),
                 0.005f, 0.001f);
        mesh.Text(Dark, "CAPTAIN", Facing(middle, {0, 0, way}), {0, 0}, 0.046f, 0.005f);
        mesh.Tube(Alu, {middle + vec3(way * 0.15f, 0.04f, 0), middle + vec3(way * 0.15f, 0.08f, 0)}, 0.002f, 3);
    }
}

// Across the top of the windscreen

void Fringe(Mesh& mesh) { AddValance(mesh, 0.95f, 0x8C1F2B, 0xE6B84A, 0.065f); }

vec3 OnGarland(float x) { return {x, -0.012f - 0.05f * std::abs(std::sin((x + 0.95f) / 1.9f * 3 * Pi)), 0}; }

void AddGarland(Mesh& mesh) {
    Line3 cord;
    for (float x : Steps(-0.95f, 0.95f, 24)) cord.push_back(OnGarland(x));
    mesh.Tube(Black, cord, 0.002f, 3);
}

void Bunting(Mesh& mesh) {
    AddGarland(mesh);
    size_t flag = 0;
    for (float x : Steps(-0.9f, 0.9f, 19))
        AddCutOut(mesh, Cloth(Festive[flag++ % std::size(Festive)]), {{-0.036f, 0}, {0.036f, 0}, {0, -0.075f}},
                  OnGarland(x));
}

void FairyLights(Mesh& mesh) {
    AddGarland(mesh);
    size_t bulb = 0;
    for (float x : Steps(-0.92f, 0.92f, 25))
        mesh.Ball(Shining(Festive[bulb++ % std::size(Festive)]), OnGarland(x) - vec3(0, 0.014f, 0),
                  {0.009f, 0.014f, 0.009f}, 6);
}

void LightSign(Mesh& mesh) {
    const vec3 middle(0.38f, -0.085f, 0);
    mesh.Box(GlossBlack, middle, {0.56f, 0.12f, 0.014f}, 0.005f);
    for (float way : {-1.f, 1.f}) {
        const Surface face = Facing(middle + vec3(0, 0, way * 0.007f), {0, 0, way});
        mesh.Rim(Shining(0x3FC0F0), face, Rect({0, 0}, {0.54f, 0.1f}, 0.02f, 2), 0.005f, 0.003f);
        mesh.Text(Sign(0xFF5A8A), "ON THE ROAD", face, {0, 0}, 0.048f, 0.003f);
        mesh.Tube(Alu, {middle + vec3(way * 0.22f, 0.05f, 0), middle + vec3(way * 0.22f, 0.09f, 0)}, 0.002f, 3);
    }
}

// Fans

void AddFanHead(Model& fan, vec3 at, float radius, const Look& cage, const Look& blade, int blades) {
    Mesh head;
    head.Lathe(cage, Arc({0, 1}, 0.05f, 0, 360, 5), 18, Forward);
    head.Ball(cage, {0, 0, 0.3f}, {0.36f, 0.36f, 0.55f}, 10);
    head.Ball(cage, {0, 0, -0.3f}, {0.2f, 0.2f, 0.06f}, 8);
    for (vec2 way : Circle({0, 0}, 1, 14))
        head.Tube(cage, {{way * 0.15f, -0.3f}, {way * 0.8f, -0.24f}, {way, 0}}, 0.014f, 3);
    Mesh wheel;
    for (int i = 0; i < blades; i++) {
        Mesh one;
        one.Ball(blade, {0, 0.52f, 0}, {0.9f / float(blades), 0.38f, 0.02f}, 8);
        wheel.Add(one, Turned(360.f * float(i) / float(blades), {0, 0, 1}) * Turned(22, {0, 1, 0}));
    }
    fan.mesh.Add(head, At(at) * Scaled(vec3(radius)));
    fan.Add("blades", at).mesh.Add(wheel, At(at) * Scaled(vec3(radius)));
}

void AddStand(Mesh& mesh, const Look& look, float height) {
    mesh.Lathe(look, {{height, 0}, {height, 0.008f}, {0.02f, 0.01f}, {0.012f, 0.04f}, {0, 0.045f}}, 12,
               At({0, 0, 0.025f}) * Upright);
}

void DeskFan(Model& fan) {
    AddStand(fan.mesh, White, 0.1f);
    AddFanHead(fan, {0, 0.11f, 0}, 0.065f, White, Plastic(0x4FA8E0), 3);
}

void RetroFan(Model& fan) {
    AddStand(fan.mesh, Plastic(0x2F6B5A), 0.11f);
    AddFanHead(fan, {0, 0.125f, 0}, 0.075f, Chrome, Gold, 4);
}

void TwinFan(Model& fan) {
    AddStand(fan.mesh, Black, 0.085f);
    fan.mesh.Tube(Black, {{-0.06f, 0.085f, 0.025f}, {0.06f, 0.085f, 0.025f}}, 0.008f, 6);
    for (float x : {-0.062f, 0.062f}) AddFanHead(fan, {x, 0.09f, 0}, 0.055f, Black, Plastic(HouseOrange), 5);
}

void TurboFan(Model& fan) {
    AddStand(fan.mesh, Gunmetal, 0.06f);
    AddFanHead(fan, {0, 0.115f, 0}, 0.066f, Gunmetal, Alu, 9);
    const mat4 place = At({0, 0.115f, 0}) * Forward;
    fan.mesh.Lathe(Plastic(0xC8201A),
                   {{0.06f, 0.055f}, {0.02f, 0.078f}, {-0.025f, 0.076f}, {-0.025f, 0.069f}, {0.06f, 0.055f}}, 20,
                   place);
    fan.mesh.Lathe(Shining(0x3FC0F0), {{-0.026f, 0.075f}, {-0.026f, 0.07f}}, 20, place);
}

// Faces on a spring

constexpr float FaceRadius = 0.04f;

void AddStroke(Mesh& mesh, const Surface& face, const Line2& line) {
    Line3 path;
    for (vec2 p : line) path.push_back(face.at(p));
    mesh.Tube(Matt(0x3A2210), path, 0.0022f, 4);
}

template <void (*Build)(Mesh&)>
void OnSpring(Model& emoji) {
    emoji.mesh.Lathe(Black, {{0.008f, 0}, {0.007f, 0.02f}, {0, 0.025f}}, 12, Upright);
    Build(emoji.Add("face", {0, 0.006f, 0}).mesh);
}

// Its surface runs from -1 to 1 across the face.
Surface AddFace(Mesh& mesh) {
    const vec3 middle(0, 0.085f, 0);
    Line3 spring;
    for (float t : Steps(0, 1, 30))
        spring.push_back({0.009f * std::cos(t * 31), 0.006f + t * 0.042f, 0.009f * std::sin(t * 31)});
    mesh.Tube(Chrome, spring, 0.0016f, 3);
    mesh.Ball(Plastic(0xFFC81E), middle, vec3(FaceRadius), 20);
    const Surface face{[middle](vec2 p) {
        return middle + vec3(Turned(18, {1, 0, 0}) * vec4(glm::normalize(vec3(p, -1)) * FaceRadius, 0));
    }};
    AddStroke(mesh, face, Arc({0, 0.05f}, 0.6f, 205, 335, 8));
    return face;
}

void AddEye(Mesh& mesh, const Surface& face, float x) {
    mesh.Ball(Matt(0x3A2210), face.at({x, 0.25f}), {0.0048f, 0.008f, 0.004f}, 8);
}

void Smile(Mesh& mesh) {
    const Surface face = AddFace(mesh);
    for (float x : {-0.33f, 0.33f}) AddEye(mesh, face, x);
}

void Wink(Mesh& mesh) {
    const Surface face = AddFace(mesh);
    AddEye(mesh, face, -0.33f);
    AddStroke(mesh, face, Arc({0.36f, 0.1f}, 0.22f, 25, 155, 4));
    mesh.Ball(Matt(0xE8506A), face.at({0.14f, -0.66f}), {0.008f, 0.009f, 0.004f}, 8);
}

void Shades(Mesh& mesh) {
    const Surface face = AddFace(mesh);
    for (float x : {-0.42f, 0.42f})
        mesh.Panel(GlossBlack, face,
                   Round({{x - 0.26f, -0.02f}, {x + 0.26f, -0.02f}, {x + 0.38f, 0.46f}, {x - 0.38f, 0.46f}}, 0.18f, 2),
                   0.004f, 0);
    AddStroke(mesh, face, {{-3, 1}, {-1.2f, 0.55f}, {-0.5f, 0.42f}, {0, 0.38f}, {0.5f, 0.42f}, {1.2f, 0.55f}, {3, 1}});
}

void Hearts(Mesh& mesh) {
    const Surface face = AddFace(mesh);
    for (float x : {-0.42f, 0.42f}) {
        const Line2 lobes =
            Joined(Arc({x + 0.15f, 0.36f}, 0.17f, -30, 150, 5), Arc({x - 0.15f, 0.36f}, 0.17f, 30, 210, 5));
        mesh.Panel(Plastic(0xE0202E), face, Joined(lobes, {{x, -0.02f}}), 0.003f, 0);
    }
}

}  // namespace

Model BuildConsoleAccessory(int number) { return Chosen({Still<Cactus>, Still<Mug>, Dog, Still<Trophy>}, number); }
Model BuildWindowAccessory(int number) {
    return Chosen({Still<Dice>, Still<PineTree>, Still<LuckyCharm>, Still<Pennant>}, number);
}
Model BuildLeftWindowAccessory(int number) {
    return Chosen({Still<SidePennant>, Still<Tassels>, Still<Curtain>, Still<NamePlate>}, number);
}
Model BuildWindshieldAccessory(int number) {
    return Chosen({Still<Fringe>, Still<Bunting>, Still<FairyLights>, Still<LightSign>}, number);
}
Model BuildFanAccessory(int number) { return Chosen({DeskFan, RetroFan, TwinFan, TurboFan}, number); }
Model BuildEmojiAccessory(int number) {
    return Chosen({OnSpring<Smile>, OnSpring<Wink>, OnSpring<Shades>, OnSpring<Hearts>}, number);
}

}  // namespace content
