// Plays touches and keys by time, along the same path as fingers.
//
// One step a line: the real seconds since Play, a verb, and what it needs. Positions are pixels from the top left; the
// number of the finger may be left out. # begins a comment.
//
//     0.5  tap 640 360          1.0  down 200 600 1       1.2  move 260 600 1      2.0  up 1
//     3.0  press W              9.0  release W            9.5  key Escape          10   type Hello there
//     11   wheel -2             12   tilt 0.3             13   axis LeftX -0.5     14   blur
#pragma once

#include <deque>
#include <sstream>

#include "engine/device/Input.h"

namespace engine {

/// The words of one line. Every mistake is an InputError that begins with the place.
class ScriptLine {
public:
    ScriptLine(const std::string& line, std::string place) : stream(line), place(std::move(place)) {}

    bool AtEnd() { return (stream >> std::ws).eof() || stream.peek() == '#'; }
    bool AtNumber() { return !AtEnd() && (std::isdigit(stream.peek()) || stream.peek() == '.'); }
    void ExpectEnd();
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
    /// A word that may hold spaces between double quotes. The quotes stay.
    std::string Phrase();
    std::string Rest();

private:
    std::istringstream stream;
    std::string place;
};

class InputScript final : public System {
public:
    struct Timed {
        double seconds;
        std::vector<InputEvent> events;
    };

    static Timed Read(ScriptLine& line);

    /// Throws an InputError that names `source` and the line.
    void Play(std::string_view text, std::string_view source = "script");
    void Play(const Timed& timed);
    bool IsPlaying() const { return !steps.empty(); }

private:
    friend class Input;

    struct Step {
        double time;
        InputEvent event;
    };

    void FeedDueEvents(Input& input);

    std::deque<Step> steps;
};

}  // namespace engine
