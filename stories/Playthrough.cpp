#include "stories/Playthrough.h"

#include "server/script/Profiles.h"
#include "stories/Calm.h"
#include "stories/Script.h"
#include "stories/Sight.h"

namespace stories {
namespace {

/// Awaits a routine that has begun already, by going on with its innermost step.
struct Rejoin {
    Routine& whole;
    std::coroutine_handle<> innermost;

    bool await_ready() const { return false; }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<> caller) {
        whole.await_suspend(caller);
        return innermost;
    }
    void await_resume() { whole.await_resume(); }
};

Routine TellBoth(std::function<Routine(Robot&)> story, Script script, Robot& robot) {
    if (story) co_await story(robot);
    co_await script.Play(robot);
}

[[maybe_unused]] const auto Registered = Autoplayer::make = Playthrough::For;

}  // namespace

std::unique_ptr<Autoplayer> Playthrough::For(std::string_view scene, const std::string& profile,
                                             const std::filesystem::path& script) {
    if (!profile.empty() && !std::ranges::count(server::ProfileNames(), profile))
        throw std::invalid_argument(Concat("There is no profile \"", profile, "\". --help names them all."));
    const Story* known = Story::Find(scene);
    if (!known && profile.empty() && script.empty()) return nullptr;
    Story story = known ? *known : Story{.scene = std::string(scene)};
    if (!profile.empty()) story.profile = profile;
    if (!script.empty()) story.tell = std::bind_front(TellBoth, story.tell, Script(script));
    return std::make_unique<Playthrough>(std::move(story));
}

void Playthrough::Enter() {
    const std::filesystem::path& saves = Engine::Current().settings.saveFolder;
    if (WantsRestart()) {
        robot.SkipHours(std::chrono::duration<double, std::ratio<3600>>(leftAt - Time::Utc()).count());
    } else if (!story.profile.empty() && !std::filesystem::exists(saves / "players.db")) {
        BecomeProfile(story.profile);
    }
    auto wire = std::make_unique<Wiretap>();
    wire->mishaps = std::move(mishapsToCome);
    robot.wire = wire.get();
    game::Backend().Use(std::move(wire));
}

Routine Playthrough::Play() {
    StartRoutine(WatchCalm(robot, std::bind_front(&Robot::Complain, &robot)));
    if (WantsRestart()) co_return co_await Rejoin{telling, std::exchange(robot.awaitingRestart, nullptr)};
    telling = Tell();
    co_await telling;
}

Routine Playthrough::Tell() {
    try {
        if (story.scene == "game" && !story.profile.empty() && story.profile != "new") co_await robot.ReachMenu();
        if (story.tell) co_await story.tell(robot);
        JudgeTheEnd();
    } catch (const Miss& miss) {
        const std::filesystem::path file = miss.place.file_name();
        Judge(false, Concat(file.filename().string(), ":", miss.place.line(), ": ", miss.what()));
    } catch (const std::exception& failure) {
        Judge(false, failure.what());
    }
}

void Playthrough::Leave() {
    robot.wasWell = robot.IsWell();
    if (!WantsRestart()) {
        telling = {};
        return;
    }
    leftAt = Time::Utc();
    if (!robot.wire) return;
    mishapsToCome = robot.wire->mishaps;
    std::erase_if(mishapsToCome, [](const auto& mishap) { return mishap.first == Wiretap::AnyCall; });
    robot.wire->isCut = true;
}

void Playthrough::JudgeTheEnd() {
    if (story.name.empty()) return;
    if (Element* error = ShownError()) robot.Complain("An error is left open: " + Saying(WordsIn(*error)));
    if (!robot.wire) return;
    for (const auto& [call, mishap] : robot.wire->mishaps)
        if (call != Wiretap::AnyCall) robot.Complain(call + " was to fail, but was never called");
}

}  // namespace stories
