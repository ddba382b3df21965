// A shader with values for its properties.
//
//     baking.Add("rim_front", MaterialData{"RimMatPaintableFront", "CarPaint"}.Set("_Metallic", 0.8f));
//     renderer->OwnMaterial().SetColor("_Color", Color::Hex(0xC8321E));
#pragma once

#include <array>

#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

namespace engine {

/// What recipes write. An unknown shader or property fails the recipe.
struct MaterialData {
    static constexpr std::string_view assetType = "material";
    void Encode(ByteWriter& writer) const;

    MaterialData& Set(std::string property, float value);
    MaterialData& Set(std::string property, Color value);
    MaterialData& SetTexture(std::string property, std::string key, Vec2 scale = Vec2(1), Vec2 offset = Vec2(0));

    std::string name;
    std::string shader = "Lit";
    bool emission = false;  // the keyword _EMISSION
    bool oneSided = false;  // cheaper, for closed shapes
    std::vector<std::pair<std::string, Vec4>> values;
    std::vector<std::string> textureProperties;
    std::vector<std::pair<std::string, std::string>> namedAssets;  // type and key for each of textureProperties
};

/// Setting a property that the shader lacks does nothing; getting it gives its default.
class Material {
public:
    static constexpr std::string_view assetType = MaterialData::assetType;
    static Material Decode(ByteReader& reader);
    void Prepare();
    void Finish();

    explicit Material(std::string_view shader = "Lit", std::string name = {});
    /// What is drawn with where a renderer has none.
    static const Material& Default();

    const Shader& UsedShader() const { return *shader; }
    std::string_view ShaderName() const { return shader->name; }
    /// Properties that both have keep their values. An unknown name is logged and changes nothing.
    void SetShader(std::string_view shaderName);
    bool Has(PropertyId id) const { return shader->Has(id.property); }

    float GetFloat(PropertyId id) const { return Get(id).x; }
    void SetFloat(PropertyId id, float value) { Set(id, {value, 0, 0, 0}); }
    Color GetColor(PropertyId id) const { return Color::Of(Get(id)); }
    void SetColor(PropertyId id, Color value) { Set(id, value.Rgba()); }

    const Handle<Texture>& GetTexture(PropertyId id) const;
    /// Drops a load that is still on its way to the property.
    void SetTexture(PropertyId id, Handle<Texture> texture);
    /// Sets it when it has arrived, unless the property was set or asked for again meanwhile. Failing, it sets none.
    void LoadTexture(PropertyId id, std::string_view key);
    Vec2 TextureScale(PropertyId id) const { return Get(id); }
    Vec2 TextureOffset(PropertyId id) const { return {Get(id).z, Get(id).w}; }
    void SetTextureScale(PropertyId id, Vec2 scale) { Set(id, {scale, TextureOffset(id)}); }
    void SetTextureOffset(PropertyId id, Vec2 offset) { Set(id, {TextureScale(id), offset}); }

    /// The only one that means anything is "_EMISSION".
    void SetKeyword(std::string_view keyword, bool on);
    bool Emits() const { return emission; }

    /// For drawing passes: all values, with the colours of lit shaders as linear light.
    std::span<const Vec4> ShaderValues() const { return shaderValues; }

    std::string name;
    bool oneSided = false;

private:
    struct TextureSlot {
        Handle<Texture> texture;
        NewestRequest request;
    };
    struct BakedTexture {
        Property property;
        std::string type, key;
        Handle<RenderTexture> target;
    };

    Vec4 Get(PropertyId id) const { return Has(id) ? values[int(id.property)] : DefaultOf(id.property); }
    void Set(PropertyId id, Vec4 value);
    void Store(Property property, Vec4 value);
    TextureSlot* SlotOf(PropertyId id);

    const Shader* shader;
    bool emission = false;
    std::array<Vec4, PropertyCount> values, shaderValues;
    std::array<TextureSlot, TexturePropertyCount> textures;
    std::vector<BakedTexture> bakedTextures;  // until they have arrived
};

inline Handle<Material> MakeMaterial(std::string_view shader, std::string name = {}) {
    return std::make_shared<Material>(shader, std::move(name));
}

}  // namespace engine
