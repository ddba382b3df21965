#include "content/world/surfaces/Paving.h"

#include "content/world/plan/country/Ground.h"

namespace content::world {

namespace {

const Vec3 Gravel = Hex(0x827C6E);

Vec3 VergeColour(const Cell& cell, Vec3 position) {
    return mix(Hex(0x857C64), Hex(cell.country.BiomeAt(OnMap(position)).ground[1]) * 0.8f, 0.6f) * 0.85f;
}

uint32_t AddSweptPoint(Mesh& mesh, const Look& look, const Section& section, Vec2 point, Vec2 run) {
    const Vec3 normal = normalize(Up * run.x - normalize(section.out) * run.y);
    const bool isPatterned = look.made == Made::Paving || WithoutLines(look.made) == Made::Road;
    const Vec2 uv = isPatterned ? Vec2(point.x * length(section.out), section.along) : Vec2(0);
    const uint32_t index = mesh.Point(section.At(point), normal, look, uv);
    mesh.vertices[index].light = section.light;
    return index;
}

}  // namespace

Vec3 RoadColour(const Cell& cell, const Sample& sample) {
    const Biome& biome = cell.country.BiomeAt(OnMap(sample.position));
    const uint32_t unpaved = biome.IsDesert() ? 0xA88A60 : biome.name == "taiga" ? 0xA9B6BE : 0x877A68;
    const Vec3 asphalt = Hex(biome.IsDesert() ? 0x5E5B58 : 0x55575B);
    if (sample.unpaved == 0) return asphalt;
    Vec3 around = CoverAt(cell, sample.position, Up).colour;
    around.g = std::min(around.g, (around.r + around.b) / 2);  // the dust of a meadow is not green
    return mix(asphalt, mix(Hex(unpaved) * 0.8f, around * 1.15f, 0.68f), sample.unpaved);
}

Look LawnLook(const Cell& cell, Vec3 position) {
    const bool desert = cell.country.BiomeAt(OnMap(position)).IsDesert();
    return {VergeColour(cell, position) * (desert ? Vec3(0.9f, 0.95f, 1) : Vec3(0.72f, 0.85f, 0.62f)), Made::Ground};
}

float CarriagewayPlace(const Sample& sample, float out) {
    const float innerLine = glm::mix(0.05f, 1.9f, sample.highway), outerLine = glm::mix(3.6f, 9.1f, sample.highway);
    return HalfLanePair * (2 * (out - innerLine) / (outerLine - innerLine) - 1);
}

float EdgePlace(const Way& way, const Sample& sample, int side) {
    const float outer = way.Outer(sample, side);
    return sample.highway > 0 ? CarriagewayPlace(sample, outer) : outer;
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
            return AddSweptPoint(mesh, look, section, point, run);
        };
        const uint32_t corners[] = {corner(from, profile[i]), corner(from, profile[i + 1]), corner(to, profile[i + 1]),
                                    corner(to, profile[i])};
        mesh.Quad(corners[0], corners[1], corners[2], corners[3]);
    }
}

void AddShaded(Mesh& mesh, const Look& look, const Section& from, const Section& to, std::span<const Vec3> profile) {
    const auto first = uint32_t(mesh.Mark());
    for (size_t i = 0; i < profile.size(); i++) {
        const Vec2 here = profile[i], before = profile[i - (i > 0)],
                   after = profile[std::min(i + 1, profile.size() - 1)];
        const Vec2 run = normalize(after - before);
        for (const Section* section : {&from, &to})
            AddSweptPoint(mesh, {look.color * profile[i].z, look.made}, *section, here, run);
        const uint32_t next = first + 2 * uint32_t(i);
        if (i > 0) mesh.Quad(next - 2, next, next + 1, next - 1);
    }
}

// Its normals all point up and its colours belong to the sections, so that stretches share their corners when packed.
void AddVerge(const Cell& cell, const Section& from, const Section& to, Mesh& mesh) {
    constexpr Vec3 Bank[] = {{0, 0, 0.9f}, {1.2f, -0.11f, 0}, {2.6f, -0.6f, 0}};  // out, up, share of gravel
    const auto first = uint32_t(mesh.Mark());
    for (const Section* section : {&from, &to}) {
        const Vec3 around = CoverAt(cell, section->At({6, 0}), Up).colour;
        for (Vec3 point : Bank) mesh.Point(section->At(point), Up, {mix(around, Gravel, point.z), Made::Ground});
    }
    for (uint32_t i : {first, first + 1}) mesh.Quad(i, i + 1, i + 4, i + 3);
}

void AddGentleBank(const Cell& cell, const Section& from, const Section& to, Vec2 edge, float reach, Mesh& mesh) {
    constexpr float Embedded = 0.25f, Beyond = 2;
    const auto groundAt = [&](Vec3 point) { return GroundHeight(cell, OnMap(point)); };
    const auto first = uint32_t(mesh.Mark());
    for (const Section* section : {&from, &to}) {
        const Vec3 out = section->At({edge.x + reach, 0});
        const Look look{CoverAt(cell, out, Up).colour, Made::Ground};
        mesh.Point(section->At(edge), Up, look);
        const float ground = std::min(groundAt(out), groundAt(section->At({edge.x + reach + Beyond, 0})));
        mesh.Point(AtHeight(OnMap(out), ground - Embedded), Up, look);
    }
    mesh.Quad(first, first + 1, first + 3, first + 2);
}

}  // namespace content::world
