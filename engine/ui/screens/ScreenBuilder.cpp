#include "engine/ui/screens/ScreenBuilder.h"

#include "engine/object/Json.h"
#include "engine/ui/Element.h"
#include "engine/ui/screens/ScreenNode.h"

namespace engine {
namespace {

class Builder {
public:
    Object& Build(const ScreenNode& node, Object* parent) {
        Object& root = Make(node, parent, 0);
        try {
            for (size_t index = 0; index < built.size(); ++index) Fill(index);
        } catch (const InputError&) {
            Destroy(root);
            throw;
        }
        root.SetActive(node.active);
        return root;
    }

private:
    struct Built {
        const ScreenNode* node;
        Object* object;
        int depth;
        size_t end;  // those below it follow it in the list, up to here
    };

    Object& Make(const ScreenNode& node, Object* parent, int depth) {
        std::string name = node.ids.empty() ? node.tag : node.ids.back().name;
        const bool active = node.active && depth > 0;
        Object& object =
            active ? Object::Create(std::move(name), parent) : Object::CreateInactive(std::move(name), parent);
        object.Add<Element>(node);
        for (const ScreenNode::Behaviour& behaviour : node.behaviours) object.Add(*behaviour.type);

        const size_t index = built.size();
        built.push_back({&node, &object, depth, 0});
        for (const ScreenNode& child : node.children) Make(child, &object, depth + 1);
        built[index].end = built.size();
        return object;
    }

    void Fill(size_t index) {
        const ScreenNode& node = *built[index].node;
        const std::span<Component* const> components = built[index].object->Components().subspan(1);
        for (const ScreenNode::Setting& setting : node.settings) Apply(setting, node, components);
        for (size_t i = 0; i < node.behaviours.size(); ++i)
            for (const Field& field : components[i]->FieldsOfType().table->fields)
                if (field.kind->Referring() != Refers::ToNothing)
                    Connect(*components[i], field, index, node.behaviours[i].scope);
    }

    // "Class.field" means one component, a bare name every one that has such a field.
    void Apply(const ScreenNode::Setting& setting, const ScreenNode& node, std::span<Component* const> components) {
        bool taken = false;
        for (Component* component : components) {
            std::string_view name = setting.field;
            if (const size_t dot = name.find('.'); dot != name.npos && name.substr(0, dot) == component->Type().Name())
                name.remove_prefix(dot + 1);
            const Field* field = component->FieldsOfType().table->Find(name.substr(0, name.find('.')));
            if (!field) continue;
            taken = true;
            if (field->kind->Referring() != Refers::ToNothing) continue;
            const ReadResult result =
                SetField(component->FieldsOfType(), name, setting.value, {.findObject = AnyWithId()});
            if (!result) throw InputError(node.place, ": ", result.error);
        }
        if (!taken)
            throw InputError(node.place, ": \"", setting.field, "\" is neither a style property nor a field of <",
                             node.tag, ">");
    }

    void Connect(Component& component, const Field& field, size_t index, int scope) {
        const ScreenNode& node = *built[index].node;
        std::string_view id = field.name;
        for (const ScreenNode::Setting& setting : node.settings)
            if (setting.field == field.name) id = setting.value;
        const bool named = id.data() != field.name.data();
        const bool optional = id.empty() || id.ends_with('?');
        // A question mark alone stands for the field's own name.
        if (id.ends_with('?')) id = id.size() == 1 ? field.name : id.substr(0, id.size() - 1);

        std::vector<const Built*> found = Find(id, index, scope);
        if (found.empty() && named && !optional) found = Find(id, 0, scope);
        if (found.empty() && optional) return;
        if (found.empty())
            throw InputError(node.place, ": ", component.Type().Name(), " needs an element with id=\"", id, "\"");
        if (field.kind->Referring() == Refers::ToOne) found = {*std::ranges::min_element(found, {}, &Built::depth)};

        std::string list(id);
        for (size_t i = 1; i < found.size(); ++i) list += Concat(",", id);
        size_t next = 0;
        const ReadOptions options{.findObject = [&](std::string_view) { return found[next++]->object; }};
        if (const ReadResult result = SetField(component.FieldsOfType(), field.name, list, options); !result)
            throw InputError(found.front()->node->place, ": ", component.Type().Name(), ".", result.error);
    }

    // Ids that were written beside the class come first, so a screen never takes those of a screen it includes.
    std::vector<const Built*> Find(std::string_view id, size_t below, int scope) const {
        std::vector<const Built*> beside, elsewhere;
        for (const Built& candidate : std::span(built).subspan(below, built[below].end - below))
            for (const ScreenNode::Id& own : candidate.node->ids)
                if (own.name == id) (own.scope == scope ? beside : elsewhere).push_back(&candidate);
        return beside.empty() ? elsewhere : beside;
    }

    std::function<Object*(std::string_view)> AnyWithId() const {
        return [this](std::string_view id) {
            const std::vector<const Built*> found = Find(id, 0, 0);
            return found.empty() ? nullptr : found.front()->object;
        };
    }

    std::vector<Built> built;
};

}  // namespace

Object& BuildNode(const ScreenNode& node, Object* parent) { return Builder().Build(node, parent); }

}  // namespace engine
