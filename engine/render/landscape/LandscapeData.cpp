#include "engine/render/landscape/LandscapeData.h"

#include <algorithm>

#include "engine/assets/Deltas.h"

namespace engine {
namespace {

/// Lists of records are stored number by number: neighbours are alike in each, and that packs well.
template <class Record>
struct Column {
    float& (*number)(Record&);
    float step;
};

template <class Record>
void WriteColumns(ByteWriter& writer, std::vector<Record> records, std::span<const Column<Record>> columns,
                  size_t rowLength = 0) {
    for (const Column<Record>& column : columns) {
        std::vector<float> values;
        for (Record& record : records) values.push_back(column.number(record));
        writer.Write(PackRounded(values, column.step, rowLength));
    }
}

template <class Record>
void ReadColumns(ByteReader& reader, std::vector<Record>& records, std::span<const Column<Record>> columns,
                 size_t rowLength = 0) {
    for (const Column<Record>& column : columns) {
        const std::vector<float> values = UnpackRounded(reader.Get<Bytes>(), column.step, rowLength);
        if (values.size() != records.size()) throw InputError("its lists differ in length");
        for (size_t i = 0; i < values.size(); ++i) column.number(records[i]) = values[i];
    }
}

#define COLUMN(field, step) {[](auto& record) -> float& { return record.field; }, step}

// The colour is stored as the root of green, and how far red and blue are from that.
constexpr Column<GroundPatch::Cover> CoverColumns[] = {
    COLUMN(colour.r, 0.011f), COLUMN(colour.g, 0.015f),  COLUMN(colour.b, 0.013f), COLUMN(tilled, 0.125f),
    COLUMN(grass, 0.25f),     COLUMN(clearance, 0.125f), COLUMN(flora, 1)};
constexpr Column<PlacedThing> ThingColumns[] = {
    COLUMN(position.x, 0.02f), COLUMN(position.y, 0.01f), COLUMN(position.z, 0.02f), COLUMN(yaw, 0.05f),
    COLUMN(size, 0.05f),       COLUMN(paint.r, 0.005f),   COLUMN(paint.g, 0.005f),   COLUMN(paint.b, 0.005f),
    COLUMN(accent.r, 0.005f),  COLUMN(accent.g, 0.005f),  COLUMN(accent.b, 0.005f)};
constexpr Column<PlacedPlant> PlantColumns[] = {COLUMN(position.x, 0.5f), COLUMN(position.y, 0.25f),
                                                COLUMN(position.z, 0.5f), COLUMN(size, 0.125f)};

#undef COLUMN

template <class Record>
Bytes PackWhole(const std::vector<Record>& records, int32_t Record::* field) {
    std::vector<int32_t> values;
    for (const Record& record : records) values.push_back(record.*field);
    return PackDeltas(values);
}

template <class Record>
void UnpackWhole(ByteReader& reader, std::vector<Record>& records, int32_t Record::* field) {
    const std::vector<int32_t> values = UnpackDeltas(reader.Get<Bytes>());
    records.resize(values.size());
    for (size_t i = 0; i < values.size(); ++i) records[i].*field = values[i];
}

/// No wheel rolls on the coarser tiles unless it has left the road far behind.
float HeightStep(float tileSize) {
    return tileSize / GroundPatch::Squares / (tileSize <= 2 * LandscapeTile::FinestSize ? 64 : 36);
}

/// Orders the range so that each child's share lies together, all the way down.
template <class Placed>
void Distribute(std::vector<LandscapeTile>& tiles, size_t index, std::vector<Placed>& all,
                LandscapeTile::Range LandscapeTile::* range) {
    const LandscapeTile& tile = tiles[index];
    auto first = all.begin() + (tile.*range).first;
    const auto end = all.begin() + (tile.*range).end;
    if (tile.IsLeaf()) {
        const auto inRows = [](const Placed& one) { return std::pair(int(one.position.z / 32), one.position.x); };
        std::ranges::sort(first, end, {}, inRows);
        return;
    }
    const Vec2 middle = tile.low + tile.Size() / 2;
    for (uint32_t child = tile.firstChild; child < tile.firstChild + 4; ++child) {
        const auto last = std::partition(first, end, [&](const Placed& one) {
            return (one.position.x >= middle.x) == (tiles[child].low.x >= middle.x) &&
                   (one.position.z >= middle.y) == (tiles[child].low.y >= middle.y);
        });
        tiles[child].*range = {uint32_t(first - all.begin()), uint32_t(last - all.begin())};
        Distribute(tiles, child, all, range);
        first = last;
    }
}

template <class Value>
Value Bilinear(Vec2 place, int last, const auto& at) {
    const glm::ivec2 low = glm::clamp(glm::ivec2(place), 0, last - 1);
    const Vec2 share = place - Vec2(low);
    return glm::mix(glm::mix(at(low.x, low.y), at(low.x + 1, low.y), share.x),
                    glm::mix(at(low.x, low.y + 1), at(low.x + 1, low.y + 1), share.x), share.y);
}

}  // namespace

float GroundPatch::HeightAt(Vec2 place) const {
    return Bilinear<float>(place, Squares, [this](int column, int row) { return Height(column, row); });
}

GroundPatch::Cover GroundPatch::CoverAt(Vec2 place) const {
    const Vec3 colour = Bilinear<Vec3>(place / 2.0f, CoverAcross - 1, [this](int column, int row) {
        return cover[row * CoverAcross + column].colour;
    });
    const Vec3 rest = Bilinear<Vec3>(place / 2.0f, CoverAcross - 1, [this](int column, int row) {
        const Cover& point = cover[row * CoverAcross + column];
        return Vec3(point.tilled, point.grass, point.clearance);
    });
    return {colour, rest.x, rest.y, rest.z, float(FloraAt(place))};
}

int GroundPatch::FloraAt(Vec2 place) const {
    const glm::ivec2 nearest = glm::clamp(glm::ivec2(place / 2.0f + 0.5f), 0, CoverAcross - 1);
    return int(cover[nearest.y * CoverAcross + nearest.x].flora);
}

Bytes GroundPatch::Pack(float tileSize) const {
    std::vector<Cover> stored = cover;
    for (Cover& point : stored) {
        const Vec3 root = glm::sqrt(point.colour);
        point.colour = {root.r - root.g, root.g, root.b - root.g};
    }
    ByteWriter writer;
    writer.Write(PackRounded(heights, HeightStep(tileSize), HeightsAcross), holes);
    WriteColumns<Cover>(writer, stored, CoverColumns, CoverAcross);
    return std::move(writer.bytes);
}

GroundPatch GroundPatch::Unpack(ByteSpan bytes, float tileSize) {
    ByteReader reader(bytes);
    GroundPatch patch;
    patch.heights = UnpackRounded(reader.Get<Bytes>(), HeightStep(tileSize), HeightsAcross);
    if (patch.heights.size() != HeightsAcross * HeightsAcross) throw InputError("a tile has the wrong size");
    reader.Read(patch.holes);
    ReadColumns<Cover>(reader, patch.cover, CoverColumns, CoverAcross);
    for (Cover& point : patch.cover) {
        const Vec3 root = point.colour + Vec3(point.colour.g, 0, point.colour.g);
        point.colour = root * root;
    }
    return patch;
}

void LandscapeData::SortOntoTiles() {
    tiles[0].things = {0, uint32_t(things.size())};
    tiles[0].plants = {0, uint32_t(plants.size())};
    Distribute(tiles, 0, things, &LandscapeTile::things);
    Distribute(tiles, 0, plants, &LandscapeTile::plants);
}

void LandscapeData::Encode(ByteWriter& writer) const {
    writer.Write(seaColour, crops, uint32_t(tiles.size()));
    for (const LandscapeTile& tile : tiles)
        writer.Write(tile.low, tile.level, tile.firstChild, tile.heightRange, tile.things, tile.plants);
    for (const auto part : {&LandscapeTile::patch, &LandscapeTile::paving, &LandscapeTile::structures})
        for (const LandscapeTile& tile : tiles) writer.Write(tile.*part);
    writer.Write(PackWhole(things, &PlacedThing::model));
    WriteColumns<PlacedThing>(writer, things, ThingColumns);
    writer.Write(PackWhole(plants, &PlacedPlant::kind), PackWhole(plants, &PlacedPlant::reach));
    WriteColumns<PlacedPlant>(writer, plants, PlantColumns);
}

LandscapeData LandscapeData::Decode(ByteReader& reader) {
    LandscapeData data;
    reader.Read(data.seaColour, data.crops);
    for (auto left = reader.Get<uint32_t>(); left > 0; --left) {
        LandscapeTile& tile = data.tiles.emplace_back();
        reader.Read(tile.low, tile.level, tile.firstChild, tile.heightRange, tile.things, tile.plants);
    }
    for (const auto part : {&LandscapeTile::patch, &LandscapeTile::paving, &LandscapeTile::structures})
        for (LandscapeTile& tile : data.tiles) reader.Read(tile.*part);
    UnpackWhole(reader, data.things, &PlacedThing::model);
    ReadColumns<PlacedThing>(reader, data.things, ThingColumns);
    UnpackWhole(reader, data.plants, &PlacedPlant::kind);
    UnpackWhole(reader, data.plants, &PlacedPlant::reach);
    ReadColumns<PlacedPlant>(reader, data.plants, PlantColumns);

    const auto fits = [&data](const LandscapeTile& tile) {
        return (tile.IsLeaf() || tile.firstChild + 4 <= data.tiles.size()) && tile.things.end <= data.things.size() &&
               tile.plants.end <= data.plants.size();
    };
    if (data.tiles.empty() || !std::ranges::all_of(data.tiles, fits)) throw InputError("its tiles don't fit together");
    return data;
}

void LandscapeModels::Encode(ByteWriter& writer) const {
    writer.Write(plantKinds, flowers, crops, uint32_t(floras.size()));
    for (const Flora& flora : floras) writer.Write(flora);
    writer.Write(uint32_t(plantModels.size()), uint32_t(things.size()));
    for (const MeshData& model : plantModels) writer.Write(model.Encode());
    for (const Thing& thing : things) {
        writer.Write(thing.reach, thing.lamps, thing.flowers);
        for (const MeshData& mesh : thing.meshes) writer.Write(mesh.Encode());
    }
}

LandscapeModels LandscapeModels::Decode(ByteReader& reader) {
    const auto readMesh = [&reader] { return DecodeLandscapeMesh(reader.Get<Bytes>()); };
    LandscapeModels models;
    reader.Read(models.plantKinds, models.flowers, models.crops);
    for (auto left = reader.Get<uint32_t>(); left > 0; --left) reader.Read(models.floras.emplace_back());
    const auto plantCount = reader.Get<uint32_t>(), thingCount = reader.Get<uint32_t>();
    while (models.plantModels.size() < plantCount) models.plantModels.push_back(readMesh());
    while (models.things.size() < thingCount) {
        Thing& thing = models.things.emplace_back();
        reader.Read(thing.reach, thing.lamps, thing.flowers);
        std::ranges::generate(thing.meshes, readMesh);
    }
    return models;
}

MeshData DecodeLandscapeMesh(ByteSpan bytes) {
    std::optional<MeshData> mesh = bytes.empty() ? MeshData() : MeshData::Decode(bytes);
    if (!mesh) throw InputError("one of its meshes is damaged");
    return std::move(*mesh);
}

}  // namespace engine
