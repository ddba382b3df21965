// One run of one scene, from its start to its report.
#pragma once

#include <chrono>

#include "app/Options.h"
#include "app/SaveFolder.h"
#include "engine/device/Autoplayer.h"
#include "engine/object/Session.h"
#include "engine/sound/Recorder.h"

namespace app {

class Run {
public:
    /// A robot, if there is one, takes the place of the scene's trials and tour.
    Run(const Options& options, const engine::PlayableEntry& scene, const SaveFolder& saves, engine::Autoplayer* robot,
        engine::Recorder* recorder);

    /// False if the scene failed or a trial fell short.
    bool Play();

private:
    bool Build();
    bool RunToItsEnd();
    void LetRobotPlay();
    bool Complete(engine::Routine routine);
    void RunFrame();
    void TakeLastPicture();
    void SavePicture(const std::string& name, const engine::Pixels& pixels);
    bool PrintResults();
    bool WantsToQuit() const;

    const Options& options;
    engine::Autoplayer* const robot;
    engine::Engine engine;
    engine::Session& session;
    std::chrono::steady_clock::time_point lastFrame = std::chrono::steady_clock::now();
    int picturesSaved = 0;
};

}  // namespace app
