#include "engine/render/landscape/TileContent.h"

#include <algorithm>

#include "engine/render/landscape/GroundMesher.h"

namespace engine {
namespace {

constexpr int CoarsestLevelWithLamps = 2;
constexpr float PlantRadius = 9;

/// 0..1, always the same for one place.
float LuckAt(Vec2 place, uint32_t question) {
    uint32_t mixed =
        uint32_t(int(place.x * 2)) * 374761393u + uint32_t(int(place.y * 2)) * 668265263u + question * 974634777u;
    mixed = (mixed ^ (mixed >> 13)) * 1274126177u;
    return float((mixed ^ (mixed >> 16)) & 0xFFFF) / 0x10000;
}

template <class Model>
const Model& ModelOf(const std::vector<Model>& models, int32_t index) {
    if (size_t(index) >= models.size()) throw InputError("it was baked for other models");
    return models[index];
}

template <class Placed>
std::span<const Placed> Part(const std::vector<Placed>& all, LandscapeTile::Range range) {
    return std::span(all).subspan(range.first, range.end - range.first);
}

/// Sorts a decoded mesh's triangles anew, together with those that are added to it.
struct GrowingMesh {
    explicit GrowingMesh(ByteSpan encoded) {
        MeshData decoded = DecodeLandscapeMesh(encoded);
        mesh.vertices = std::move(decoded.vertices);
        triangles = std::move(decoded.indices);
    }
    MeshData Finish() {
        if (!triangles.empty()) mesh.AddTriangles(triangles);
        return std::move(mesh);
    }

    MeshData mesh;
    std::vector<uint32_t> triangles;
};

void AddSea(const LandscapeTile& tile, Vec3 colour, GrowingMesh& ground) {
    const auto first = uint32_t(ground.mesh.vertices.size());
    for (const Vec2& corner : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}) {
        const Vec2 place = tile.low + corner * tile.Size();
        ground.mesh.vertices.push_back({{place.x, 0, place.y}, Axis::Up, {}, PackColor(colour), Made::Water});
    }
    for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) ground.triangles.push_back(first + corner);
}

void AddThing(const PlacedThing& thing, const MeshData& model, GrowingMesh& structures) {
    const glm::mat3 turn = glm::mat3_cast(AngleAxis(thing.yaw, Axis::Up));
    const Vec3 paint = glm::sqrt(glm::max(thing.paint, 0.0f)), accent = glm::sqrt(glm::max(thing.accent, 0.0f));
    const auto first = uint32_t(structures.mesh.vertices.size());
    for (Vertex vertex : model.vertices) {
        vertex.position = thing.position + turn * vertex.position * thing.size;
        vertex.normal = turn * vertex.normal;
        if (const Tinted tinted = FinishOf(vertex.made).tinted; tinted != Tinted::No) {
            const Vec3 root = Vec3(vertex.color) * (tinted == Tinted::ByPaint ? paint : accent);
            vertex.color = glm::u8vec4(glm::min(root, 255.0f), vertex.color.a);
        }
        structures.mesh.vertices.push_back(vertex);
    }
    for (const uint32_t index : model.indices) structures.triangles.push_back(first + index);
}

void AddThings(std::span<const PlacedThing> things, const LandscapeModels& models, TileGrade grade,
               GrowingMesh& structures, std::vector<LandscapeModels::Lamp>& lamps) {
    const int detail = grade.near ? 0 : grade.level <= 1 ? 1 : 2;
    for (const PlacedThing& thing : things) {
        const LandscapeModels::Thing& model = ModelOf(models.things, thing.model);
        if (model.reach >= grade.level) AddThing(thing, model.meshes[detail], structures);
        if (grade.level > CoarsestLevelWithLamps) continue;
        for (const LandscapeModels::Lamp& lamp : model.lamps)
            lamps.emplace_back(lamp).position = thing.position + AngleAxis(thing.yaw, Axis::Up) * lamp.position;
    }
}

