// Compiles each variant of a shader when it is first needed. Software renderers pay for every branch, taken or not, so
// a variant holds only what its mesh, its material and the weather call for.
//
// Nightfall or rain calls for dozens at once. While the player watches, a relative that is there already stands in, and
// the new ones come one by one. A graphics chip hardly minds what a relative does too much: there, one that lacks
// nothing stays until the next loading screen.
#pragma once

#include <chrono>
#include <map>

#include "engine/render/Shader.h"
#include "engine/render/gl/Gl.h"

namespace engine {

/// Each becomes a macro of its name in capitals: SoftShadows is SOFT_SHADOWS. Those of textures keep their spelling.
#define SHADER_FEATURES                                                                                                \
    Skinned, Shadows, SoftShadows, Multisampled, Weather, CoverPicture, Mirror, FineGround, NearGround, Letters,       \
        Shade, Glass, RainyPane, Dull, Stains, Slabs, Tiles, Facades, NearWalls, Rooms, People, Dirt, Emission, Roads, \
        Yards, Water, Land, Rock, Opaque, Additive, Night, Clouds, TwoClouds, WithBloom, WithStreaks, WithFocus,       \
        WithOcclusion, FirstTexture

enum class Feature { SHADER_FEATURES };

struct Variant {
    Variant& With(Feature feature, bool wanted = true) {
        features |= uint64_t(wanted) << int(feature);
        return *this;
    }
    Variant& WithTexture(Property property) {
        return With(Feature(int(Feature::FirstTexture) + int(property) - FirstTextureProperty));
    }
    bool Has(Feature feature) const { return features >> int(feature) & 1; }
    auto operator<=>(const Variant&) const = default;

    std::string_view file;
    std::string_view define = "PLAIN";
    uint64_t features = 0;
    int lamps = 0;
};

/// Where the shaders find their textures. A material's follow from MaterialTextures on, in the order of Property.
namespace Unit {
enum { Noise, Reflection, Shadow, Letters, Greenery, Cover, Mirror, Clouds, MaterialTextures };
enum { Grain = Clouds };
enum { Main = MaterialTextures, MoreClouds, Bloom, Streaks, Blurred, Occlusion, Depth };
}  // namespace Unit

struct CompiledProgram {
    gl::Program program;
    int lampSlots = 0;
    int material, sunShares, lamps, joints, projection, direction;
    std::vector<std::pair<std::string, int>> globals;  // those of ShaderGlobals that it reads, with their places
};

class Programs {
public:
    CompiledProgram& Use(const Variant& variant);
    size_t Count() const { return compiled.size(); }
    /// After somebody else has used a program.
    void ForgetCurrent() { current = nullptr; }

    /// Between the two, one program at most is compiled, but for those that no relative can stand in for.
    void BeginHurry();
    void EndHurry();
    /// Compiles what relatives still stand in for, until then.
    void CatchUp(std::chrono::steady_clock::time_point end);

    /// Those that lack nothing, whether there is a hurry or not.
    bool relativesMayStay = false;

private:
    using Clock = std::chrono::steady_clock;

    CompiledProgram& Choose(const Variant& variant);
    struct StandIn {
        CompiledProgram* program = nullptr;
        bool lacksNothing = false;
    };

    CompiledProgram& Build(const Variant& variant);
    StandIn StandInFor(const Variant& variant);

    std::map<Variant, CompiledProgram> compiled;
    std::map<Variant, StandIn> standIns;  // chosen since the last program was built
    std::set<Variant> awaited;            // that relatives stand in for
    std::optional<Clock::time_point> hurriesSince;
    bool hasBuilt = false;  // in this hurry
    Clock::time_point restsUntil;
    CompiledProgram* current = nullptr;
};

}  // namespace engine
