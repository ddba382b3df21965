#include "content/world/models/Prop.h"

#include <stdexcept>

#include "content/world/models/towns/Walls.h"
#include "content/world/surfaces/Paving.h"

namespace content::world {
namespace {

// The kit gives its shapes uv, of which the shader would make windows.
void WithoutWindows(Mesh& mesh, size_t first) {
    for (MeshPoint& point : std::span(mesh.vertices).subspan(first))
        if (point.made == Made::Facade) point.uv = Vec2(0);
}

}  // namespace

void Prop::Face(const Look& look, std::initializer_list<Vec3> corners, Vec3 outwards) {
    AddFace(mesh, look, corners, outwards);
}

void Prop::Block(const Look& look, Vec3 foot, Vec3 size, float bevel) {
    if (foot.y <= 0.5f && (bevel == 0 || !IsNear()))  // nobody sees its underside
        return Taper(look, foot, OnMap(size), OnMap(size), size.y);
    const size_t first = mesh.Mark();
    mesh.Box(look, foot + Up * size.y / 2.f, size, IsNear() ? bevel : 0);
    WithoutWindows(mesh, first);
}

void Prop::Wall(const Look& look, Vec3 foot, Vec3 size, float bevel) {
    Block(look, foot, size, bevel);
    Obstacle(foot, size);
}

void Prop::Storeys(Made made, Vec3 foot, Vec3 size, Vec2 pitch, Vec3 tint) {
    const Opening opening = made == Made::Facade ? Opening::Casement : Opening::Usual;
    AddStoreys(*this, {opening, pitch, tint, made}, foot, size);
}

void Prop::GableRoof(const Look& roof, const Look& gable, Vec3 foot, Vec3 size, float overhang, bool alongZ) {
    const Vec3 ridge = alongZ ? Vec3(0, 0, 1) : Vec3(1, 0, 0), across = Vec3(ridge.z, 0, ridge.x);
    const float halfLength = dot(size, ridge) / 2, halfWidth = dot(size, across) / 2;
    const Vec3 top = foot + Up * size.y, end = ridge * (halfLength + (alongZ ? overhang : overhang / 3)),
               thick = Up * 0.22f;
    const Look underside{Hex(0x5A4A3C), Made::Matt};
    for (float hand : {-1.f, 1.f}) {
        const Vec3 eave = top + (across * hand * halfWidth - Up * size.y) * (1 + overhang / halfWidth);
        Face(roof, {eave - end + thick, eave + end + thick, top + end + thick, top - end + thick}, Up);
        const Vec3 wall = ridge * hand * halfLength;
        Face(gable, {foot + wall - across * halfWidth, foot + wall + across * halfWidth, top + wall + thick}, wall);
        if (IsFar() || (!IsNear() && overhang < 0.6f)) continue;
        Face(underside, {eave - end, eave + end, top + end, top - end}, -Up);
        Face(underside, {eave - end, eave + end, eave + end + thick, eave - end + thick}, across * hand);
        for (Vec3 verge : {end, -end})
            Face(underside, {eave + verge, top + verge, top + verge + thick, eave + verge + thick}, verge);
    }
}

void Prop::Taper(const Look& look, Vec3 foot, Vec2 bottom, Vec2 top, float height) {
    const Vec3 low = AtHeight(bottom / 2.f, 0), high = AtHeight(max(top, 0.02f) / 2.f, 0), summit = foot + Up * height;
    for (Vec3 out : Compass) {
        const Vec3 left = out - cross(out, Up), right = out + cross(out, Up);
        Face(look, {foot + left * low, foot + right * low, summit + right * high, summit + left * high}, out);
    }
    if (std::min(top.x, top.y) > 0.05f) Plate(look, summit, top, Up);
}

void Prop::Column(const Look& look, Vec3 foot, const Line2& profile, int sides) {
    Line2 alongAxis;
    for (auto point = profile.rbegin(); point != profile.rend(); ++point) alongAxis.emplace_back(point->y, point->x);
    const size_t first = mesh.Mark();
    mesh.Lathe(look, alongAxis, Sides(sides), content::At(foot) * Upright);
    WithoutWindows(mesh, first);
}

void Prop::Dome(const Look& look, Vec3 foot, float radius, float height) {
    Line2 profile;
    for (float angle : Steps(0, Pi / 2, IsFar() ? 4 : 6))
        profile.emplace_back(radius * std::cos(angle) + 0.01f, height * std::sin(angle));
    Column(look, foot, profile, radius > 4 ? 32 : 16);
}

void Prop::Beam(const Look& look, Vec3 from, Vec3 to, float thickness) {
    mesh.Tube(look, {from, to}, thickness * 0.6f, IsNear() ? 5 : 3);
}

void Prop::Roller(const Look& look, Vec3 middle, float radius, float width, int sides) {
    mesh.Lathe(look, {{width / 2, 0}, {width / 2, radius}, {-width / 2, radius}, {-width / 2, 0}}, Sides(sides),
               content::At(middle));
}

void Prop::Plate(const Look& look, Vec3 middle, Vec2 size, Vec3 outwards) {
    const bool lying = std::abs(outwards.y) > 0.9f;
    const Vec3 right = (lying ? Vec3(1, 0, 0) : cross(outwards, Up)) * size.x / 2.f,
               up = (lying ? Vec3(0, 0, 1) : Up) * size.y / 2.f;
    Face(look, {middle - right - up, middle + right - up, middle + right + up, middle - right + up}, outwards);
}

void Prop::Disc(const Look& look, Vec3 middle, float radius, Vec3 outwards) {
    const Surface face = Facing(middle, outwards);
    const auto first = uint32_t(mesh.Mark());
    for (Vec2 point : Circle({0, 0}, radius, IsNear() ? 16 : 8)) mesh.Point(face.at(point), outwards, look);
    for (uint32_t i = first + 2; i < mesh.Mark(); i++) mesh.Triangle(first, i - 1, i);
}

void Prop::Words(const Look& look, std::string_view text, Vec3 middle, float height, Vec3 outwards) {
    // Letters cost their tile a draw of their own.
    constexpr float ReadFromAfar = 0.8f;
    if (IsNear() || (height > ReadFromAfar && !IsFar()))
        mesh.Text(look, text, Facing(middle, outwards), {0, 0}, height, 0.025f);
}

void Prop::Fruit(uint32_t colour, Vec3 foot, Vec2 size) {
    constexpr float Base = 0.14f, Radius = 0.13f;
    constexpr int Rows = 3;
    Taper({Hex(colour) * 0.7f, Made::Matt}, foot, size, size * 0.8f, Base);
    for (int i = 0; i < Rows * Rows; i++) {
        if (!IsNear()) return;
        const Vec2 place = (Vec2(i % Rows, i / Rows) / float(Rows - 1) - 0.5f) * (size - 2 * Radius);
        const float ripe = 0.85f + 0.1f * float(i * 5 % 4);
        Column({Hex(colour) * ripe, Made::Matt}, foot + AtHeight(place, i == Rows * Rows / 2 ? 1.6f * Base : Base),
               {{Radius, 0}, {0.75f * Radius, 0.7f * Radius}, {0, Radius}}, 4);
    }
}

void Prop::Add(const Prop& part, const Mat4& place) {
    mesh.Add(part.mesh, place);
    for (const Solid& solid : part.solids) Obstacle(Placed(place, solid.foot), abs(glm::mat3(place) * solid.size));
    for (const Lamp& lamp : part.lamps) lamps.emplace_back(lamp).position = Placed(place, lamp.position);
    for (const Tuft& tuft : part.flowers) flowers.emplace_back(tuft).foot = Placed(place, tuft.foot);
}

Prop PropRecipe::At(Detail detail) const {
    Prop prop(detail);
    build(prop);
    return prop;
}

const PropRecipes& AllProps() {
    static const PropRecipes all = [] {
        PropRecipes recipes;
        for (auto family :
             {HouseProps, LandmarkProps, StreetProps, RoadsideProps, SignProps, WorksProps, LotProps, CountryProps})
            std::ranges::move(family(), std::back_inserter(recipes));
        return recipes;
    }();
    return all;
}

const PropRecipe& PropNamed(std::string_view name) {
    const auto found = std::ranges::find(AllProps(), name, &PropRecipe::name);
    if (found == AllProps().end()) throw std::runtime_error("there is no model \"" + std::string(name) + "\"");
    return *found;
}

}  // namespace content::world