/// Far away there are fewer plants, and each is wider.
TileContent::Plant MakePlant(const PlacedPlant& plant, const LandscapeModels::PlantKind& kind, int level) {
    constexpr Vec2 Growth[] = {{1, 1}, {1, 1}, {1.25f, 1.05f}, {1.7f, 1.15f}, {2.7f, 1.4f}};
    const Vec2 place(plant.position.x, plant.position.z), growth = Growth[std::min(level, 4)];
    const float width = growth.x * (0.85f + 0.3f * LuckAt(place, 1));
    const Vec3 scale = kind.stretch * Vec3(width, growth.y, width) * plant.size;
    const Vec3 shade = glm::mix(Vec3(0.78f, 0.9f, 0.85f), Vec3(1.12f, 1.03f, 0.82f), LuckAt(place, 2));
    const Mat4 pose = Compose(plant.position, AngleAxis(360 * LuckAt(place, 3), Axis::Up), scale);
    return {Instance(pose, kind.tint * shade), kind.model, PlantRadius * std::max(scale.x, scale.y)};
}

/// Thick beside paving, where people look, and thin elsewhere.
std::vector<Instance> GrowGrass(const LandscapeTile& tile, const GroundPatch& patch) {
    constexpr float Pitch = 1.25f, BareVerge = 1.6f;
    const float step = tile.Size() / GroundPatch::Squares;
    std::vector<Instance> grass;
    for (float z = 0; z < tile.Size(); z += Pitch) {
        for (float x = 0; x < tile.Size(); x += Pitch) {
            const Vec2 seed = tile.low + Vec2(x, z),
                       inTile = Vec2(x, z) + Pitch * Vec2(LuckAt(seed, 1), LuckAt(seed, 2));
            const GroundPatch::Cover cover = patch.CoverAt(inTile / step);
            const float chance = cover.grass * (1 - cover.tilled) * (cover.clearance < 3 ? 0.6f : 0.12f);
            if (cover.clearance * step < BareVerge || LuckAt(seed, 3) > chance) continue;
            const Vec3 foot(tile.low.x + inTile.x, patch.HeightAt(inTile / step) - 0.04f, tile.low.y + inTile.y);
            grass.emplace_back(
                Compose(foot, AngleAxis(360 * LuckAt(seed, 4), Axis::Up), Vec3(0.5f + 0.7f * LuckAt(seed, 5))),
                cover.colour * 1.3f);
        }
    }
    return grass;
}

}  // namespace

TileContent TileContent::Make(const LandscapeData& data, const LandscapeModels& models, size_t index, TileGrade grade) {
    const LandscapeTile& tile = data.tiles[index];
    const GroundPatch patch = GroundPatch::Unpack(tile.patch, tile.Size());
    TileContent content;

    GrowingMesh ground(tile.paving), structures(tile.structures);
    if (std::ranges::max(patch.heights) > -2) MeshGround(tile, patch, ground.mesh, ground.triangles);
    if (std::ranges::min(patch.heights) < 0.2f) AddSea(tile, data.seaColour, ground);
    AddThings(Part(data.things, tile.things), models, grade, structures, content.lamps);
    content.ground = ground.Finish();
    content.structures = structures.Finish();
    content.bounds = content.ground.Measure();
    content.bounds.Add(content.structures.Measure());

    for (const PlacedPlant& placed : Part(data.plants, tile.plants)) {
        if (placed.reach < grade.level) continue;
        const Plant& plant =
            content.plants.emplace_back(MakePlant(placed, ModelOf(models.plantKinds, placed.kind), grade.level));
        content.bounds.Add(
            Bounds{placed.position - plant.radius / 2, placed.position + Vec3(0.5f, 2, 0.5f) * plant.radius});
    }
    if (grade.near && tile.level <= 1) content.grass = GrowGrass(tile, patch);
    return content;
}

}  // namespace engine
