#include "tests/engine/assets/TemplateXml.h"

#include <pugixml.hpp>

namespace engine {
namespace {

class XmlReader {
public:
    XmlReader(std::string_view xml, std::string_view fileName, const LayerNames& layerNames)
        : xml(xml), fileName(fileName), layerNames(layerNames) {
        for (size_t i = 0; i < xml.size(); ++i)
            if (xml[i] == '\n') lineEnds.push_back(ptrdiff_t(i));
    }

    XmlTree Read() const {
        pugi::xml_document document;
        const pugi::xml_parse_result parsed = document.load_buffer(xml.data(), xml.size());
        if (!parsed) Fail(parsed.offset, parsed.description());
        const pugi::xml_node top = document.document_element();
        const std::string_view kind = top.name();
        if (kind != "Scene" && kind != "Object") Fail(top.offset_debug(), "the file must begin with Object or Scene");
        return {ReadObject(top), kind == "Scene"};
    }

private:
    TemplateObject ReadObject(pugi::xml_node element) const {
        TemplateObject object;
        for (const pugi::xml_attribute attribute : element.attributes()) ReadAttribute(element, attribute, object);
        for (const pugi::xml_node child : element.children()) {
            if (child.type() != pugi::node_element) Fail(child.offset_debug(), "text has no meaning here");
            if (std::string_view(child.name()) == "Object") {
                object.children.push_back(ReadObject(child));
            } else {
                object.components.push_back(ReadComponent(child));
            }
        }
        return object;
    }

    void ReadAttribute(pugi::xml_node element, pugi::xml_attribute attribute, TemplateObject& object) const {
        const std::string_view name = attribute.name();
        if (name == "name") return Parse(element, attribute, object.name);
        if (name == "template") return Parse(element, attribute, object.basedOn);
        if (name == "tag") return Parse(element, attribute, object.tag);
        if (name == "active") return Parse(element, attribute, object.active);
        if (name == "position") return Parse(element, attribute, object.position);
        if (name == "rotation") return Parse(element, attribute, object.rotation);
        if (name == "scale") return Parse(element, attribute, object.scale);
        if (name != "layer") Fail(element.offset_debug(), Concat("an object has no ", name));
        if (layerNames) object.layer = layerNames(attribute.value());
        if (!object.layer) Parse(element, attribute, object.layer);
    }

    TemplateComponent ReadComponent(pugi::xml_node element) const {
        if (element.first_child()) Fail(element.offset_debug(), Concat("nothing may stand inside ", element.name()));
        TemplateComponent component{.type = element.name(), .line = LineAt(element.offset_debug())};
        for (const pugi::xml_attribute attribute : element.attributes()) {
            if (std::string_view(attribute.name()) == "enabled") {
                Parse(element, attribute, component.enabled);
            } else {
                component.Set(attribute.name(), attribute.value());
            }
        }
        return component;
    }

    template <class T>
    void Parse(pugi::xml_node element, pugi::xml_attribute attribute, T& value) const {
        const ReadOptions options;
        Reading reading{options};
        if (KindOf<T>().Parse(&value, attribute.value(), reading)) return;
        reading.FailIn(attribute.name());
        Fail(element.offset_debug(), reading.Error());
    }

    int LineAt(ptrdiff_t offset) const {
        return 1 + int(std::ranges::lower_bound(lineEnds, offset) - lineEnds.begin());
    }

    [[noreturn]] void Fail(ptrdiff_t offset, std::string_view reason) const {
        throw InputError(std::string(fileName), ':', LineAt(offset), ": ", reason);
    }

    std::string_view xml, fileName;
    const LayerNames& layerNames;
    std::vector<ptrdiff_t> lineEnds;
};

}  // namespace

XmlTree ReadTemplateXml(std::string_view xml, std::string_view fileName, const LayerNames& layerNames) {
    return XmlReader(xml, fileName, layerNames).Read();
}

}  // namespace engine
