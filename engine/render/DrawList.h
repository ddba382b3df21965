// What one view shows. Drawables fill it; equal meshes with equal materials end up in one instanced draw.
#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/View.h"

namespace engine {

inline constexpr int MostJoints = 64;

struct Lamp {
    Vec3 position{0};
    Vec3 direction = Axis::Down;
    Vec3 color{1};     // linear light: a street lamp has about 6, a head lamp 25, the noon sun 5
    float reach = 20;  // metres
    float cone = -2;   // cosine of half its opening; below -1.25 it shines all round
    LayerMask layers = AllLayers;
    float gloss = 1;       // share of its highlights
    float importance = 0;  // to the view; set by who draws it
    bool onMap = false;    // of the ground below: see LampMap
};

/// What all lamps that stand round a piece of ground throw on it, seen from above: see landscape/LampMap.h.
struct LampMap {
    static constexpr float Brightest = 16;  // light that is white on it
    static constexpr float Cone = 0.05f;    // of its lamps
    static constexpr float Intensity = 8;

    Handle<Texture> picture;
    Vec2 low{0};      // its corner in the world
    float scale = 1;  // pictures a metre
};

/// A corner of something flat, unlit and see-through.
struct SpriteVertex {
    static constexpr float Flat = 0, Letter = -100;

    Vec3 position{0};
    Vec2 uv{0};
    Vec4 color{1};       // of the screen, premultiplied: alpha 0 adds light, 1 covers
    float shape = Flat;  // above 0: a round dot, the higher the tighter; below: as soft, but only across u
};

/// A dot that faces the eye.
struct Billboard {
    Vec3 position{0};
    float radius = 1;
    Vec4 color{1};  // as in SpriteVertex
    float shape = 4;
    Vec3 stretch{0};  // half its length along a direction, for streaks; zero: round
    float spin = 0;   // radians
};

/// Rain, snow or dust round the eye. The graphics chip finds the place of each drop: see LetFall in
/// shaders/Sprite.glsl.
struct Fall {
    std::array<Vec4, 5> values;  // in the order in which it takes them apart
    int drops;
};

class PlantCards;

ENUM(ShadowCasting, Off, On, TwoSided);

class DrawList {
public:
    /// What the frame knows of the drawable whose turn it is.
    struct Options {
        int layer = 0;
        bool receivesShadows = true;
        bool twoSidedShadow = false;
        bool insideOut = false;  // mirrored by a negative scale; the list sees that itself
        const LampMap* lampMap = nullptr;

        auto operator<=>(const Options&) const = default;
    };

    struct Batch {
        const Mesh* mesh;
        const Material* material;
        uint32_t range;
        uint32_t firstInstance, instanceCount;
        Options options;
        std::span<const JointPose> joints;
        Bounds bounds;
        float distance;
        const PlantCards* plants = nullptr;  // its instances are clumps of these
    };

    struct SpriteRun {
        const Texture* texture;
        uint32_t firstVertex, vertexCount;
        float distance;
        bool overAll;
        int fall = -1;  // in place of vertices: its number in `falls`
    };

    struct Projection {
        const Material* material;
        Mat4 fromWorld;  // into the cube from -1 to 1; z is the way it is thrown
        Vec3 direction;
        LayerMask layers;
    };

    /// The caller has culled. Meshes, materials and joints must last until the view is drawn; instances are copied.
    /// A range whose material is missing takes the last one, or else the default.
    void Add(const Mesh& mesh, int level, std::span<const Handle<Material>> materials,
             std::span<const Instance> instances, std::span<const JointPose> joints = {});
    void Add(const Mesh& mesh, int level, const Material& material, std::span<const Instance> instances);
    /// Clumps are told by their numbers, which take the place of instances.
    void AddPlants(const Mesh& clump, const PlantCards& plants, std::span<const Handle<Material>> materials,
                   std::span<const float> clumps, const Bounds& bounds);

    /// The sprites that follow are sorted as one thing at that place, and show the texture.
    void BeginSprites(Vec3 place, const Texture* texture = nullptr, bool overAll = false);
    void AddQuad(const SpriteVertex& a, const SpriteVertex& b, const SpriteVertex& c, const SpriteVertex& d);
    void AddBillboard(const Billboard& billboard);
    /// Takes all of the sprites that were begun.
    void AddFall(const Fall& fall);
    /// The halo of a lamp that is on. Begins sprites of its own.
    void AddGlow(Vec3 position, float radius, Vec3 color, float strength);

    /// Those out of sight are dropped, and of the rest the most important kept.
    void AddLamp(const Lamp& lamp);
    void AddProjection(const Projection& projection) { projections.push_back(projection); }

    // For the frame

    void Begin(const View& newView);
    /// These two join what can be drawn together.
    void JoinBatches();
    void JoinSprites();

    Options options;
    std::vector<Batch> batches;
    std::vector<Instance> instances;
    std::vector<SpriteRun> spriteRuns;         // the farthest first
    std::vector<SpriteVertex> spriteVertices;  // three for each triangle
    std::vector<Fall> falls;
    std::vector<Lamp> lamps;
    std::vector<Projection> projections;

private:
    void AddRanges(const Mesh& mesh, int level, const auto& materialOf, std::span<const Instance> added,
                   std::span<const JointPose> joints);
    float DistanceTo(const Bounds& bounds) const;

    const View* view = nullptr;
    std::vector<SpriteVertex> sortedVertices;
};

}  // namespace engine
