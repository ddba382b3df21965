// The model list over the real game's menu, and the story that proves it: the model of a story, too.
#include "engine/assets/SceneLoader.h"
#include "engine/ui/Screens.h"
#include "game/root/GameManager.h"
#include "samples/signup/ScriptedSignUp.h"
#include "stories/Story.h"

namespace stories {
namespace {

class ModelList final : public Playable {
    Routine Build() override {
        Owner().Add<game::ScriptedSignUp>();
        co_await Service<SceneLoader>().Load("Initialize", LoadMode::Single);
        Robot robot;
        co_await robot.ReachMenu();
        co_await robot.CloseOffers();
        LoadScreen("samples/model-list");
    }
};

Routine Hire(Robot& robot, std::string driver) {
    co_await robot.Tap("offers/" + driver);
    co_await robot.Tap("ModelListPanel/buyButton");
    co_await robot.Tap("confirm/yesButton");
}

Routine HiresADriver(Robot& robot) {
    const std::string cheap = "character_tarik_003", dear = "character_viktor_011";
    co_await robot.See("ModelListPanel");
    const int64_t before = Cash(), price = robot.AmountOf(cheap + "/price");

    co_await robot.Tap(dear);
    co_await robot.Tap("ModelListPanel/buyButton");
    co_await robot.CloseError();
    Judge(robot.Calls("PurchaseItem") == 0, "who can't pay is told so, and nothing is sent");

    // A call that is lost on the way is sent three times more.
    for (const auto& [mishap, tries] : {std::pair(Mishap::Refusal, 1), {Mishap::LostCall, 4}}) {
        for (int i = 0; i < tries; ++i) robot.Fail("PurchaseItem", mishap);
        co_await Hire(robot, cheap);
        co_await robot.See("ErrorRootPanel");
        Judge(!robot.Shows("waitingPanelFull") && Cash() == before, "a failed purchase shows its error alone");
        co_await robot.CloseError();
    }

    co_await Hire(robot, cheap);
    co_await robot.Gone("offers/" + cheap);
    Judge(Cash() == before - price, "a driver costs what his row says, and leaves the list");
    co_await robot.CheckBooks();
}

PLAYABLE(ModelList, "model-list", "The list screen to copy, on the real backend");
STORY(HiresADriver, "story-store-model", "The model list: too dear, refused, lost, bought", .profile = "starter",
      .scene = "model-list");

}  // namespace
}  // namespace stories
