// One story or script from its first start to its end, over all restarts between.
#pragma once

#include "engine/device/Autoplayer.h"
#include "stories/Story.h"

namespace stories {

class Playthrough final : public Autoplayer {
public:
    /// For the command line: the scene's story, then the script. Null where the robot has nothing to do.
    static std::unique_ptr<Autoplayer> For(std::string_view scene, const std::string& profile,
                                           const std::filesystem::path& script);

    explicit Playthrough(Story story) : story(std::move(story)) {}

    void Enter() override;
    Routine Play() override;
    bool WantsRestart() const override { return bool(robot.awaitingRestart); }
    void Leave() override;

private:
    Routine Tell();
    void JudgeTheEnd();

    Story story;
    Robot robot;
    Routine telling;  // kept here, so that it outlives an engine
    UtcTime leftAt;
    std::vector<std::pair<std::string, Mishap>> mishapsToCome;
};

}  // namespace stories
