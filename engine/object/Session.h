// Scenes that `play` can open by name, and what they hand back: pictures, figures and verdicts.
//
//     class WheelBench : public Playable {
//         Routine Build() override;    // when it ends, the picture is complete
//         Routine Trials() override;   // optional: measures, calls Report and Judge
//         Routine Tour() override;     // optional: co_await Picture("name") for each view
//     };
//     PLAYABLE(WheelBench, "wheel-bench", "One wheel on a drum");
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/object/Engine.h"
#include "engine/object/Object.h"

namespace engine {

/// Its object outlives scene loads, until another playable is opened.
class Playable : public Component {
public:
    virtual Routine Build() = 0;
    /// Run without a window or with --report, never on a tour. The run ends with them.
    virtual Routine Trials() { return {}; }
    /// By default one picture under the scene's name. A scene with nothing to see returns {}.
    virtual Routine Tour();
};

struct PlayableEntry {
    std::string name;
    std::string purpose;
    std::function<Playable&(Object&)> addTo;

    static bool Register(PlayableEntry entry);
    /// By name.
    static const std::vector<PlayableEntry>& All();
    static const PlayableEntry* Find(std::string_view name);
};

/// Rows from the top, four bytes a pixel.
struct Pixels {
    int width = 0;
    int height = 0;
    std::vector<uint8_t> rgba;
};

struct Figure {
    std::string name;
    double value;
    std::string unit;
};

struct Verdict {
    bool passed;
    std::string text;
};

class Session final : public System {
public:
    /// Before the next frame's objects run, destroys every object and builds the playable.
    void Open(const PlayableEntry& entry) { next = &entry; }
    const PlayableEntry* Entry() const { return entry; }
    Playable* Current() const { return playable.Get(); }
    bool IsBuilt() const { return built; }
    /// Its Build ended with an exception.
    bool HasFailed() const { return entry && !built && !building.IsRunning(); }

    /// The renderer asks at Stage::Draw and, if so, draws and delivers the screen.
    bool WantsPicture() const { return !wanted.empty(); }
    void Deliver(const Pixels& screen);
    void AskForPicture(std::string name) { wanted.push_back(std::move(name)); }

    bool canDraw = false;  // set by the renderer when it is made
    bool touring = false;
    bool reporting = false;  // figures are wanted, even those that take time to measure
    Event<> opening;         // before everything is destroyed for the next playable
    Event<std::string, Pixels> pictureTaken;
    Event<> reportWanted;  // before the figures are printed: systems add theirs
    std::vector<Figure> figures;
    std::vector<Verdict> verdicts;

private:
    void Run(Stage stage) override;
    Routine BuildPlayable();

    const PlayableEntry* entry = nullptr;
    const PlayableEntry* next = nullptr;
    Ref<Playable> playable;
    RoutineHandle building;
    std::vector<std::string> wanted;
    bool built = false;
};

/// Has the next frame drawn and kept under that name.
Routine Picture(std::string name);
/// A line of --report. Names have no spaces; a figure given again replaces the earlier one.
void Report(std::string name, double value, std::string unit);
/// A line that begins with `pass` or `SHORT`. One that falls short fails the run.
void Judge(bool passed, std::string text);

}  // namespace engine

#define PLAYABLE(T, name, purpose)                                                                             \
    [[maybe_unused]] static const bool ENGINE_JOIN(playable, __COUNTER__) = ::engine::PlayableEntry::Register( \
        {name, purpose, [](::engine::Object& object) -> ::engine::Playable& { return object.Add<T>(); }})
