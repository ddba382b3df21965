// The shaders that a material can name, and their properties. Shader.cpp lists both, with what each is for.
#pragma once

#include <span>
#include <string_view>

#include "engine/object/Maths.h"

namespace engine {

enum class Property : uint8_t {
    Color,
    AccentColor,
    OverlayColor,
    EmissionColor,
    TintColor,
    WindowColor,
    Crop0,
    Crop1,
    Crop2,
    Crop3,

    Metallic,
    Glossiness,
    ReflectionGlossiness,
    Smoothness,
    DirtOpacity,
    WindowTransparency,
    Blur,
    Distort,
    Intensity,
    Float0,
    Lamps,
    SnowLine,

    MainTex,
    DetailTexture,
    DetailMask,
    OcclusionMap,
    ShadowTex,
    FalloffTex,
    DecalTex,
    Cubemap,

    Unknown,
};

inline constexpr int PropertyCount = int(Property::Unknown);
inline constexpr int ColorPropertyCount = int(Property::Metallic);
inline constexpr int FirstTextureProperty = int(Property::MainTex);
inline constexpr int TexturePropertyCount = PropertyCount - FirstTextureProperty;

/// A property by number, or by a name such as "_Color", which is looked up here: keep the result.
struct PropertyId {
    constexpr PropertyId(Property property) : property(property) {}
    PropertyId(std::string_view name);
    PropertyId(const char* name) : PropertyId(std::string_view(name)) {}
    PropertyId(const std::string& name) : PropertyId(std::string_view(name)) {}

    Property property;
};

std::string_view NameOf(Property property);
/// A number stands in x; a texture has its scale in xy and its offset in zw.
Vec4 DefaultOf(Property property);

/// Each family is one pair of programs. Solid parts are drawn in this order.
enum class ShaderFamily : uint8_t { Object, Building, Plant, Ground, Unlit, Projector };
enum class Blending : uint8_t { None, Alpha, Additive };

struct Shader {
    /// Null if there is none of that name.
    static const Shader* Find(std::string_view name);
    static std::span<const Shader> All();

    bool Has(Property property) const { return properties >> int(property) & 1; }

    std::string_view name;
    ShaderFamily family;
    std::string_view define;  // tells it from the others of its family
    Blending blending;
    uint64_t properties;
};

}  // namespace engine
