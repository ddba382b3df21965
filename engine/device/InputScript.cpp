#include "engine/device/InputScript.h"

#include <algorithm>

namespace engine {
namespace {

using What = InputEvent::Kind;

int Finger(ScriptLine& words) { return words.AtEnd() ? 0 : words.Next<int>("the number of a finger"); }

std::vector<InputEvent> ReadStep(ScriptLine& words) {
    const std::string verb = words.Next<std::string>("a verb");
    if (verb == "tap" || verb == "down" || verb == "move") {
        const Vec2 at = words.Position();
        const InputEvent event{verb == "move" ? What::TouchMove : What::TouchDown, Finger(words), at};
        return verb == "tap" ? std::vector{event, {What::TouchUp, event.id}} : std::vector{event};
    }
    if (verb == "key" || verb == "press" || verb == "release") {
        const InputEvent down{.kind = What::KeyDown, .key = words.NextName<Key>("a key")};
        const InputEvent up{.kind = What::KeyUp, .key = down.key};
        return verb == "key" ? std::vector{down, up} : std::vector{verb == "press" ? down : up};
    }
    if (verb == "up") return {{What::TouchUp, Finger(words)}};
    if (verb == "type") return {{.kind = What::Text, .text = words.Rest()}};
    if (verb == "wheel") return {{.kind = What::Wheel, .value = words.Next<float>("a number")}};
    if (verb == "tilt") return {{.kind = What::Tilt, .value = words.Next<float>("a number")}};
    if (verb == "axis")
        return {
            {.kind = What::Axis, .axis = words.NextName<PadAxis>("an axis"), .value = words.Next<float>("a number")}};
    if (verb == "blur") return {{What::FocusLost}};
    words.Fail(Concat("\"", verb, "\" is no step"));
}

}  // namespace

void ScriptLine::ExpectEnd() {
    if (!AtEnd()) Fail(Concat("\"", Rest(), "\" is too much"));
}

std::string ScriptLine::Phrase() {
    std::string phrase = Next<std::string>("an id or a text in quotes");
    while (std::ranges::count(phrase, '"') % 2 == 1 || (stream.good() && !std::isspace(stream.peek()))) {
        const int letter = stream.get();
        if (letter != EOF) phrase += char(letter);
        if (letter == EOF && std::ranges::count(phrase, '"') % 2 == 1) Fail("a quote is left open");
    }
    return phrase;
}

std::string ScriptLine::Rest() {
    std::string rest;
    std::getline(stream >> std::ws, rest);
    return rest;
}

InputScript::Timed InputScript::Read(ScriptLine& line) {
    Timed timed{line.Next<double>("a time in seconds"), ReadStep(line)};
    line.ExpectEnd();
    return timed;
}

void InputScript::Play(std::string_view text, std::string_view source) {
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string written; std::getline(lines, written);)
        if (ScriptLine line(written, Concat(source, ":", ++number)); !line.AtEnd()) Play(Read(line));
}

void InputScript::Play(const Timed& timed) {
    Service<Input>();
    const double time = Time::RealNow() + timed.seconds;
    for (const InputEvent& event : timed.events)
        steps.insert(std::ranges::upper_bound(steps, time, {}, &Step::time), {time, event});
}

void InputScript::FeedDueEvents(Input& input) {
    for (; !steps.empty() && steps.front().time <= Time::RealNow() + 1e-5; steps.pop_front())
        input.Feed(std::move(steps.front().event));
}

}  // namespace engine
