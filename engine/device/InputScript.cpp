#include "engine/device/InputScript.h"

#include <algorithm>
#include <sstream>

namespace engine {
namespace {

using What = InputEvent::Kind;

/// The words of one line.
class Words {
public:
    Words(const std::string& line, std::string place) : stream(line), place(std::move(place)) {}

    bool AtEnd() { return (stream >> std::ws).eof() || stream.peek() == '#'; }
    [[noreturn]] void Fail(std::string_view why) const { throw InputError(place, ": ", why); }

    template <class T>
    T Next(std::string_view what) {
        T value{};
        if (!(stream >> value)) Fail(Concat(what, " is expected"));
        return value;
    }
    template <NamedEnum E>
    E NextName(std::string_view what) {
        const std::string name = Next<std::string>(what);
        const std::optional<E> value = ParseEnum<E>(name);
        if (!value || !std::isalpha(uint8_t(name[0])) || *value == E::Count)
            Fail(Concat("\"", name, "\" is not ", what));
        return *value;
    }
    Vec2 Position() { return {Next<float>("x"), Next<float>("y")}; }
    int Finger() { return AtEnd() ? 0 : Next<int>("the number of a finger"); }
    std::string Rest() {
        std::string rest;
        std::getline(stream >> std::ws, rest);
        return rest;
    }

private:
    std::istringstream stream;
    std::string place;
};

std::vector<InputEvent> ReadStep(Words& words) {
    const std::string verb = words.Next<std::string>("a verb");
    if (verb == "tap" || verb == "down" || verb == "move") {
        const Vec2 at = words.Position();
        const InputEvent event{verb == "move" ? What::TouchMove : What::TouchDown, words.Finger(), at};
        return verb == "tap" ? std::vector{event, {What::TouchUp, event.id}} : std::vector{event};
    }
    if (verb == "key" || verb == "press" || verb == "release") {
        const InputEvent down{.kind = What::KeyDown, .key = words.NextName<Key>("a key")};
        const InputEvent up{.kind = What::KeyUp, .key = down.key};
        return verb == "key" ? std::vector{down, up} : std::vector{verb == "press" ? down : up};
    }
    if (verb == "up") return {{What::TouchUp, words.Finger()}};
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

void InputScript::Play(std::string_view text, std::string_view source) {
    Service<Input>();
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        Words words(line, Concat(source, ":", ++number));
        if (words.AtEnd()) continue;
        const double time = Time::RealNow() + words.Next<double>("a time in seconds");
        for (InputEvent& event : ReadStep(words)) steps.push_back({time, std::move(event)});
        if (!words.AtEnd()) words.Fail(Concat("\"", words.Rest(), "\" is too much"));
    }
    std::ranges::stable_sort(steps, {}, &Step::time);
}

void InputScript::FeedDueEvents(Input& input) {
    for (; !steps.empty() && steps.front().time <= Time::RealNow() + 1e-5; steps.pop_front())
        input.Feed(std::move(steps.front().event));
}

}  // namespace engine
