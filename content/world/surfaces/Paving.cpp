#include "content/world/surfaces/Paving.h"

#include "content/world/plan/country/Ground.h"

namespace content::world {

namespace {

Vec3 VergeColour(const Cell& cell, Vec3 position) {
    return mix(Hex(0x857C64), Hex(cell.country.BiomeAt(OnMap(position)).ground[1]) * 0.8f, 0.6f) * 0.85f;
}

}  // namespace

Vec3 RoadColour(const Cell& cell, const Sample& sample) {
    const Biome& biome = cell.country.BiomeAt(OnMap(sample.position));
    const uint32_t unpaved = biome.IsDesert() ? 0xA88A60 : biome.name == "taiga" ? 0xA9B6BE : 0x877A68;
    const Vec3 asphalt = Hex(biome.IsDesert() ? 0x5E5B58 : 0x55575B);
    if (sample.unpaved == 0) return asphalt;
    const Vec3 around = CoverAt(cell, sample.position, Up).colour;
    return mix(asphalt, mix(Hex(unpaved) * 0.8f, around * 1.15f, 0.68f), sample.unpaved);
}

Look LawnLook(const Cell& cell, Vec3 position) {
    const bool desert = cell.country.BiomeAt(OnMap(position)).IsDesert();
    return {VergeColour(cell, position) * (desert ? Vec3(0.9f, 0.95f, 1) : Vec3(0.72f, 0.85f, 0.62f)), Made::Ground};
}

void AddFace(Mesh& mesh, const Look& look, std::initializer_list<Vec3> corners, Vec3 outwards) {
    const Vec3* corner = corners.begin();
    Vec3 normal = engine::Normalise(cross(corner[2] - corner[0], corners.end()[-1] - corner[1]));
    if (dot(normal, outwards) < 0) normal = -normal;
    const auto first = uint32_t(mesh.Mark());
    for (Vec3 point : corners) mesh.Point(point, normal, look);
    for (uint32_t i = 2; i < corners.size(); i++) mesh.Triangle(first, first + i - 1, first + i);
}

void AddPaint(Mesh& mesh, Vec3 from, Vec3 to, float width, const Look& look) {
    const Vec3 half = AtHeight(RightOf(normalize(OnMap(to - from))) * width / 2.f, 0), lift = Up * 0.025f;
    AddFace(mesh, look, {from - half + lift, from + half + lift, to + half + lift, to - half + lift});
}

void AddBarrier(Mesh& mesh, Vec3 from, Vec3 to, float height) {
    AddFace(mesh, Concrete, {from - Up, to - Up, to + Up * height, from + Up * height});
}

void AddSwept(Mesh& mesh, const Look& look, const Section& from, const Section& to, std::span<const Vec2> profile) {
    for (size_t i = 0; i + 1 < profile.size(); i++) {
        const Vec2 run = normalize(profile[i + 1] - profile[i]);
        const auto corner = [&](const Section& section, Vec2 point) {
            const Vec3 normal = normalize(Up * run.x - normalize(section.out) * run.y);
            const Vec2 uv = look.made == Made::Ground
                                ? Vec2(0)
                                : Vec2(point.x * length(section.out), section.along);  // open land has no fields
            const uint32_t index = mesh.Point(section.At(point), normal, look, uv);
            mesh.vertices[index].light = section.light;
            return index;
        };
        const uint32_t corners[] = {corner(from, profile[i]), corner(from, profile[i + 1]), corner(to, profile[i + 1]),
                                    corner(to, profile[i])};
        mesh.Quad(corners[0], corners[1], corners[2], corners[3]);
    }
}

void AddShaded(Mesh& mesh, const Look& look, const Section& from, const Section& to, std::span<const Vec3> profile) {
    for (size_t i = 0; i + 1 < profile.size(); i++) {
        const size_t first = mesh.Mark();
        AddSwept(mesh, look, from, to, std::array{Vec2(profile[i]), Vec2(profile[i + 1])});
        for (size_t corner = 0; corner < 4; corner++)
            mesh.vertices[first + corner].color *= profile[i + (corner == 1 || corner == 2)].z;
    }
}

void AddVerge(const Cell& cell, const Section& from, const Section& to, Mesh& mesh) {
    constexpr Vec2 Shoulder[] = {{0, 0}, {0.55f, -0.04f}}, Bank[] = {Shoulder[1], {1.5f, -0.13f}, {2.6f, -0.6f}};
    const Vec3 around = CoverAt(cell, from.At({6, 0}), Up).colour;
    const Vec3 gravel = mix(Hex(0x88806F), around, 0.25f);
    AddSwept(mesh, RoadLook(gravel), from, to, Shoulder);
    const size_t first = mesh.Mark();
    AddSwept(mesh, {around, Made::Ground}, from, to, Bank);
    for (size_t corner : {0, 3}) mesh.vertices[first + corner].color = mix(gravel, around, 0.3f);
}

}  // namespace content::world
