// Many square kilometres of country as `bake` writes them: a tree of tiles, and the models that stand on them.
#pragma once

#include <string>

#include "engine/assets/Bytes.h"
#include "engine/render/MeshData.h"
#include "engine/render/landscape/Parcel.h"
#include "engine/render/landscape/PlantKinds.h"

namespace engine {

/// The ground of one tile, unpacked.
struct GroundPatch {
    static constexpr int Squares = 32;
    static constexpr int HeightsAcross = Squares + 3;    // one more all round, for the normals
    static constexpr int CoverAcross = Squares / 2 + 1;  // cover changes more slowly than height

    struct Cover {
        Vec3 colour{0};       // linear light
        float tilled = 0;     // the ground shader's share of fields; below 0, of lava
        float grass = 0;      // 0 to 1
        float clearance = 0;  // to the nearest paving in squares, up to MostClearance; negative under it
        float flora = 0;      // a whole number: which of LandscapeModels::floras grows here
    };
    static constexpr float MostClearance = 4;

    /// Column and row run from -1 to Squares + 1.
    float& Height(int column, int row) { return heights[(row + 1) * HeightsAcross + column + 1]; }
    float Height(int column, int row) const { return heights[(row + 1) * HeightsAcross + column + 1]; }
    /// Between the points; places count squares from the tile's low corner.
    float HeightAt(Vec2 place) const;
    Cover CoverAt(Vec2 place) const;
    int FloraAt(Vec2 place) const;

    Bytes Pack(float tileSize) const;
    /// Throws InputError.
    static GroundPatch Unpack(ByteSpan bytes, float tileSize);

    std::vector<float> heights = std::vector<float>(HeightsAcross * HeightsAcross);
    std::vector<Cover> cover = std::vector<Cover>(CoverAcross * CoverAcross);
    std::vector<uint32_t> holes;  // squares left out: row × Squares + column, ascending
};

/// Level 0 is the finest; each further one is twice as wide, and is seen from twice as far.
struct LandscapeTile {
    static constexpr float FinestSize = 125;

    struct Range {
        uint32_t first = 0, end = 0;
    };

    float Size() const { return FinestSize * float(1 << level); }
    bool IsLeaf() const { return firstChild == 0; }

    Vec2 low{0};
    int32_t level = 0;
    uint32_t firstChild = 0;       // four follow each other; 0: none
    Vec2 heightRange{0};           // of its ground and that of all tiles below
    Range things{}, plants{};      // on it and on all tiles below
    Bytes patch{};                 // a packed GroundPatch; none for a tile that only holds its children
    Bytes paving{}, structures{};  // encoded meshes for the shaders of ground and buildings; may be empty
};

/// A house, lamp or parked car. All on a tile are joined into one mesh when it comes into view.
/// One that is made of Made::Ground is a rock: it takes the first colour, and is drawn with the ground.
struct PlacedThing {
    int32_t model = 0;
    Vec3 position{0};
    float yaw = 0;
    float size = 1;
    Vec3 paint{1}, accent{1};
};

/// Drawn as an instance; its turn and its shade follow from its position.
struct PlacedPlant {
    int32_t kind = 0;
    int32_t reach = 0;  // the coarsest level at which it is shown
    Vec3 position{0};
    float size = 1;
};

struct LandscapeData {
    static constexpr std::string_view assetType = "landscape";
    void Encode(ByteWriter& writer) const;
    static LandscapeData Decode(ByteReader& reader);

    /// Fills the tiles' ranges, and orders things and plants to suit them.
    void SortOntoTiles();

    std::vector<LandscapeTile> tiles;  // the root first
    std::vector<PlacedThing> things;
    std::vector<PlacedPlant> plants;
    std::array<int32_t, Parcel::Crops> crops{};  // which of LandscapeModels::crops stand on its fields
    Vec3 seaColour{0};                           // water stands at height 0
};

/// The models that landscapes share.
struct LandscapeModels {
    static constexpr int Details = 3;  // near, middle, far

    struct Lamp {
        Vec3 position;
        Vec3 colour;
        float range;
        int32_t barrier = -1;  // from 0 on it is no lamp but a reflector, of that material among the barriers
    };
    struct Tuft {
        Vec3 position;
        Vec3 blossoms;  // their colour
        float size;
    };
    struct Thing {
        int32_t reach = 0;  // the coarsest level at which it is shown
        std::array<MeshData, Details> meshes;
        std::vector<Lamp> lamps;
        std::vector<Tuft> flowers;
    };

    static constexpr std::string_view assetType = "landscape models";
    void Encode(ByteWriter& writer) const;
    static LandscapeModels Decode(ByteReader& reader);

    std::vector<Thing> things;
    std::vector<MeshData> plantModels;  // each with its levels of detail
    std::vector<PlantKind> plantKinds;
    std::vector<Flora> floras;
    std::vector<Undergrowth> crops;
    PlantKind flowers;  // that are planted on things
};

/// Throws InputError.
template <class Model>
const Model& ModelOf(const std::vector<Model>& models, int32_t index) {
    if (size_t(index) >= models.size()) throw InputError("it was baked for other models");
    return models[index];
}

/// Throws InputError.
MeshData DecodeLandscapeMesh(ByteSpan bytes);

}  // namespace engine
