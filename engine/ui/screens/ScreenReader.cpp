#include "engine/ui/screens/ScreenReader.h"

#include "engine/ui/UIGroup.h"
#include "engine/ui/style/Theme.h"
#include "engine/ui/style/Values.h"

namespace engine {
namespace {

constexpr int DeepestPiece = 32;

bool IsDefinition(std::string_view tag) { return tag == "token" || tag == "font" || tag == "style" || tag == "piece"; }

auto TagsIn(pugi::xml_node parent) {
    std::vector<pugi::xml_node> tags;
    for (const pugi::xml_node child : parent.children())
        if (child.type() == pugi::node_element && !IsDefinition(child.name())) tags.push_back(child);
    return tags;
}

bool HasSlot(pugi::xml_node piece) {
    return piece.find_node([](pugi::xml_node node) { return std::string_view(node.name()) == "slot"; });
}

void AddName(std::string_view text, ScreenNode& node) {
    const StyleName name(text);
    if (std::ranges::find(node.names, name) == node.names.end()) node.names.push_back(name);
}

void AddBehaviour(const ComponentType& type, int scope, ScreenNode& node) {
    const auto same = std::ranges::find(node.behaviours, &type, &ScreenNode::Behaviour::type);
    if (same == node.behaviours.end()) node.behaviours.push_back({&type, scope});
}

void AddGroup(std::string_view look, int scope, ScreenNode& node) {
    if (look != "shown" && look != "hidden" && look != "untouchable")
        throw ScreenError("a group is shown, hidden or untouchable");
    AddBehaviour(TypeOf<UIGroup>(), scope, node);
    const char* takesInput = look == "shown" ? "true" : "false";
    node.settings.push_back({"UIGroup.opacity", look == "hidden" ? "0" : "1"});
    node.settings.push_back({"UIGroup.interactable", takesInput});
    node.settings.push_back({"UIGroup.blocksInput", takesInput});
}

const ComponentType& BehaviourNamed(std::string_view name) {
    const ComponentType* type = ComponentType::Find(name);
    if (!type) throw ScreenError(Concat("there is no registered class \"", name, "\""));
    return *type;
}

}  // namespace

std::string ScreenReader::File::PlaceOf(pugi::xml_node node) const {
    return Concat(name, ".xml:", 1 + std::count(text.begin(), text.begin() + node.offset_debug(), '\n'));
}

std::string ScreenReader::Context::Filled(std::string_view value) const {
    std::string filled(value);
    for (const Attribute& parameter : parameters) {
        const std::string mark = "{" + parameter.name + "}";
        for (size_t at = filled.find(mark); at != filled.npos; at = filled.find(mark, at + parameter.value.size()))
            filled.replace(at, mark.size(), parameter.value);
    }
    return filled;
}

void ScreenReader::ReadKit(std::string name, std::string text) {
    File& file = Parse(std::move(name), std::move(text));
    for (const pugi::xml_node node : file.document.document_element().children())
        if (!ReadDefinition(file, node, std::nullopt))
            throw InputError(file.PlaceOf(node), ": a kit holds only tokens, fonts, styles and pieces");
}

ScreenNode ScreenReader::ReadScreen(std::string name, std::string text) {
    File& file = Parse(std::move(name), std::move(text));
    const StyleName own("@" + file.name);
    for (const pugi::xml_node node : file.document.document_element().children()) ReadDefinition(file, node, own);
    ScreenNode root = ReadTag(file.document.document_element(), {&file, ++scopes});
    root.names.push_back(own);
    return root;
}

ScreenReader::File& ScreenReader::Parse(std::string name, std::string text) {
    File& file = files.emplace_back(std::move(name), std::move(text));
    const pugi::xml_parse_result result =
        file.document.load_buffer(file.text.data(), file.text.size(), pugi::parse_default | pugi::parse_trim_pcdata);
    if (result) return file;
    const auto line = 1 + std::count(file.text.begin(), file.text.begin() + result.offset, '\n');
    throw InputError(file.name, ".xml:", line, ": ", result.description());
}

bool ScreenReader::ReadDefinition(File& file, pugi::xml_node node, std::optional<StyleName> screen) try {
    const std::string_view tag = node.name();
    const std::string_view name = node.attribute("name").value();
    Theme& theme = Service<Theme>();
    if (screen && (tag == "token" || tag == "font")) throw ScreenError("tokens and fonts belong in the kit");
    if (tag == "token") theme.AddToken(name, node.attribute("value").value());
    if (tag == "style") ReadStyle(node, screen);
    if (tag == "font") {
        const std::string faces = theme.WithTokens(node.attribute("faces").value());
        const std::vector<std::string_view> keys = SplitValue(faces);
        theme.AddFamily(name, {keys.begin(), keys.end()}, node.attribute("bold").value());
    }
    if (tag == "piece") {
        if (TagsIn(node).size() != 1) throw ScreenError("a piece holds exactly one tag");
        for (const std::string_view one : SplitValue(name))
            if (!(screen ? file.pieces : pieces).try_emplace(std::string(one), Piece{&file, node}).second)
                throw ScreenError(Concat("there is a piece \"", one, "\" already"));
    }
    return IsDefinition(tag);
} catch (const ScreenError& error) {
    throw InputError(file.PlaceOf(node), ": ", error.what());
}

void ScreenReader::ReadStyle(pugi::xml_node node, std::optional<StyleName> screen) {
    std::vector<Declaration> declarations;
    for (const pugi::xml_attribute attribute : node.attributes())
        if (std::string_view(attribute.name()) != "for")
            declarations.push_back(ReadDeclaration(attribute.name(), attribute.value()));
    Service<Theme>().AddRule(node.attribute("for").value(), declarations, screen);
}

const ScreenReader::Piece* ScreenReader::FindPiece(std::string_view tag, const File& file) const {
    for (const auto* known : {&file.pieces, &pieces})
        if (const auto found = known->find(tag); found != known->end()) return &found->second;
    return nullptr;
}

void ScreenReader::ReadChildren(pugi::xml_node parent, const Context& context, ScreenNode& into) {
    for (const pugi::xml_node child : TagsIn(parent)) {
        const std::string_view tag = child.name();
        if (const pugi::xml_attribute condition = child.attribute("if");
            condition && context.Filled(condition.value()).empty())
            continue;
        if (tag == "slot" && context.outer) {
            ReadChildren(context.use, *context.outer, into);
        } else if (tag == "template" && TagsIn(child).size() == 1) {
            into.rowTemplate = std::make_shared<ScreenNode>(ReadTag(TagsIn(child).front(), context));
        } else {
            const int count = std::atoi(context.Filled(child.attribute("repeat").as_string("1")).c_str());
            for (int i = 0; i < count; ++i) into.children.push_back(ReadTag(child, context));
        }
    }
}

ScreenNode ScreenReader::ReadTag(pugi::xml_node tag, const Context& context) try {
    const std::string_view name = tag.name();
    std::vector<Attribute> attributes;
    for (const pugi::xml_attribute attribute : tag.attributes())
        attributes.push_back({attribute.name(), context.Filled(attribute.value())});
    if (*tag.child_value()) attributes.push_back({"text", context.Filled(tag.child_value())});

    ScreenNode node;
    const Piece* piece = FindPiece(name, *context.file);
    if (name == "include") {
        node = include(context.Filled(tag.attribute("screen").value()));
        std::erase_if(attributes, [](const Attribute& attribute) { return attribute.name == "screen"; });
    } else if (piece) {
        node = ReadPieceUse(*piece, tag, context, attributes);
    } else if (!Service<Theme>().IsMentioned(name)) {
        throw ScreenError(Concat("<", name, "> is neither a piece nor a style"));
    }
    if (!piece || !HasSlot(piece->definition)) ReadChildren(tag, context, node);

    node.place = context.file->PlaceOf(tag);
    node.tag = name;
    AddName(name, node);
    for (const Attribute& attribute : attributes) Apply(attribute, context.scope, node);
    return node;
} catch (const ScreenError& error) {
    throw InputError(context.file->PlaceOf(tag), ": ", error.what());
}

ScreenNode ScreenReader::ReadPieceUse(const Piece& piece, pugi::xml_node use, const Context& context,
                                      std::vector<Attribute>& attributes) {
    if (context.depth > DeepestPiece) throw ScreenError("this piece is made of itself");
    Context inner{piece.file, ++scopes, {}, use, &context, context.depth + 1};
    for (const pugi::xml_attribute parameter : piece.definition.attributes()) {
        const std::string name = parameter.name();
        if (name == "name") continue;
        const auto given = std::ranges::find(attributes, name, &Attribute::name);
        inner.parameters.push_back({name, given == attributes.end() ? parameter.value() : given->value});
        if (given != attributes.end()) attributes.erase(given);
    }
    return ReadTag(TagsIn(piece.definition).front(), inner);
}

void ScreenReader::Apply(const Attribute& attribute, int scope, ScreenNode& node) {
    const auto& [name, value] = attribute;
    if (name == "id") {
        for (const std::string_view id : SplitValue(value)) node.ids.push_back({std::string(id), scope});
    } else if (name == "class") {
        for (const std::string_view style : SplitValue(value)) {
            if (!Service<Theme>().IsMentioned(style)) throw ScreenError(Concat("there is no style \"", style, "\""));
            AddName(style, node);
        }
    } else if (name == "is") {
        for (const std::string_view type : SplitValue(value)) AddBehaviour(BehaviourNamed(type), scope, node);
    } else if (name == "group") {
        AddGroup(value, scope, node);
    } else if (name == "active") {
        node.active = ReadFlag(value);
    } else if (IsStyleProperty(name)) {
        node.declarations.push_back(ReadDeclaration(name, value));
    } else if (name == "order" || name.ends_with("Order")) {
        node.settings.push_back({name, Service<Theme>().WithTokens(value)});
    } else if (name != "if" && name != "repeat") {
        node.settings.push_back({name, value});
    }
}

}  // namespace engine
