// One run of one scene, from its start to its report.
#pragma once

#include <chrono>

#include "app/Options.h"
#include "engine/object/Session.h"

namespace app {

class Run {
public:
    Run(const Options& options, const engine::PlayableEntry& scene);

    /// False if the scene failed or a trial fell short.
    bool Play();

private:
    bool Build();
    bool RunToItsEnd();
    bool Complete(engine::Routine routine);
    void RunFrame();
    void TakeLastPicture();
    void SavePicture(const std::string& name, const engine::Pixels& pixels);
    bool PrintResults();
    bool WantsToQuit() const;

    const Options& options;
    engine::Engine engine;
    engine::Session& session;
    std::chrono::steady_clock::time_point lastFrame = std::chrono::steady_clock::now();
    int picturesSaved = 0;
};

}  // namespace app
