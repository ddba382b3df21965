// The whole game against its real backend, with an ear on the wire and a hand on the answers.
#pragma once

#include "game/backend/caches/PF_Company.h"
#include "game/backend/caches/PF_Inventory.h"
#include "game/backend/caches/PF_Profile.h"
#include "game/backend/wire/EmbeddedTransport.h"
#include "game/economy/PF_Economy.h"
#include "game/root/GameManager.h"
#include "server/script/FullDisk.h"
#include "tests/game/support/RobotSteps.h"

namespace game {

class RunningGame {
public:
    /// A device that keeps its player in this folder; without one, in a folder of its own.
    explicit RunningGame(const std::filesystem::path& saveFolder = {});

    /// Before the start: the device belongs to a player in one of the situations of server/script/Profiles.h.
    void Become(std::string_view profile) { stories::BecomeProfile(profile); }
    /// Loads the first scene. Nobody presses anything, unless `signUp` is set.
    void Launch(bool signUp = false);
    /// Launches, signs up if need be, and waits for the menu scene. Forgets the calls and events so far.
    void PlayUntilMenu();
    bool IsIn(VantSceneType scene) const;
    /// Runs frames until every call has been answered.
    void Settle();

    // Calls go by their own name, or that of their cloud function; a write as "UpdateUserData GameProfile".

    void Break(std::string name, server::Fault::Kind kind, int nth = 1);
    /// The next such call is carried out, but no answer comes through however often the game repeats it.
    void LoseEveryTry(std::string name);
    /// In every later answer to that call.
    void Replace(std::string name, std::string text, std::string replacement);
    /// The next call of that name gets this answer and never reaches the backend.
    void Answer(std::string name, std::string reply);

    /// Notes the name of each of these events in `heard` when it is raised.
    void Hear(auto&... events) {
        (events.Add(ear, [this, name = events.Name()] { heard.push_back(name); }), ...);
    }
    /// What was stored for the player under that key, as the next start would read it.
    template <class T>
    T Stored(const std::string& key) {
        T record;
        EXPECT_TRUE(FromJson(StoredText(key), record)) << key;
        return record;
    }
    /// Fails the test where the caches differ from what the backend holds.
    void ExpectCachesInStep();

    stories::Robot robot;            // for its fingers and eyes: `Play(engine, robot.Tap("okButton"))`
    bool losesFirstAnswers = false;  // each call is carried out, and has to be repeated
    std::optional<server::FullDisk> fullDisk;
    std::vector<std::string> calls;
    std::map<std::string, std::string> bodies;  // of the latest call of each name
    std::vector<std::string> heard;             // always holds the three error events

private:
    class Tap;
    struct Ear : Tracked {};

    std::string StoredText(const std::string& key);
    void Connect();

    TemporaryFolder ownFolder;
    Ear ear;
    Tap* tap = nullptr;

public:
    LogCapture log;
    TestEngine engine;
};

}  // namespace game
