// Makes the objects of a template or scene file, one step at a time. Private to this folder.
#pragma once

#include "engine/assets/Template.h"
#include "engine/object/Scene.h"

namespace engine {

/// First all objects with their components, then all fields, so that references may lead anywhere. Whatever it builds
/// in has to be asleep. Steps throw InputError.
class TreeBuilder {
public:
    /// The first node becomes this object.
    TreeBuilder(const ObjectTree& tree, Object& root);
    /// The children of the first node become the scene's roots.
    TreeBuilder(const ObjectTree& tree, Scene& scene);

    bool IsDone() const { return objects.size() == tree.nodes.size() && partsSet == tree.parts.size(); }
    void Step();
    void BuildAll();
    float Progress() const;

    /// The root is left asleep; this tells whether it wants to be woken.
    bool RootIsActive() const { return rootIsActive; }

private:
    struct Made {
        Object* object;
        bool isInherited;  // it came from another template, so what is listed below it may change what it has
    };

    void MakeNode(size_t index);
    Made FindOrCreate(const ObjectTree::Node& node) const;
    bool MakeBase(const ObjectTree::Node& node, Object& object) const;
    void Describe(const ObjectTree::Node& node, Object& object) const;
    void MakeComponent(const ObjectTree::Part& part, const Made& made, size_t inheritedComponents);
    void SetFields(size_t partIndex);
    Object* Resolve(Object& from, std::string_view path) const;
    [[noreturn]] void Fail(const Object& object, int line, const std::string& reason) const;

    const ObjectTree& tree;
    Object* root = nullptr;
    Scene* scene = nullptr;
    std::vector<Made> objects;
    std::vector<Component*> components;
    std::vector<const ComponentType*> typesByText;
    size_t partsSet = 0;
    bool rootIsActive = true;
};

}  // namespace engine
