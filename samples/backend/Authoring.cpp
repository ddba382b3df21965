// Runs the authoring tool: the operation that RIGWAY_AUTHORING names, or all that only print.
#include <cstdlib>

#include "engine/assets/SceneLoader.h"
#include "engine/object/Session.h"
#include "game/economy/PF_Content.h"
#include "samples/backend/PF_Serializer.h"
#include "samples/signup/ScriptedSignUp.h"

namespace samples {
namespace {

using namespace game;

class Authoring final : public Playable {
    Routine Build() override {
        Owner().Add<ScriptedSignUp>();
        co_await Service<SceneLoader>().Load("Initialize", LoadMode::Single);
        co_await Until([] { return PlayFabManager::Instance && GetPfContent().IsInitialized(); });
        if (const char* named = std::getenv("RIGWAY_AUTHORING")) {
            PF_Serializer::Run(named);
            co_return;
        }
        for (const std::string_view operation : PF_Serializer::Operations()) PF_Serializer::Run(operation);
    }

    Routine Tour() override { return {}; }
};

}  // namespace

PLAYABLE(Authoring, "authoring", "Prints title data and sample custom data as JSON");

}  // namespace samples
