// Starts the game, then sets and fires what RIGWAY_BENCH names, waiting for the answers after each:
//
//     RIGWAY_BENCH="fastTravelCityType=Bern BuyUseFastTravelTest" ./play --headless --scene backend-bench
//
// A record is set as JSON without blanks.
// Without the variable it lists the settings and operations. RIGWAY_SAVES keeps the player between runs.

#include "engine/assets/SceneLoader.h"
#include "engine/object/Session.h"
#include "game/backend/caches/PF_Inventory.h"
#include "game/backend/caches/PF_Profile.h"
#include "game/backend/wire/BackendClient.h"
#include "game/root/GameManager.h"
#include "samples/backendbench/TestBench.h"
#include "samples/signup/ScriptedSignUp.h"

namespace samples {
namespace {

class BackendBench final : public Playable {
    Routine Build() override {
        Owner().Add<ScriptedSignUp>();
        co_await Service<SceneLoader>().Load("Initialize", LoadMode::Single);
        co_await Until([] { return GameManager::Instance->HasStartedUp() && Backend().IsIdle(); });
        operations = functions.Offer();
        operations.merge(economy.Offer());
    }

    Routine Trials() override {
        const char* wanted = std::getenv("RIGWAY_BENCH");
        if (!wanted) co_return ShowOffer();
        std::istringstream words(wanted);
        for (std::string word; words >> word;) {
            Do(word);
            co_await NextFrame();
            co_await Until([] { return Backend().IsIdle(); });
        }
        LOG_INFO("Balances: ", ToJson(GetPfInventory().virtualCurrency));
        LOG_INFO("Drive: ", ToJson(GetPfProfile().profileGame));
    }

    Routine Tour() override { return {}; }

    void ShowOffer() {
        LOG_INFO("Settings: ", ToJson(functions), " ", ToJson(economy));
        for (const auto& [name, operation] : operations) LOG_INFO("Operation: ", name);
    }

    void Do(const std::string& word) {
        if (const auto operation = operations.find(word); operation != operations.end()) return operation->second();
        const size_t sign = word.find('=');
        if (sign != std::string::npos) {
            for (const RecordView settings : {FieldsOf(functions), FieldsOf(economy)}) {
                if (SetField(settings, word.substr(0, sign), word.substr(sign + 1))) return;
            }
        }
        throw InputError("RIGWAY_BENCH: \"", word, "\" is neither an operation nor a setting with a fitting value.");
    }

    Azure_Test functions;
    PF_Test economy;
    Operations operations;
};

}  // namespace

PLAYABLE(BackendBench, "backend-bench", "Fires the backend's calls by name, for developers");

}  // namespace samples
