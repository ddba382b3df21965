// The game's start-up for a new player, from the first scene to the menu, with the time of each step.

#include "engine/assets/SceneLoader.h"
#include "engine/object/Session.h"
#include "game/core/StartUpWait.h"
#include "game/root/GameManager.h"
#include "samples/signup/ScriptedSignUp.h"

namespace samples {
namespace {

using namespace game;

class StartUp final : public Playable {
    Routine Build() override {
        Owner().Add<ScriptedSignUp>();
        Service<StartUpSteps>();
        co_await Service<SceneLoader>().Load("Initialize", LoadMode::Single);
        const double end = Time::RealNow() + MaintenanceSeconds;
        co_await Until([&] { return IsInMenu() || Time::RealNow() > end; });
        if (IsInMenu()) Service<StartUpSteps>().Note("menu scene");
    }

    Routine Trials() override {
        int number = 0;
        for (const StartUpSteps::Step& step : Service<StartUpSteps>().steps) {
            std::string name = Concat(++number < 10 ? "0" : "", number, "-", step.name);
            std::erase(name, ',');
            std::ranges::replace(name, ' ', '-');
            Report(name, step.milliseconds, Concat("ms, frame ", step.frame));
        }
        Judge(IsInMenu(), "a new player reaches the menu");
        co_return;
    }

    Routine Tour() override { return {}; }

    static bool IsInMenu() { return GameManager::Instance->currentVantSceneType == VantSceneType::MenuScene; }
};

}  // namespace

PLAYABLE(StartUp, "start-up", "The start-up of a new player against the embedded backend, step by step");

}  // namespace samples
