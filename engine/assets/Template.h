// Trees of objects with their components: described by recipes, baked flat, and made at run time.
//
//     TemplateObject gate{"Gate"};
//     gate.AddChild("Bar", {0, 1, 0}).Add("MeshRenderer").SetKey<Mesh>("mesh", "gate_bar");
//     gate.Add("Barrier").Set("bar", "Bar").Set("seconds", 2.5f);
//     gate.AddChild("Lamp").basedOn = "StreetLamp";
//     baking.Add("Gate", Template(gate));
//
// Components are named as REGISTER_COMPONENT knows them; fields are texts as SetField reads them. A reference is a path
// from the component's object ("Bar", "../Post"), a path from the top of the file ("/Bar"), or else just the name of
// an object anywhere in the file.
#pragma once

#include <list>
#include <optional>

#include "engine/assets/Handle.h"
#include "engine/object/Json.h"
#include "engine/object/Object.h"

namespace engine {

/// A value as a scene file writes it.
template <class T>
std::string FieldText(const T& value) {
    if constexpr (std::is_convertible_v<T, std::string_view> || std::is_arithmetic_v<T>) {
        return Concat(value);
    } else if constexpr (NamedEnum<T>) {
        return NameOf(value);
    } else if constexpr (std::is_same_v<T, Color>) {
        return value.ToHex();
    } else if constexpr (std::is_same_v<T, Quat>) {
        return FieldText(Vec4(value.x, value.y, value.z, value.w));
    } else if constexpr (requires { T::length(); }) {
        std::string text = Concat(value[0]);
        for (int i = 1; i < T::length(); ++i) text += Concat(' ', value[i]);
        return text;
    } else {
        return ToJson(value);
    }
}

struct TemplateComponent {
    template <class T>
    TemplateComponent& Set(std::string field, const T& value) {
        fields.emplace_back(std::move(field), FieldText(value));
        return *this;
    }
    /// Like Set, and `bake` checks that there is such an asset.
    template <class Asset>
    TemplateComponent& SetKey(std::string field, const std::string& key) {
        namedAssets.emplace_back(Asset::assetType, key);
        return Set(std::move(field), key);
    }

    std::string type;
    bool enabled = true;
    std::vector<std::pair<std::string, std::string>> fields;       // name and text
    std::vector<std::pair<std::string, std::string>> namedAssets;  // type and key
    int line = 0;                                                  // in its source file, for errors
};

/// What is left unset stays as in a new object, or as in the template that it is based on.
struct TemplateObject {
    /// References to children and components stay valid while more are added.
    TemplateObject& AddChild(std::string childName) { return children.emplace_back(std::move(childName)); }
    TemplateObject& AddChild(std::string childName, Vec3 at, Quat turned = {1, 0, 0, 0});
    TemplateComponent& Add(std::string type) { return components.emplace_back(std::move(type)); }
    /// The first of that name at any depth; null if there is none.
    TemplateObject* FindBelow(std::string_view wanted);

    std::string name;
    std::optional<std::string> tag;
    std::optional<int> layer;
    std::optional<bool> active;
    std::optional<Vec3> position;
    std::optional<Quat> rotation;
    std::optional<Vec3> scale;

    /// The key of a template that is made here first. Children and components that it has under the same name are
    /// changed by those listed here; others are added.
    std::string basedOn;
    std::list<TemplateComponent> components;
    std::list<TemplateObject> children;
};

class Template;

/// The flat form that templates and scenes share.
class ObjectTree {
public:
    /// `source` names the file in errors.
    explicit ObjectTree(const TemplateObject& root, std::string source = {});

    void Encode(ByteWriter& writer) const;
    /// Loads the templates that objects are based on.
    void Prepare();

    /// Type and key of the assets that it is known to use. Not kept in the baked form.
    std::vector<std::pair<std::string, std::string>> namedAssets;

protected:
    explicit ObjectTree(ByteReader& reader);

private:
    friend class TreeBuilder;

    using TextIndex = uint32_t;
    struct Node {
        enum Flag : uint32_t {
            HasTag = 1,
            HasLayer = 2,
            HasActive = 4,
            Active = 8,
            HasPosition = 16,
            HasRotation = 32,
            HasScale = 64
        };

        uint32_t parent;  // an earlier node; the first one has none
        uint32_t flags;
        TextIndex name, tag, basedOn;
        int32_t layer;
        Vec3 position;
        Quat rotation;
        Vec3 scale;
        uint32_t partsEnd;  // its parts follow those of the node before
    };
    struct Part {
        TextIndex type;
        uint32_t enabled;
        int32_t line;
        uint32_t settingsEnd;
    };
    struct Setting {
        TextIndex field, text;
    };

    class Flattener;

    void CheckIndices() const;

    std::string source;
    std::vector<std::string> texts;  // each once; the first is empty
    std::vector<Node> nodes;
    std::vector<Part> parts;
    std::vector<Setting> settings;
    std::vector<std::pair<TextIndex, Handle<Template>>> bases;
};

/// Where a new object goes. Position and rotation are the world's; unset, the template's own count as local ones.
struct Placement {
    std::optional<Vec3> position;
    std::optional<Quat> rotation;
    Ref<Object> parent;
};

class Template : public ObjectTree {
public:
    static constexpr std::string_view assetType = "template";
    using ObjectTree::ObjectTree;
    static Template Decode(ByteReader& reader) { return Template(reader); }
    /// Makes the objects once for a trial, which finds wrong names and loads the assets that fields hold.
    void Finish();

    /// All fields and the pose are set before Created. Throws InputError for what a finished load has ruled out.
    Object& Make(const Placement& placement = {}) const;

private:
    explicit Template(ByteReader& reader) : ObjectTree(reader) {}

    std::vector<AnyHandle> usedAssets;
};

/// The children of the described root are the scene's roots. SceneLoader makes them.
class SceneFile : public ObjectTree {
public:
    static constexpr std::string_view assetType = "scene";
    using ObjectTree::ObjectTree;
    static SceneFile Decode(ByteReader& reader) { return SceneFile(reader); }

private:
    explicit SceneFile(ByteReader& reader) : ObjectTree(reader) {}
};

// Each of these makes the object when its template has arrived and ties the load to it. They give none if the load
// fails or the parent is gone by then.

Task<Ref<Object>> Instantiate(std::string key, Vec3 position, Quat rotation, Ref<Object> parent = {});
Task<Ref<Object>> Instantiate(std::string key, Ref<Object> parent = {});
/// For built-in templates: inside the call.
Object* InstantiateNow(std::string_view key, const Placement& placement = {});

/// Destroys an object that one of these made, which gives back its load. Any other, or none: nothing happens.
void Release(Ref<Object> object);

}  // namespace engine
