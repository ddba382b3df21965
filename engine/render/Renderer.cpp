#include "engine/render/Renderer.h"

#include "engine/assets/Assets.h"
#include "engine/render/Rendering.h"

namespace engine {

bool Drawable::TakesPartIn(const View& view, DrawList::Options& options) const {
    return view.kind != View::Kind::Shadow && view.HasLayer(options.layer);
}

void Drawable::Enabled() { Service<Rendering>().Add(*this); }
void Drawable::Disabled() { Service<Rendering>().Remove(*this); }

Material* Renderer::SharedMaterial(size_t index) const {
    return index < materials.size() ? materials[index].Get() : nullptr;
}

Material& Renderer::OwnMaterial(size_t index) {
    if (index >= materials.size()) materials.resize(index + 1);
    if (!materials[index].IsDone()) Service<Assets>().Complete(materials[index]);
    if (!Owns(index))
        Own(index, std::make_shared<Material>(materials[index] ? *materials[index] : Material::Default()));
    return *materials[index];
}

void Renderer::Own(size_t index, const Handle<Material>& material) {
    owned.resize(std::max(owned.size(), index + 1));
    owned[index] = materials[index] = material;
}

bool Renderer::TakesPartIn(const View& view, DrawList::Options& options) const {
    if (!view.HasLayer(options.layer)) return false;
    if (view.kind == View::Kind::Shadow) {
        options.twoSidedShadow = shadows == ShadowCasting::TwoSided;
        return shadows != ShadowCasting::Off;
    }
    options.receivesShadows = receivesShadows;
    return view.kind == View::Kind::Picture || mirrored;
}

// What was private stays private: the copy gets a copy of it.
void Renderer::CopiedFrom(const Component& component, const Copies&) {
    const auto& original = static_cast<const Renderer&>(component);
    for (size_t index = 0; index < materials.size(); ++index)
        if (original.Owns(index)) Own(index, std::make_shared<Material>(*original.materials[index]));
}

Material* FindMaterial(Object& root, std::string_view name) {
    for (const Renderer* renderer : root.GetAllInChildren<Renderer>(Among::All))
        for (const Handle<Material>& material : renderer->materials)
            if (material && material->name == name) return material.Get();
    return nullptr;
}

Material* OwnMaterialBelow(Object& root, std::string_view name) {
    Handle<Material> copy;
    for (Renderer* renderer : root.GetAllInChildren<Renderer>(Among::All)) {
        for (size_t index = 0; index < renderer->materials.size(); ++index) {
            const Handle<Material>& material = renderer->materials[index];
            if (!material || material->name != name) continue;
            if (!copy) copy = renderer->Owns(index) ? material : Handle(std::make_shared<Material>(*material));
            renderer->Own(index, copy);
        }
    }
    return copy.Get();
}

}  // namespace engine
