#include "engine/ui/style/Values.h"

#include <algorithm>
#include <deque>
#include <span>

#include "engine/object/Strings.h"

namespace engine {
namespace {

using Words = std::vector<std::string_view>;

[[noreturn]] void Refuse(std::string_view value, std::string_view expected) {
    throw ScreenError("\"" + std::string(value) + "\" is not " + std::string(expected));
}

bool IsSpace(char letter) { return letter == ' ' || letter == '\n' || letter == '\t' || letter == '\r'; }

// "current" stands for the text colour, which is multiplied in when drawing.
Color ReadColorOrCurrent(std::string_view value, bool& takesTextColor) {
    if (!value.starts_with("current")) return ReadColor(value);
    takesTextColor = true;
    return ReadColor("#fff" + std::string(value.substr(7)));
}

const Ramp* KeepRamp(std::vector<Ramp::Stop> stops) {
    static std::deque<Ramp> ramps;
    const auto known = std::ranges::find(ramps, stops, &Ramp::stops);
    return known != ramps.end() ? &*known : &ramps.emplace_back(std::move(stops));
}

void ReadStops(std::span<const std::string_view> arguments, BoxFill& fill) {
    if (arguments.size() < 2) throw ScreenError("a gradient needs two colours");
    std::vector<Ramp::Stop> stops;
    for (const std::string_view argument : arguments) {
        const Words words = SplitValue(argument);
        const float even = float(stops.size()) / float(arguments.size() - 1);
        stops.push_back(
            {ReadColorOrCurrent(words[0], fill.takesTextColor), words.size() > 1 ? ReadNumber(words[1]) : even});
    }
    fill.ramp = KeepRamp(std::move(stops));
}

void ReadStripes(std::span<const std::string_view> arguments, BoxFill& fill) {
    std::vector<Ramp::Stop> stops;
    for (const std::string_view argument : arguments) {
        const Words words = SplitValue(argument);
        if (words.size() != 2) Refuse(argument, "a colour and a width");
        const Color color = ReadColorOrCurrent(words[0], fill.takesTextColor);
        stops.push_back({color, fill.period + 0.6f});  // a short blend keeps slanted stripes smooth
        fill.period += ReadNumber(words[1]);
        stops.push_back({color, fill.period - 0.6f});
    }
    if (fill.period <= 0) throw ScreenError("stripes need a width");
    const Color first = stops.front().color;
    stops.insert(stops.begin(), {stops.back().color, -0.6f});
    stops.push_back({first, fill.period + 0.6f});
    for (Ramp::Stop& stop : stops) stop.at /= fill.period;
    fill.ramp = KeepRamp(std::move(stops));
}

BoxShadow ReadShadow(std::string_view value) {
    Words words = SplitValue(value);
    BoxShadow shadow;
    shadow.inset = words[0] == "inset";
    if (shadow.inset) words.erase(words.begin());
    if (words.size() != 4 && words.size() != 5) Refuse(value, "a shadow: [inset] x y blur [spread] colour");
    shadow.offset = {ReadNumber(words[0]), ReadNumber(words[1])};
    shadow.blur = ReadNumber(words[2]);
    if (words.size() == 5) shadow.spread = ReadNumber(words[3]);
    shadow.color = ReadColorOrCurrent(words.back(), shadow.takesTextColor);
    return shadow;
}

}  // namespace

Words SplitValue(std::string_view value, char separator) {
    Words pieces;
    size_t start = 0;
    int depth = 0;
    for (size_t at = 0; at <= value.size(); ++at) {
        if (at < value.size()) {
            depth += (value[at] == '(') - (value[at] == ')');
            const bool splits = separator == ' ' ? IsSpace(value[at]) : value[at] == separator;
            if (!splits || depth > 0) continue;
        }
        if (const std::string_view piece = Trimmed(value.substr(start, at - start)); !piece.empty())
            pieces.push_back(piece);
        start = at + 1;
    }
    return pieces;
}

float ReadNumber(std::string_view value) {
    const bool percent = value.ends_with('%');
    const std::optional<float> number = ParseNumber<float>(value.substr(0, value.size() - percent));
    if (!number) Refuse(value, "a number");
    return percent ? *number / 100 : *number;
}

bool ReadFlag(std::string_view value) {
    if (value != "true" && value != "false") Refuse(value, "true or false");
    return value == "true";
}

Vec2 ReadPair(std::string_view value) {
    const Words words = SplitValue(value);
    if (words.empty() || words.size() > 2) Refuse(value, "one or two numbers");
    return {ReadNumber(words.front()), ReadNumber(words.back())};
}

Sides ReadSides(std::string_view value) {
    const Words words = SplitValue(value);
    if (words.empty() || words.size() > 4) Refuse(value, "one to four numbers");
    Sides sides;
    sides.top = ReadNumber(words[0]);
    sides.right = words.size() > 1 ? ReadNumber(words[1]) : sides.top;
    sides.bottom = words.size() > 2 ? ReadNumber(words[2]) : sides.top;
    sides.left = words.size() > 3 ? ReadNumber(words[3]) : sides.right;
    return sides;
}

Length ReadLength(std::string_view value) {
    if (value == "auto") return {};
    if (value.empty()) Refuse(value, "a length");
    Length length{.set = true};
    while (!value.empty()) {
        const float sign = value.front() == '-' ? -1 : 1;
        if (value.front() == '-' || value.front() == '+') value.remove_prefix(1);
        const std::string_view term = value.substr(0, value.find_first_of("+-"));
        if (term == "safe")
            length.safe += sign;
        else
            (term.ends_with('%') ? length.share : length.units) += sign * ReadNumber(term);
        value.remove_prefix(term.size());
    }
    return length;
}

Color ReadColor(std::string_view value) {
    if (value == "clear") return {0, 0, 0, 0};
    const size_t slash = value.find('/');
    std::optional<Color> color = Color::Parse(value.substr(0, slash));
    if (!color) Refuse(value, "a colour or a colour's token");
    if (slash != value.npos) color->a *= ReadNumber(value.substr(slash + 1)) / 100;
    return *color;
}

BoxShadow ReadEdge(std::string_view value) {
    if (value == "none") return {};
    if (SplitValue(value).size() != 2) Refuse(value, "a width and a colour");
    return ReadShadow("inset 0 0 0 " + std::string(value));
}

Shadows ReadShadows(std::string_view value) {
    Shadows shadows;
    if (value == "none") return shadows;
    for (const std::string_view one : SplitValue(value, ',')) {
        if (shadows.count == int(shadows.all.size())) Refuse(value, "five shadows or fewer");
        shadows.all[shadows.count++] = ReadShadow(one);
    }
    return shadows;
}

BoxFill ReadFill(std::string_view value) {
    BoxFill fill;
    if (value == "none") return fill;
    const size_t open = value.find('(');
    if (open == value.npos) {
        fill.kind = BoxFill::Kind::Solid;
        fill.color = ReadColorOrCurrent(value, fill.takesTextColor);
        return fill;
    }

    const std::string_view function = value.substr(0, open);
    const Words arguments = SplitValue(value.substr(open + 1, value.size() - open - 2), ',');
    if (!value.ends_with(')') || arguments.empty()) Refuse(value, "a gradient");
    if (function == "radial") {
        fill.kind = BoxFill::Kind::Radial;
        ReadStops(arguments, fill);
    } else if (function == "linear") {
        fill.kind = BoxFill::Kind::Linear;
        fill.angle = ReadNumber(arguments[0]);
        ReadStops(std::span(arguments).subspan(1), fill);
    } else if (function == "stripes") {
        fill.kind = BoxFill::Kind::Stripes;
        fill.angle = ReadNumber(arguments[0]);
        ReadStripes(std::span(arguments).subspan(1), fill);
    } else {
        Refuse(function, "linear, radial or stripes");
    }
    return fill;
}

}  // namespace engine
