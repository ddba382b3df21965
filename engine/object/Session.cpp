#include "engine/object/Session.h"

#include <algorithm>

#include "engine/object/Scene.h"

namespace engine {
namespace {

std::vector<PlayableEntry>& Entries() {
    static std::vector<PlayableEntry> entries;
    return entries;
}

}  // namespace

Routine Playable::Tour() { return Picture(Owner().name); }

bool PlayableEntry::Register(PlayableEntry entry) {
    ASSERT(!Find(entry.name), "two scenes are called ", entry.name);
    Entries().insert(std::ranges::upper_bound(Entries(), entry.name, {}, &PlayableEntry::name), std::move(entry));
    return true;
}

const std::vector<PlayableEntry>& PlayableEntry::All() { return Entries(); }

const PlayableEntry* PlayableEntry::Find(std::string_view name) {
    const auto found = std::ranges::find(Entries(), name, &PlayableEntry::name);
    return found != Entries().end() ? &*found : nullptr;
}

void Session::Deliver(const Pixels& screen) {
    for (const std::string& name : std::exchange(wanted, {})) pictureTaken.Raise(name, screen);
}

void Session::Run(Stage stage) {
    if (stage == Stage::Present && WantsPicture()) {
        LOG_ERROR("Nothing has drawn the picture \"", wanted.front(), "\"");
        wanted.clear();
    }
    if (stage != Stage::Input || !next) return;

    opening.Raise();
    Service<Scenes>().DestroyEverything();
    Time::SetScale(1);
    entry = std::exchange(next, nullptr);
    built = false;
    Object& object = Object::Create(entry->name);
    object.KeepOverScenes();
    playable = entry->addTo(object);
    building = playable->Start(BuildPlayable());
}

Routine Session::BuildPlayable() {
    co_await playable->Build();
    built = true;
}

Routine Picture(std::string name) {
    // A frame of its own, in which what the caller has just changed starts, is laid out and is seen by the cameras.
    co_await NextFrame();
    Service<Session>().AskForPicture(std::move(name));
    co_await EndOfFrame();
}

void Report(std::string name, double value, std::string unit) {
    std::vector<Figure>& figures = Service<Session>().figures;
    const auto earlier = std::ranges::find(figures, name, &Figure::name);
    (earlier != figures.end() ? *earlier : figures.emplace_back()) = {std::move(name), value, std::move(unit)};
}

void Judge(bool passed, std::string text) { Service<Session>().verdicts.push_back({passed, std::move(text)}); }

}  // namespace engine
