#include "engine/render/Material.h"

namespace engine {
namespace {

constexpr std::string_view EmissionKeyword = "_EMISSION";

int TextureIndex(Property property) { return int(property) - FirstTextureProperty; }

const Shader& CheckedShader(const MaterialData& data) {
    const Shader* shader = Shader::Find(data.shader);
    if (!shader) throw InputError("the material \"", data.name, "\" names the unknown shader \"", data.shader, "\"");
    for (const auto& [property, value] : data.values)
        if (!shader->Has(PropertyId(property).property))
            throw InputError("the shader of the material \"", data.name, "\" has no \"", property, "\"");
    return *shader;
}

}  // namespace

void MaterialData::Encode(ByteWriter& writer) const {
    CheckedShader(*this);
    writer.Write(name, shader, emission, oneSided, values, textureProperties, namedAssets);
}

MaterialData& MaterialData::Set(std::string property, float value) {
    values.emplace_back(std::move(property), Vec4(value, 0, 0, 0));
    return *this;
}

MaterialData& MaterialData::Set(std::string property, Color value) {
    values.emplace_back(std::move(property), value.Rgba());
    return *this;
}

MaterialData& MaterialData::SetTexture(std::string property, std::string key, Vec2 scale, Vec2 offset) {
    values.emplace_back(property, Vec4(scale, offset));
    textureProperties.push_back(std::move(property));
    namedAssets.emplace_back(Texture::assetType, std::move(key));
    return *this;
}

Material Material::Decode(ByteReader& reader) {
    MaterialData data;
    reader.Read(data.name, data.shader, data.emission, data.oneSided, data.values, data.textureProperties,
                data.namedAssets);
    if (data.textureProperties.size() != data.namedAssets.size()) throw InputError("its textures lack their keys");

    Material material(CheckedShader(data).name, data.name);
    material.emission = data.emission;
    material.oneSided = data.oneSided;
    for (const auto& [property, value] : data.values) material.Set(property, value);
    for (size_t i = 0; i < data.namedAssets.size(); ++i)
        material.bakedTextures.push_back(
            {PropertyId(data.textureProperties[i]).property, data.namedAssets[i].first, data.namedAssets[i].second});
    return material;
}

void Material::Prepare() {
    for (BakedTexture& baked : bakedTextures) {
        if (baked.type == RenderTexture::assetType) {
            baked.target = Handle<RenderTexture>(baked.key);
        } else {
            SetTexture(baked.property, Handle<Texture>(baked.key));
        }
    }
}

void Material::Finish() {
    for (const BakedTexture& baked : std::exchange(bakedTextures, {}))
        if (baked.target) SetTexture(baked.property, AsTexture(baked.target));
}

Material::Material(std::string_view shaderName, std::string name)
    : name(std::move(name)), shader(Shader::Find(shaderName)) {
    ASSERT(shader, "there is no shader \"", shaderName, "\"");
    for (int i = 0; i < PropertyCount; ++i) Store(Property(i), DefaultOf(Property(i)));
}

const Material& Material::Default() {
    static const Material lit;
    return lit;
}

void Material::SetShader(std::string_view shaderName) {
    const Shader* next = Shader::Find(shaderName);
    if (!next) return LOG_ERROR("The material \"", name, "\" cannot take the unknown shader \"", shaderName, "\"");

    for (int i = FirstTextureProperty; i < PropertyCount; ++i)
        if (!next->Has(Property(i))) SetTexture(Property(i), {});
    shader = next;
    for (int i = 0; i < PropertyCount; ++i) Store(Property(i), Get(Property(i)));
}

void Material::Set(PropertyId id, Vec4 value) {
    if (Has(id)) Store(id.property, value);
}

void Material::Store(Property property, Vec4 value) {
    const bool isLight = int(property) < ColorPropertyCount && shader->family < ShaderFamily::Unlit;
    values[int(property)] = value;
    shaderValues[int(property)] = isLight ? Vec4(Color::Of(value).Linear(), value.a) : value;
}

Material::TextureSlot* Material::SlotOf(PropertyId id) {
    return Has(id) && TextureIndex(id.property) >= 0 ? &textures[TextureIndex(id.property)] : nullptr;
}

const Handle<Texture>& Material::GetTexture(PropertyId id) const {
    static const Handle<Texture> none;
    return Has(id) && TextureIndex(id.property) >= 0 ? textures[TextureIndex(id.property)].texture : none;
}

void Material::SetTexture(PropertyId id, Handle<Texture> texture) {
    if (TextureSlot* slot = SlotOf(id)) {
        slot->request.Cancel();
        slot->texture = std::move(texture);
    }
}

void Material::LoadTexture(PropertyId id, std::string_view key) {
    if (TextureSlot* slot = SlotOf(id))
        slot->request.Load<Texture>(key, [slot](Handle<Texture> texture) { slot->texture = std::move(texture); });
}

void Material::SetKeyword(std::string_view keyword, bool on) {
    if (keyword == EmissionKeyword) emission = on;
}

}  // namespace engine
