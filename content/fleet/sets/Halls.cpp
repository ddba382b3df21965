// Round halls, so that a camera which circles the truck always has a wall behind it.
#include "content/fleet/Materials.h"
#include "content/fleet/Palette.h"
#include "content/fleet/Rows.h"
#include "content/fleet/Wheels.h"
#include "content/fleet/sets/Sets.h"

namespace content {
using namespace palette;
namespace {

constexpr float Radius = HallSize.x / 2 - 1;
constexpr float Height = HallSize.y;
constexpr int Bays = 20;
constexpr float BayWidth = 2 * Pi * Radius / Bays + 0.06f;
constexpr float SignAngle = -36;  // behind the truck for a camera that sees its front and its driver's side
constexpr vec3 TruckPlace{0, 0, 2};

struct HallStyle {
    uint32_t wall, floor, slats, light;
};

// Looks from the wall at the middle; angle 0 is behind the truck.
mat4 BayPlace(float degrees, float radius = Radius) { return At({}, degrees) * At({0, 0, -radius}); }

Mesh BuildBay(const HallStyle& style, bool slatted) {
    Mesh bay;
    const size_t first = bay.Mark();
    bay.Skin(Matt(style.wall), Facing({}, {0, 0, 1}), Steps(-BayWidth / 2, BayWidth / 2, 2), {0, 1, 3, 5.5f, Height});
    for (float x = -2.4f; slatted && x < 2.5f; x += 0.3f)
        bay.Box(Matt(style.slats), {x, 3.4f, 0.08f}, {0.14f, 6, 0.12f}, 0);
    for (MeshPoint& point : std::span(bay.vertices).subspan(first))
        point.light = 1 - 0.6f * Smooth(1, Height, point.position.y);
    bay.Box(Grey, {BayWidth / 2, Height / 2, 0.15f}, {0.5f, Height, 0.4f}, 0.04f);
    bay.Box(Shining(0xFFF0DC), {BayWidth / 2, 3.4f, 0.36f}, {0.07f, 5.6f, 0.02f}, 0);
    bay.Box(Black, {0, 0.15f, 0.1f}, {BayWidth, 0.3f, 0.2f}, 0.02f);
    bay.Box(Shining(style.light), {0, 0.32f, 0.06f}, {BayWidth, 0.04f, 0.1f}, 0);
    bay.Box(Grey, {0, 6.65f, 0.3f}, {BayWidth, 0.4f, 0.6f}, 0.03f);
    return bay;
}

void AddRing(Mesh& mesh, const Look& look, float y, float inner, float outer) {
    mesh.Lathe(look, {{y, inner}, {y, outer}}, 64, Upright);
}

Model BuildHall(std::string name, const HallStyle& style) {
    Model hall{.name = std::move(name), .material = materials::Building};
    Mesh walls;
    const Mesh bays[] = {BuildBay(style, false), BuildBay(style, true)};
    for (int bay = 0; bay < Bays; bay++) walls.Add(bays[bay % 2], BayPlace(360.f * float(bay) / Bays));
    walls.Lathe(Matt(0x4A4E54), {{Height, Radius + 1}, {Height, 0}}, Bays, Upright);
    for (float radius : {4.f, 7.5f, 11.f})
        walls.Lathe(Shining(0xFFF6EA), {{Height - 0.9f, radius + 0.2f}, {Height - 0.9f, radius - 0.2f}}, 48, Upright);
    AddRing(walls, Shining(style.light), 0, 6.4f, 6.48f);
    AddRing(walls, Steel, 0, 6.48f, 6.6f);
    hall.AddMesh("Walls", walls).castsShadow = false;

    Model& floor = hall.Add("Floor");
    AddRing(floor.mesh, {Hex(0x7A7E84), Made::Wall}, 0, 0, 6.4f);
    AddRing(floor.mesh, {Hex(style.floor), Made::Wall}, 0, 6.6f, Radius + 1);
    floor.material = materials::Ground;
    floor.castsShadow = false;
    hall.AddBox("Ground", {{-Radius, -1, -Radius}, {Radius, 0, Radius}});
    hall.Add("PlanarFloor");
    hall.Add("lookAtTarget", vec3(0, 1.8f, 0));

    Model& lights = hall.Add("Lights");
    AddSpot(lights, {-7, 7, 10}, {0, 1.5f, 1}, {Hex(0xFFF2E0), 8, 32, 62});
    AddSpot(lights, {9, 7, 6}, {0, 1.5f, 0}, {Hex(0xDCE8FF), 5, 32, 62});
    AddSpot(lights, {-9, 6, -7}, {0, 1.5f, -1}, {Hex(0xFFF2E0), 4, 32, 62});
    AddSpot(lights, {7, 7, -9}, {0, 1.5f, -1}, {Hex(0xDCE8FF), 4, 32, 62});
    return hall;
}

// The board on which the game writes the player's company.
void AddCompanySign(Model& hall, float degrees) {
    const mat4 place = BayPlace(degrees, Radius - 0.3f);
    Mesh board;
    board.Box(Matt(0x24272B), {0, 4.2f, -0.1f}, {5, 1.5f, 0.16f}, 0.04f);
    board.Rim(Shining(HouseOrange), Facing({0, 4.2f, -0.02f}, {0, 0, 1}), Rect({0, 0}, {4.85f, 1.35f}, 0.08f), 0.03f);
    board.Move(0, place);
    Model& sign = hall.AddMesh("companySign", board, place);
    sign.Add("companyLogoImage", place * At({1.7f, 4.2f, 0.02f}, 180));
    sign.Add("companyNameText", place * At({-0.6f, 4.2f, 0.02f}, 180));
}

void AddPlanter(Mesh& mesh, const mat4& place) {
    Mesh planter;
    planter.Lathe(White, {{0.85f, 0}, {0.9f, 0.42f}, {0, 0.3f}}, 14, Upright);
    planter.Tube(Wood, {{0, 0.8f, 0}, {0, 2, 0}}, 0.04f, 5);
    for (uint32_t i = 0; i < 14; i++) {
        const vec3 aside = vec3(Chance(i), Chance(i + 20), Chance(i + 40)) - 0.5f;
        planter.Ball({Hex(0x3F6B35) * (0.7f + Chance(i + 60) * 0.6f), Made::Matt},
                     vec3(0, 2.2f, 0) + aside * vec3(0.7f, 1, 0.7f), vec3(0.3f), 7);
    }
    mesh.Add(planter, place);
}

void AddSofa(Mesh& mesh, const mat4& place) {
    Mesh sofa;
    sofa.Box(Matt(0x9A6238), {0, 0.3f, 0}, {2.4f, 0.36f, 0.9f}, 0.08f);
    sofa.Box(Matt(0x9A6238), {0, 0.62f, -0.38f}, {2.4f, 0.6f, 0.22f}, 0.08f);
    for (float x : {-1.2f, 1.2f}) sofa.Box(Matt(0x8A5630), {x, 0.4f, 0}, {0.22f, 0.56f, 0.95f}, 0.08f);
    sofa.Box(GlossBlack, {0, 0.2f, 1.3f}, {1.3f, 0.4f, 0.6f}, 0.03f);
    mesh.Add(sofa, place);
}

}  // namespace

void AddSpot(Model& parent, vec3 from, vec3 to, const LampSettings& lamp) {
    parent.Add("spot", Looking(from, to - from)).lamp = lamp;
}

void AddToolChest(Mesh& mesh, const mat4& place) {
    Mesh chest;
    chest.Box(Plastic(0xB9371C), {0, 0.58f, 0}, {1.5f, 0.95f, 0.6f}, 0.03f);
    chest.Box(Black, {0, 1.07f, 0}, {1.56f, 0.05f, 0.66f});
    for (float y : Steps(0.25f, 0.92f, 4)) chest.Box(Alu, {0, y, 0.31f}, {1.3f, 0.03f, 0.03f}, 0);
    for (float x : {-0.6f, 0.6f}) chest.Box(Rubber, {x, 0.06f, 0}, {0.08f, 0.12f, 0.5f}, 0);
    chest.Box(Grey, {0, 1.75f, -0.3f}, {1.5f, 1.2f, 0.03f}, 0);
    for (float x : Steps(-0.6f, 0.6f, 7))
        chest.Box(Alu, {x, 1.9f + x * 0.1f, -0.27f}, {0.04f, 0.4f - x * 0.2f, 0.02f}, 0);
    mesh.Add(chest, place);
}

void AddTyreRack(Mesh& mesh, const mat4& place) {
    Mesh rack;
    const Mesh tyre = BuildTyre(Axle::Front, 12);
    for (float y : {0.15f, 1.4f}) {
        for (float z : {-0.35f, 0.35f}) rack.Box(Plastic(HouseOrange), {0, y + 0.08f, z}, {3, 0.08f, 0.06f}, 0);
        for (float x : Steps(-1.2f, 1.2f, 6)) rack.Add(tyre, At({x, y + 0.5f, 0}));
    }
    for (float x : {-1.5f, 1.5f})
        for (float z : {-0.35f, 0.35f}) rack.Box(Plastic(0x1D4F9C), {x, 1.3f, z}, {0.08f, 2.6f, 0.08f}, 0);
    mesh.Add(rack, place);
}

Model BuildShowroom() {
    Model hall = BuildHall("Showroom", {0x4E8298, 0x4E5258, 0xE0B078, HouseOrange});
    Mesh furniture;
    for (float angle : {-72.f, 36.f, 108.f, 180.f, 252.f}) {
        AddSofa(furniture, BayPlace(angle, Radius - 1.2f));
        AddPlanter(furniture, BayPlace(angle + 6.5f, Radius - 1));
    }
    furniture.BakeLight(0.7f);
    hall.AddMesh("Furniture", furniture).castsShadow = false;
    hall.Add("showroomTruckSpawnPoint", TruckPlace);
    Model& places = hall.Add("showroomCharacterSpawnPointList");
    for (vec3 place : {vec3(-2.6f, 0, 1.6f), vec3(2.4f, 0, 3.6f), vec3(-2.5f, 0, -0.8f)})
        places.Add("place", At(place, -35));
    hall.Add("logoParent", BayPlace(SignAngle * 2, Radius - 0.2f) * At({0, 4.1f, 0}) * Scaled(vec3(1.5f)));
    AddCompanySign(hall, 0);
    return hall;
}

Model BuildWorkshop() {
    Model hall = BuildHall("CompanyShowroomParent", {0xCCD2D6, 0x5A5E64, 0xDCE0E4, 0xF2B030});
    Mesh furniture;
    for (int bay = 0; bay < Bays; bay++) {
        const mat4 place = BayPlace(360.f * float(bay) / Bays, Radius - 0.8f);
        if (bay % 4 == 1) AddTyreRack(furniture, place);
        if (bay % 2 == 0)
            for (float x : {-0.85f, 0.85f}) AddToolChest(furniture, place * At({x, 0, 0}));
    }
    hall.AddMesh("Furniture", furniture).castsShadow = false;
    hall.Add("SpawnPoint", TruckPlace);
    AddCompanySign(hall, SignAngle * 2);
    return hall;
}

Model BuildOfferStage() {
    Model hall = BuildHall("SpecialOfferParent", {0x7458A8, 0x3E3C46, 0xD8B060, 0xF2B030});
    hall.Add("Camera", Looking({-7.5f, 1.6f, 11}, {10.6f, 0.5f, -8.2f}));
    return hall;
}

Model BuildTrailerStage() {
    Model backdrop = BuildHall("renderObjects", {0x527C7C, 0x4A6264, 0x7C9C9E, 0xFFB22E});
    backdrop.children.remove_if([](const Model& part) { return part.name == "PlanarFloor"; });
    Model stage{.name = "TrailerPreviewStage"};
    stage.children.push_back(backdrop);
    stage.Add("trailersParent");
    stage.Add("renderPositionTransform", vec3(0, CouplingHeight, 5.5f));
    stage.Add("renderCamera", Looking({-12.5f, 4.6f, 12.5f}, {12.5f, -2.8f, -11.3f})).Hidden();
    return stage;
}

}  // namespace content
