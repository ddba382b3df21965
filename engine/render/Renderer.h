// The base of all components that put something into a picture.
#pragma once

#include "engine/object/Object.h"
#include "engine/render/DrawList.h"

namespace engine {

/// A class that overrides Enabled or Disabled calls these, too.
class Drawable : public Component {
public:
    /// Once for each view that may show it. It must not make, switch or destroy anything.
    virtual void Collect(const View& view, DrawList& list) = 0;
    /// False spares it the call. It may also set the options with which its meshes are drawn.
    virtual bool TakesPartIn(const View& view, DrawList::Options& options) const;

protected:
    void Enabled() override;
    void Disabled() override;

private:
    friend class Rendering;

    size_t place = 0;  // in the list of the live ones
};

/// A drawable with materials, seen by cameras that have its object's layer.
class Renderer : public Drawable {
public:
    /// Changes everybody who uses it. Null if there is none, or not yet.
    Material* SharedMaterial(size_t index = 0) const;
    /// A private copy, made at the first call. A material that is still loading is waited for.
    Material& OwnMaterial(size_t index = 0);

    bool TakesPartIn(const View& view, DrawList::Options& options) const override;

    std::vector<Handle<Material>> materials;
    ShadowCasting shadows = ShadowCasting::On;
    bool receivesShadows = true;
    bool mirrored = true;  // shows in a mirror floor
    FIELDS(Renderer, materials, shadows, receivesShadows, mirrored)

protected:
    void CopiedFrom(const Component& original, const Copies& copies) override;

private:
    friend Material* OwnMaterialBelow(Object&, std::string_view);

    bool Owns(size_t index) const { return index < owned.size() && owned[index] == materials[index] && owned[index]; }
    void Own(size_t index, const Handle<Material>& material);

    std::vector<Handle<Material>> owned;
};

// Both begin with the object itself and include inactive ones.

/// The first shared material of that name; null if there is none.
Material* FindMaterial(Object& root, std::string_view name);
/// Gives all renderers that use a material of that name one private copy between them: a truck's paint.
Material* OwnMaterialBelow(Object& root, std::string_view name);

}  // namespace engine
