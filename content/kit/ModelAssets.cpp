#include "content/kit/ModelAssets.h"

#include <algorithm>
#include <map>

#include "content/tables/Layers.h"
#include "engine/render/Material.h"

namespace content {
namespace {

int LayerNumber(std::string_view name) {
    const auto found = std::ranges::find(LayerTable, name, &LayerRow::name);
    if (found == std::end(LayerTable)) throw InputError(Concat("no layer is called ", name));
    return found->number;
}

class Describer {
public:
    Describer(Baking& baking, std::string key) : baking(baking), key(std::move(key)) {}

    // What an object takes from its parent.
    struct Inherited {
        mat4 place{1};
        std::string layer = "Default";
        std::string material;
    };

    void Fill(TemplateObject& object, const Model& model, const Inherited& parent) {
        const Inherited own{model.place, model.layer.empty() ? parent.layer : model.layer,
                            model.material.empty() ? parent.material : model.material};
        const mat4 local = glm::inverse(parent.place) * model.place;
        const vec3 scale(glm::length(local[0]), glm::length(local[1]), glm::length(local[2]));
        object.position = vec3(local[3]);
        object.rotation = glm::normalize(glm::quat_cast(mat3(local * Scaled(1.f / scale))));
        if (glm::distance(scale, vec3(1)) > 1e-4f) object.scale = scale;
        object.layer = LayerNumber(own.layer);
        if (!model.tag.empty()) object.tag = model.tag;
        if (!model.active) object.active = false;

        if (model.mesh.Triangles() > 0) AddRenderer(object, model, own.material);
        if (model.collider)
            object.Add("BoxCollider")
                .Set("center", model.collider->Centre())
                .Set("size", model.collider->Size())
                .Set("isTrigger", model.trigger);
        if (model.lamp) AddLight(object, *model.lamp);
        for (const Model& child : model.children) Fill(object.AddChild(child.name), child, own);
    }

private:
    void AddRenderer(TemplateObject& object, const Model& model, const std::string& material) {
        if (material.empty()) throw InputError(Concat(key, ": ", model.name, " has no material"));
        Mesh local = model.mesh;
        local.Move(0, glm::inverse(model.place));
        MeshData data = ToMeshData(local);
        TemplateComponent& renderer = object.Add("MeshRenderer");
        for (const DetailLevel& level : model.details) {
            if (level.triangles == 0)
                renderer.Set("showTo", level.from);
            else
                data.AddLevel(ToMeshData(Simplified(local, level.triangles)), level.from);
        }
        // Dials and letters in a cab are seen from an arm's length, so small things get a finer grid.
        const float step = glm::length(local.Extent().Size()) < 30 ? 1.f / 4096 : 1.f / 1024;
        baking.Expect<MaterialData>(material);
        renderer.SetKey<MeshData>("mesh", KeyOf(data.Encode(step), model.name))
            .Set("materials", std::vector{material})
            .Set("shadows", model.castsShadow ? "On" : "Off");
    }

    // Equal meshes are baked once, and so drawn in one call.
    const std::string& KeyOf(std::vector<uint8_t> mesh, std::string_view name) {
        const auto [entry, isNew] = meshes.try_emplace(std::move(mesh), Concat(key, '/', meshes.size(), '-', name));
        if (isNew) baking.AddBytes({MeshData::assetType, entry->second}, entry->first);
        return entry->second;
    }

    static void AddLight(TemplateObject& object, const LampSettings& lamp) {
        object.Add("Light")
            .Set("kind", lamp.cone > 0 ? "Spot" : "Point")
            .Set("color", Color::Of(vec4(glm::pow(lamp.color, vec3(1 / 2.2f)), 1)))
            .Set("intensity", lamp.intensity)
            .Set("range", lamp.range)
            .Set("spotAngle", lamp.cone);
    }

    Baking& baking;
    std::string key;
    std::map<std::vector<uint8_t>, std::string> meshes;
};

}  // namespace

TemplateObject Describe(Baking& baking, const std::string& key, const Model& model) {
    TemplateObject root{model.name};
    Describer(baking, key).Fill(root, model, {});
    return root;
}

void AddModel(Baking& baking, const Model& model) {
    baking.Add(model.name, Template(Describe(baking, model.name, model)));
}

void RequireObjects(const Model& model, std::span<const std::string_view> names) {
    std::string missing;
    for (std::string_view name : names)
        if (!model.Find(name)) missing += Concat(missing.empty() ? "" : ", ", name);
    if (!missing.empty()) throw InputError(Concat(model.name, " lacks ", missing));
}

std::vector<std::string> WithKitSources(std::vector<std::string> own) {
    own.insert(own.end(),
               {"content/kit", "engine/assets/ObjectTree.cpp", "engine/assets/Template.cpp", "engine/object/Maths.cpp",
                "engine/render/ImageData.cpp", "engine/render/Letters.cpp", "engine/render/Made.cpp",
                "engine/render/Material.cpp", "engine/render/MeshCoding.cpp", "engine/render/MeshData.cpp"});
    return own;
}

}  // namespace content
