#include "engine/assets/TreeBuilder.h"

namespace engine {

TreeBuilder::TreeBuilder(const ObjectTree& tree, Object& root)
    : tree(tree), root(&root), typesByText(tree.texts.size()) {}

TreeBuilder::TreeBuilder(const ObjectTree& tree, Scene& scene)
    : tree(tree), scene(&scene), objects{{nullptr, false}}, typesByText(tree.texts.size()) {
    if (tree.nodes.front().partsEnd > 0) throw InputError("a component stands outside of any object");
}

void TreeBuilder::Step() {
    if (objects.size() < tree.nodes.size()) return MakeNode(objects.size());
    SetFields(partsSet++);
}

void TreeBuilder::BuildAll() {
    while (!IsDone()) Step();
}

float TreeBuilder::Progress() const {
    return float(objects.size() + partsSet) / float(tree.nodes.size() + tree.parts.size());
}

void TreeBuilder::MakeNode(size_t index) {
    const ObjectTree::Node& node = tree.nodes[index];
    Made made = index == 0 ? Made{root, false} : FindOrCreate(node);
    Object& object = *made.object;
    bool isActive = index == 0 || object.IsActiveSelf();
    if (node.basedOn != 0) {
        isActive = MakeBase(node, object);
        made.isInherited = true;
    }
    if (node.flags & ObjectTree::Node::HasActive) isActive = node.flags & ObjectTree::Node::Active;
    if (index == 0) {
        rootIsActive = isActive;
    } else {
        object.SetActive(isActive);
    }
    Describe(node, object);

    const size_t inheritedComponents = object.Components().size();
    while (components.size() < node.partsEnd) MakeComponent(tree.parts[components.size()], made, inheritedComponents);
    objects.push_back(made);
}

TreeBuilder::Made TreeBuilder::FindOrCreate(const ObjectTree::Node& node) const {
    const Made& parent = objects[node.parent];
    const std::string& name = tree.texts[node.name];
    if (!parent.object) return {&Object::CreateIn(*scene, name), false};
    if (Object* inherited = parent.isInherited && !name.empty() ? parent.object->Find(name) : nullptr) {
        const bool isListedTwice =
            std::ranges::count(std::span(objects).subspan(node.parent), inherited, &Made::object) > 0;
        if (!isListedTwice) return {inherited, true};
    }
    return {&Object::Create(name, parent.object), false};
}

// Tells whether the root of the base is active.
bool TreeBuilder::MakeBase(const ObjectTree::Node& node, Object& object) const {
    const auto base = std::ranges::find(tree.bases, node.basedOn, &std::pair<uint32_t, Handle<Template>>::first);
    if (base == tree.bases.end() || !base->second)
        Fail(object, 0,
             Concat("the template \"", tree.texts[node.basedOn], "\" is missing, broken or based on this one"));
    TreeBuilder builder(*base->second, object);
    builder.BuildAll();
    return builder.RootIsActive();
}

void TreeBuilder::Describe(const ObjectTree::Node& node, Object& object) const {
    using enum ObjectTree::Node::Flag;
    if (node.name != 0) object.name = tree.texts[node.name];
    if (node.flags & HasTag) object.tag = tree.texts[node.tag];
    if (node.flags & HasLayer) object.SetLayer(node.layer);
    if (node.flags & HasScale) object.SetLocalScale(node.scale);
    if (node.flags & (HasPosition | HasRotation)) {
        object.SetLocalPose(node.flags & HasPosition ? node.position : object.LocalPosition(),
                            node.flags & HasRotation ? node.rotation : object.LocalRotation());
    }
}

void TreeBuilder::MakeComponent(const ObjectTree::Part& part, const Made& made, size_t inheritedComponents) {
    const ComponentType*& type = typesByText[part.type];
    if (!type) type = ComponentType::Find(tree.texts[part.type]);
    if (!type || !type->create) Fail(*made.object, part.line, Concat("there is no component ", tree.texts[part.type]));

    const auto inherited = made.object->Components().first(inheritedComponents);
    const auto same = std::ranges::find_if(inherited, [&](Component* each) { return &each->Type() == type; });
    Component& component = same != inherited.end() ? **same : made.object->Add(*type);
    component.SetEnabled(part.enabled);
    components.push_back(&component);
}

void TreeBuilder::SetFields(size_t partIndex) {
    const ObjectTree::Part& part = tree.parts[partIndex];
    Component& component = *components[partIndex];
    const ReadOptions options{.refuseUnknownKeys = true,
                              .findObject = [&](std::string_view path) { return Resolve(component.Owner(), path); }};
    for (size_t i = partIndex > 0 ? tree.parts[partIndex - 1].settingsEnd : 0; i < part.settingsEnd; ++i) {
        const auto [field, text] = tree.settings[i];
        const ReadResult result = SetField(component.FieldsOfType(), tree.texts[field], tree.texts[text], options);
        if (!result) Fail(component.Owner(), part.line, result.error);
    }
}

Object* TreeBuilder::Resolve(Object& from, std::string_view path) const {
    if (path.starts_with('/')) return root ? root->Find(path.substr(1)) : scene->Find(path.substr(1));
    if (Object* near = from.Find(path)) return near;
    for (Object* top : root ? std::span<Object* const>(&root, 1) : scene->Roots())
        if (Object* found = top->name == path ? top : top->FindBelow(path)) return found;
    return nullptr;
}

void TreeBuilder::Fail(const Object& object, int line, const std::string& reason) const {
    const std::string place = tree.source.empty() ? ""
                              : line > 0          ? Concat(tree.source, ':', line, ": ")
                                                  : tree.source + ": ";
    throw InputError(place, object.Path(), ": ", reason);
}

}  // namespace engine
