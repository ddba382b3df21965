#include "tests/game/support/RunningGame.h"

#include "engine/assets/SceneLoader.h"
#include "game/core/events/PlayFab.h"
#include "records/calls/Calls.h"
#include "samples/signup/ScriptedSignUp.h"
#include "stories/Books.h"

namespace game {

using namespace Vant::Events;

class RunningGame::Tap final : public EmbeddedTransport {
public:
    explicit Tap(RunningGame& game) : EmbeddedTransport(UsualOptions()), game(game) {}

    void Send(std::string call, std::string body, Handler handler) override {
        const std::string name = game.calls.emplace_back(stories::Wiretap::NameOfCall(call, body));
        game.bodies[name] = body;
        if (auto canned = answers.extract(name)) return AnswerInstead(canned.mapped(), handler);
        const Fate fate = FateOf(name, body);
        if (fate == Fate::NeverArrives) return AnswerInstead(Loss, handler);
        EmbeddedTransport::Send(call, body, [this, name, handler, fate](std::string reply) {
            if (fate == Fate::LosesAnswer) return handler(Loss);
            for (const auto& [changed, text, replacement] : replacements) {
                const size_t place = changed == name ? reply.find(text) : std::string::npos;
                if (place != std::string::npos) reply.replace(place, text.size(), replacement);
            }
            handler(reply);
        });
    }

    enum class Fate { GoesWell, LosesAnswer, NeverArrives };

    Fate FateOf(const std::string& name, const std::string& body) {
        int& triesToFail = outages[name];
        if (triesToFail > 0) return triesToFail-- == TriesOfACall ? Fate::LosesAnswer : Fate::NeverArrives;
        return game.losesFirstAnswers && asked.insert(name + body).second ? Fate::LosesAnswer : Fate::GoesWell;
    }

    void AnswerInstead(std::string reply, Handler handler) {
        EmbeddedTransport::Send("GetTitleNews", "{}", [=](const std::string&) { handler(reply); });
    }

    static constexpr int TriesOfACall = 4;
    static constexpr char Loss[] = R"({"Error":{"StatusCode":503,"Code":"Unavailable"}})";
    std::map<std::string, int> outages;
    std::set<std::string> asked;
    std::map<std::string, std::string> answers;
    std::vector<std::array<std::string, 3>> replacements;

private:
    RunningGame& game;
};

RunningGame::RunningGame(const std::filesystem::path& saveFolder)
    : engine({.saveFolder = saveFolder.empty() ? ownFolder.path : saveFolder}) {
    Hear(PlayFab::OnPlayFabError, PlayFab::OnPlayFabFunctionError, PlayFab::OnPlayFabFunctionContextError);
}

void RunningGame::Connect() {
    if (tap) return;
    auto transport = std::make_unique<Tap>(*this);
    tap = transport.get();
    Backend().Use(std::move(transport));
}

void RunningGame::Launch(bool signUp) {
    Connect();
    if (signUp) {
        Object& player = Object::Create("Player");
        player.KeepOverScenes();
        player.Add<ScriptedSignUp>();
    }
    const SceneHandle load = Service<SceneLoader>().Load("Initialize", LoadMode::Single);
    ASSERT_TRUE(engine.RunUntil([&] { return load.IsDone(); }));
}

void RunningGame::PlayUntilMenu() {
    Launch(/*signUp=*/true);
    ASSERT(engine.RunUntil([this] { return IsIn(VantSceneType::MenuScene); }, 30),
           "the start-up is stuck: ", ToJson(log.lines));
    engine.RunSeconds(1.5);  // the menu's cell and truck arrive, and the profile notes where that is
    Settle();
    EXPECT_THAT(heard, testing::Each(testing::Not(testing::HasSubstr("Error")))) << ToJson(log.lines);
    calls.clear();
    heard.clear();
}

bool RunningGame::IsIn(VantSceneType scene) const { return GameManager::Instance->currentVantSceneType == scene; }

void RunningGame::Settle() {
    ASSERT_TRUE(engine.RunUntil([] { return Backend().IsIdle(); }));
}

void RunningGame::Break(std::string name, server::Fault::Kind kind, int nth) {
    Connect();
    tap->server.AddFault({std::move(name), kind, nth});
}

void RunningGame::LoseEveryTry(std::string name) {
    Connect();
    tap->outages[std::move(name)] = Tap::TriesOfACall;
}

void RunningGame::Replace(std::string name, std::string text, std::string replacement) {
    Connect();
    tap->replacements.push_back({std::move(name), std::move(text), std::move(replacement)});
}

void RunningGame::Answer(std::string name, std::string reply) {
    Connect();
    tap->answers[name] = std::move(reply);
}

std::string RunningGame::StoredText(const std::string& key) {
    const auto replacements = std::exchange(tap->replacements, {});
    std::string text;
    Backend().Call<wire::DataReply>(calls::GetUserData, AskedBy::Game, wire::DataRequest{{key}},
                                    [&](auto& reply) { text = reply.Data.Get(key).Str(); });
    Settle();
    calls.pop_back();
    tap->replacements = replacements;
    return text;
}

void RunningGame::ExpectCachesInStep() {
    const auto books = stories::Books::Ask();
    Settle();
    calls.resize(calls.size() - 2);
    EXPECT_THAT(books->Differences(), testing::IsEmpty());
}

}  // namespace game
