#include <malloc.h>
#include <cstdio>

#include "app/Options.h"
#include "app/Run.h"
#include "engine/render/Quality.h"

namespace app {
namespace {

using namespace engine;

void SetLogLevel() {
    const char* wanted = std::getenv("RIGWAY_LOG");
    if (!wanted) return;
    constexpr std::string_view Names[] = {"trace", "info", "warning", "error"};
    const auto name = std::ranges::find(Names, wanted);
    if (name == std::end(Names)) throw UsageError("RIGWAY_LOG is trace, info, warning or error.");
    Log::ShowFrom(LogLevel(name - Names));
}

/// The allocator would keep what a loading screen needs for a moment, and scatter the rest among it. What each frame
/// needs it keeps: to fetch that from the system again would take a tenth of the frame.
void GiveLargeBlocksBack() {
#ifdef __GLIBC__
    constexpr int LargeFrom = 128 << 10, OfFrame = 32 << 20;  // bytes
    mallopt(M_MMAP_THRESHOLD, LargeFrom);
    mallopt(M_TRIM_THRESHOLD, OfFrame);
#endif
}

const PlayableEntry& FirstScene(const Options& options) {
    for (const std::string& name : {options.scene, std::string("game"), std::string("gallery")})
        if (const PlayableEntry* scene = PlayableEntry::Find(name)) return *scene;
    throw UsageError("Name a scene with --scene.");
}

std::unique_ptr<Autoplayer> RobotFor(const Options& options, const PlayableEntry& scene) {
    if (Autoplayer::make) return Autoplayer::make(scene.name, options.profile, options.script);
    if (!options.profile.empty() || !options.script.empty()) throw UsageError("This build has no robot.");
    return nullptr;
}

std::unique_ptr<Recorder> RecorderFor(const Options& options) {
    if (options.recording.empty()) return nullptr;
    if (!Recorder::make) throw UsageError("This build has no recorder.");
    return Recorder::make(options.recording);
}

bool Play(const Options& options, const PlayableEntry& scene, Recorder* recorder) {
    const std::unique_ptr<Autoplayer> robot = RobotFor(options, scene);
    const SaveFolder saves(options, robot != nullptr);
    bool allWell = true;
    do {
        allWell &= Run(options, scene, saves, robot.get(), recorder).Play();
    } while (robot && robot->WantsRestart());
    return allWell;
}

bool Obey(const Options& options) {
    if (options.help) return std::fputs(Options::Help, stdout) >= 0;
    if (options.list) {
        for (const PlayableEntry& scene : PlayableEntry::All()) std::puts(scene.name.c_str());
        return true;
    }
    const std::unique_ptr<Recorder> recorder = RecorderFor(options);
    if (options.tour.empty() || !options.scene.empty()) return Play(options, FirstScene(options), recorder.get());

    bool allWell = true;
    for (const PlayableEntry& scene : PlayableEntry::All()) allWell &= Play(options, scene, recorder.get());
    return allWell;
}

int Result(int count, char** arguments) {
    try {
        SetLogLevel();
        QualityOfEnvironment();  // a wrong one is told before anything begins
        GiveLargeBlocksBack();
        return Obey(Options::Parse({arguments + 1, arguments + count})) ? 0 : 1;
    } catch (const UsageError& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        return 2;
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        return 1;
    }
}

/// All is saved and put away by now. On the usual way out a graphics driver waits for threads of its own, and now and
/// then for good.
[[noreturn]] void Leave(int result) {
    if (__has_feature(address_sanitizer)) std::exit(result);  // which looks for leaks
    std::fflush(nullptr);
    std::_Exit(result);
}

}  // namespace
}  // namespace app

int main(int count, char** arguments) { app::Leave(app::Result(count, arguments)); }
