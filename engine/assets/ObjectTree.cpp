#include "engine/assets/Template.h"

namespace engine {

TemplateObject& TemplateObject::AddChild(std::string childName, Vec3 at, Quat turned) {
    TemplateObject& child = AddChild(std::move(childName));
    child.position = at;
    child.rotation = turned;
    return child;
}

TemplateObject* TemplateObject::FindBelow(std::string_view wanted) {
    for (TemplateObject& child : children) {
        if (child.name == wanted) return &child;
        if (TemplateObject* found = child.FindBelow(wanted)) return found;
    }
    return nullptr;
}

class ObjectTree::Flattener {
public:
    explicit Flattener(ObjectTree& tree) : tree(tree) { IndexOf(""); }

    void Add(const TemplateObject& object, uint32_t parent) {
        for (const TemplateComponent& component : object.components) Add(component);
        if (!object.basedOn.empty()) tree.namedAssets.emplace_back(Template::assetType, object.basedOn);
        const auto index = uint32_t(tree.nodes.size());
        tree.nodes.push_back({.parent = parent,
                              .flags = FlagsOf(object),
                              .name = IndexOf(object.name),
                              .tag = IndexOf(object.tag.value_or("")),
                              .basedOn = IndexOf(object.basedOn),
                              .layer = object.layer.value_or(0),
                              .position = object.position.value_or(Vec3(0)),
                              .rotation = object.rotation.value_or(Quat(1, 0, 0, 0)),
                              .scale = object.scale.value_or(Vec3(1)),
                              .partsEnd = uint32_t(tree.parts.size())});
        for (const TemplateObject& child : object.children) Add(child, index);
    }

private:
    void Add(const TemplateComponent& component) {
        for (const auto& [field, text] : component.fields) tree.settings.push_back({IndexOf(field), IndexOf(text)});
        tree.parts.push_back(
            {IndexOf(component.type), component.enabled, component.line, uint32_t(tree.settings.size())});
        tree.namedAssets.insert(tree.namedAssets.end(), component.namedAssets.begin(), component.namedAssets.end());
    }

    static uint32_t FlagsOf(const TemplateObject& object) {
        const auto flag = [](const auto& isSet, Node::Flag value) { return isSet ? uint32_t(value) : 0; };
        return flag(object.tag, Node::HasTag) | flag(object.layer, Node::HasLayer) |
               flag(object.active, Node::HasActive) | flag(object.active.value_or(true), Node::Active) |
               flag(object.position, Node::HasPosition) | flag(object.rotation, Node::HasRotation) |
               flag(object.scale, Node::HasScale);
    }

    TextIndex IndexOf(const std::string& text) {
        const auto [known, isNew] = indices.try_emplace(text, TextIndex(tree.texts.size()));
        if (isNew) tree.texts.push_back(text);
        return known->second;
    }

    ObjectTree& tree;
    std::unordered_map<std::string, TextIndex> indices;
};

ObjectTree::ObjectTree(const TemplateObject& root, std::string sourceFile) : source(std::move(sourceFile)) {
    Flattener(*this).Add(root, 0);
    CheckIndices();
}

ObjectTree::ObjectTree(ByteReader& reader) {
    reader.Read(source, texts, nodes, parts, settings);
    CheckIndices();
}

void ObjectTree::Encode(ByteWriter& writer) const { writer.Write(source, texts, nodes, parts, settings); }

void ObjectTree::CheckIndices() const {
    const auto areTexts = [this](auto... indices) { return ((indices < texts.size()) && ...); };
    bool sound = !nodes.empty();
    for (size_t i = 0; i < nodes.size(); ++i) {
        const Node& node = nodes[i];
        sound &=
            (i == 0 || node.parent < i) && areTexts(node.name, node.tag, node.basedOn) && node.partsEnd <= parts.size();
        if (sound && (node.layer < 0 || node.layer > 31))
            throw InputError(texts[node.name], " is on layer ", node.layer, ", but there are only 0 to 31");
    }
    for (const Part& part : parts) sound &= areTexts(part.type) && part.settingsEnd <= settings.size();
    for (const Setting& setting : settings) sound &= areTexts(setting.field, setting.text);
    if (!sound) throw InputError("its objects make no tree");
}

void ObjectTree::Prepare() {
    std::set<TextIndex> keys;
    for (const Node& node : nodes)
        if (node.basedOn != 0) keys.insert(node.basedOn);
    for (TextIndex key : keys) bases.emplace_back(key, Handle<Template>(texts[key]));
}

}  // namespace engine
