#include "engine/ui/style/Properties.h"

#include <algorithm>

#include "engine/ui/style/Theme.h"
#include "engine/ui/style/Values.h"

namespace engine {
namespace {

using Value = std::string_view;

template <class Choice>
Choice Choose(Value value, std::initializer_list<Value> names) {
    const auto found = std::ranges::find(names, value);
    if (found != names.end()) return Choice(found - names.begin());
    std::string message = "\"" + std::string(value) + "\" is none of";
    for (const Value name : names) message.append(" ").append(name);
    throw ScreenError(message);
}

Flow ReadFlow(Value value) { return Choose<Flow>(value, {"free", "row", "column", "grid"}); }

Align ReadAlign(Value value) { return Choose<Align>(value, {"auto", "start", "center", "end", "stretch", "between"}); }

BoxOutline ReadOutline(Value value) { return Choose<BoxOutline>(value, {"box", "hexagon"}); }

TouchRule ReadTouch(Value value) { return Choose<TouchRule>(value, {"auto", "block", "through", "none"}); }

PictureFit ReadFit(Value value) { return Choose<PictureFit>(value, {"cover", "contain", "stretch"}); }

int ReadCount(Value value) { return int(ReadNumber(value)); }

Vec4 ReadCorners(Value value) {
    const Sides corners = ReadSides(value);
    return {corners.top, corners.right, corners.bottom, corners.left};
}

Notches ReadNotches(Value value) {
    if (value == "none") return {};
    const auto words = SplitValue(value);
    if (words.size() != 3) throw ScreenError("notches are written \"radius right|bottom distance\"");
    return {ReadNumber(words[0]), ReadNumber(words[2]), Choose<bool>(words[1], {"right", "bottom"})};
}

const FontFamily* ReadFont(Value value) { return &Service<Theme>().Family(value); }

template <class Type>
Type& Member(Style& style, Type BoxStyle::* field) {
    return style.box.*field;
}

template <class Type>
Type& Member(Style& style, Type LookStyle::* field) {
    return style.look.*field;
}

template <class Type>
Type& Member(Style& style, Type TextStyle::* field) {
    return style.text.*field;
}

template <auto field, auto read>
Declaration Set(Value value) {
    return [parsed = read(value)](Style& style) { Member(style, field) = parsed; };
}

Declaration SetSize(Value value) {
    const auto words = SplitValue(value);
    if (words.empty() || words.size() > 2) throw ScreenError("a size is one or two lengths");
    return [width = ReadLength(words.front()), height = ReadLength(words.back())](Style& style) {
        style.box.width = width;
        style.box.height = height;
    };
}

Declaration SetInset(Value value) {
    std::vector<Length> sides;
    for (const Value word : SplitValue(value)) sides.push_back(ReadLength(word));
    if (sides.empty() || sides.size() > 4) throw ScreenError("an inset is one to four lengths");
    while (sides.size() < 4) sides.push_back(sides[sides.size() == 3 ? 1 : 0]);
    return [sides](Style& style) {
        style.box.top = sides[0];
        style.box.right = sides[1];
        style.box.bottom = sides[2];
        style.box.left = sides[3];
    };
}

Declaration SetStroke(Value value) {
    return [stroke = ReadEdge(value)](Style& style) {
        style.text.strokeWidth = stroke.spread;
        style.text.strokeColor = stroke.color;
    };
}

struct StyleProperty {
    Value name;
    Declaration (*read)(Value);
};

constexpr StyleProperty Properties[] = {
    {"layout", Set<&BoxStyle::flow, ReadFlow>},
    {"align", Set<&BoxStyle::align, ReadAlign>},
    {"align-self", Set<&BoxStyle::alignSelf, ReadAlign>},
    {"justify", Set<&BoxStyle::justify, ReadAlign>},
    {"visible", Set<&BoxStyle::visible, ReadFlag>},
    {"size", SetSize},
    {"width", Set<&BoxStyle::width, ReadLength>},
    {"height", Set<&BoxStyle::height, ReadLength>},
    {"min-width", Set<&BoxStyle::minWidth, ReadLength>},
    {"max-width", Set<&BoxStyle::maxWidth, ReadLength>},
    {"min-height", Set<&BoxStyle::minHeight, ReadLength>},
    {"max-height", Set<&BoxStyle::maxHeight, ReadLength>},
    {"inset", SetInset},
    {"left", Set<&BoxStyle::left, ReadLength>},
    {"right", Set<&BoxStyle::right, ReadLength>},
    {"top", Set<&BoxStyle::top, ReadLength>},
    {"bottom", Set<&BoxStyle::bottom, ReadLength>},
    {"x", Set<&BoxStyle::x, ReadLength>},
    {"y", Set<&BoxStyle::y, ReadLength>},
    {"pivot", Set<&BoxStyle::pivot, ReadPair>},
    {"padding", Set<&BoxStyle::padding, ReadSides>},
    {"margin", Set<&BoxStyle::margin, ReadSides>},
    {"gap", Set<&BoxStyle::gap, ReadPair>},
    {"grow", Set<&BoxStyle::grow, ReadNumber>},
    {"shrink", Set<&BoxStyle::shrink, ReadFlag>},
    {"aspect", Set<&BoxStyle::aspect, ReadNumber>},
    {"columns", Set<&BoxStyle::columns, ReadCount>},
    {"cell-width", Set<&BoxStyle::cellWidth, ReadNumber>},

    {"background", Set<&LookStyle::background, ReadFill>},
    {"shadow", Set<&LookStyle::shadows, ReadShadows>},
    {"edge", Set<&LookStyle::edge, ReadEdge>},
    {"radius", Set<&LookStyle::radius, ReadCorners>},
    {"shape", Set<&LookStyle::outline, ReadOutline>},
    {"notches", Set<&LookStyle::notches, ReadNotches>},
    {"opacity", Set<&LookStyle::opacity, ReadNumber>},
    {"brightness", Set<&LookStyle::brightness, ReadNumber>},
    {"offset", Set<&LookStyle::offset, ReadPair>},
    {"scale", Set<&LookStyle::scale, ReadPair>},
    {"rotate", Set<&LookStyle::rotate, ReadNumber>},
    {"clip", Set<&LookStyle::clip, ReadFlag>},
    {"fade", Set<&LookStyle::fade, ReadSides>},
    {"touch", Set<&LookStyle::touch, ReadTouch>},
    {"touch-margin", Set<&LookStyle::touchMargin, ReadNumber>},
    {"fit", Set<&LookStyle::fit, ReadFit>},
    {"focus", Set<&LookStyle::focus, ReadPair>},

    {"color", Set<&TextStyle::color, ReadColor>},
    {"font", Set<&TextStyle::font, ReadFont>},
    {"font-size", Set<&TextStyle::size, ReadNumber>},
    {"line-height", Set<&TextStyle::lineHeight, ReadNumber>},
    {"tracking", Set<&TextStyle::tracking, ReadNumber>},
    {"capitals", Set<&TextStyle::capitals, ReadFlag>},
    {"tabular", Set<&TextStyle::tabular, ReadFlag>},
    {"text-align", Set<&TextStyle::align, ReadAlign>},
    {"lines", Set<&TextStyle::lines, ReadCount>},
    {"smallest", Set<&TextStyle::smallest, ReadNumber>},
    {"stroke", SetStroke},
    {"mirror", Set<&TextStyle::mirror, ReadFlag>},
    {"transition", Set<&TextStyle::transition, ReadNumber>},
};

const StyleProperty* FindProperty(Value name) {
    const StyleProperty* found = std::ranges::find(Properties, name, &StyleProperty::name);
    return found == std::end(Properties) ? nullptr : found;
}

}  // namespace

bool IsStyleProperty(std::string_view name) { return FindProperty(name) != nullptr; }

Declaration ReadDeclaration(std::string_view name, std::string_view value) {
    const StyleProperty* property = FindProperty(name);
    if (!property) throw ScreenError("there is no style property \"" + std::string(name) + "\"");
    return property->read(Service<Theme>().WithTokens(value));
}

}  // namespace engine
