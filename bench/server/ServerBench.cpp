// The backend against bare SQLite doing work of the same size: a rich player's start, and the calls of a drive.
#include <filesystem>

#include "bench/support/Ratio.h"
#include "content/catalogue/Catalogue.h"
#include "engine/object/ThreadTime.h"
#include "server/Secrets.h"
#include "server/script/Profiles.h"
#include "server/storage/Database.h"

namespace server {
namespace {

using namespace std::chrono;
using Message = std::pair<std::string, std::string>;

template <class Parameter = NoData>
Message Function(const char* name, const Parameter& parameter = {}) {
    return {"ExecuteFunction", ToJson(wire::FunctionCall<Parameter>{name, parameter})};
}

/// In a file that is gone afterwards.
struct RichPlayer {
    RichPlayer() {
        ScriptedPlayer player(options);
        PlayProfile(player, "rich", "device");
        truck = player.SelectedTruck();
        game = player.Read<ProfileGame>("GameProfile");
        for (const wire::StoreReply& store : player.content.stores) stores.push_back(store.StoreId);
    }
    ~RichPlayer() { std::filesystem::remove_all(folder); }

    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("rigway-" + RandomSecret());
    Options options{.content = content::BakedBackendContent(), .databasePath = folder / "players.db"};
    std::string truck;
    ProfileGame game;
    std::vector<String> stores;
};

const Message LogIn{"LoginWithDevice", R"({"DeviceId":"device"})"};

std::vector<Message> StartUpCalls(const RichPlayer& rich) {
    std::vector<Message> calls = {LogIn, Function("OnLoginFunction")};
    for (const char* call :
         {"GetRoomToken", "GetEntityProfile", "GetTitleData", "GetCatalog", "GetStatistics", "GetAdPlacements"})
        calls.push_back({call, ""});
    for (const String& store : rich.stores) calls.push_back({"GetStore", ToJson(wire::CatalogRequest{store})});
    calls.push_back(Function("LuckyWheelDropTableGetFunction"));
    calls.push_back(Function("ProfileMissionGetFunction"));
    for (const char* call : {"GetUserData", "GetStatistics", "GetReadOnlyData", "GetInventory", "GetFriends",
                             "GetUserData", "GetUserData", "GetInventory"})
        calls.push_back({call, ""});
    for (const char* call : {"GetLeaderboard", "GetLeaderboardAroundPlayer"})
        calls.push_back({call, R"({"Count":50})"});
    calls.push_back(Function("CompanyMissionGetFunction"));
    return calls;
}

/// From reading the content and opening the file to the last answer.
void StartUp(benchmark::State& state) {
    const RichPlayer rich;
    const std::vector<Message> calls = StartUpCalls(rich);
    Options options = rich.options;
    options.worker = true;
    size_t bytes = 0;
    duration<double, std::milli> longestPump{0};
    for (auto _ : state) {
        Server server(options);
        bytes = 0;
        for (const auto& [call, body] : calls)
            server.Send(call, body, [&](const std::string& reply) { bytes += reply.size(); });
        server.Flush();
        while (!server.IsIdle()) {
            const nanoseconds start = engine::ThreadTime();
            server.Pump();
            longestPump = std::max<decltype(longestPump)>(longestPump, engine::ThreadTime() - start);
        }
    }
    state.counters = {{"calls", calls.size()}, {"bytes", bytes}, {"longest pump ms", longestPump.count()}};
}
BENCHMARK(StartUp)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

void BareStartUp(benchmark::State& state) {
    const RichPlayer rich;
    for (auto _ : state) {
        Database database(rich.options.databasePath);
        std::string all;
        for (const char* query : {"SELECT text FROM data", "SELECT text FROM offer", "SELECT custom_data FROM item"})
            for (Cursor row = database.Query(query); row.Next();) all += row.Text(0);
        benchmark::DoNotOptimize(all);
    }
}
BENCHMARK(BareStartUp)->Unit(benchmark::kMillisecond);
RATIO(StartUp, BareStartUp);

constexpr int ProfileWrites = 6, FuelChecks = 3, ViolationChecks = 3;
constexpr int CallsInMix = ProfileWrites + FuelChecks + ViolationChecks + 1;

/// Autosaves differ from each other, as they do on the road.
std::vector<std::string> Autosaves(ProfileGame game) {
    std::vector<std::string> texts;
    for (int i = 0; i < ProfileWrites; ++i) game.Distance += 1111.1f, texts.push_back(ToJson(game));
    return texts;
}

void Drive(benchmark::State& state) {
    const RichPlayer rich;
    std::vector<Message> mix;
    for (const std::string& text : Autosaves(rich.game))
        mix.push_back({"UpdateUserData", ToJson(wire::DataWrite{"GameProfile", text})});
    mix.insert(mix.end(), FuelChecks, Function("CheckFuelFunction", FuelCheckDataRequest{rich.truck, 1}));
    mix.insert(mix.end(), ViolationChecks, Function("CheckViolationFunction", ViolationCheckDataRequest()));
    mix.push_back({"PurchaseItem", ToJson(wire::PurchaseRequest{"toilet_000", "DM", 5})});

    Options options = rich.options;
    DateTime now = floor<milliseconds>(system_clock::now());
    options.clock = [&] { return now += seconds(5); };
    Server server(options);
    server.Send(LogIn.first, LogIn.second, {});
    server.Pump();
    const auto expectSuccess = [&](const std::string& reply) {
        if (reply.find(R"("Error":{)") != reply.npos) state.SkipWithError(reply.c_str());
    };
    for (auto _ : state) {
        for (const auto& [call, body] : mix) server.Send(call, body, expectSuccess);
        server.Pump();
    }
    state.SetItemsProcessed(state.iterations() * CallsInMix);
}
BENCHMARK(Drive)->Iterations(2000)->Unit(benchmark::kMicrosecond);

/// What each call has to read and write at the least, in a transaction of its own, with no JSON and no rule.
void BareDrive(benchmark::State& state) {
    const RichPlayer rich;
    const std::vector<std::string> autosaves = Autosaves(rich.game);
    Database database(rich.options.databasePath);
    const std::string id = *database.Text("SELECT player FROM identity");
    const auto transact = [&](const auto& work) { database.Run("BEGIN IMMEDIATE"), work(), database.Run("COMMIT"); };
    int64_t count = 0;
    const auto burnFuel = [&] {
        const auto data =
            database.Text("SELECT custom_data FROM item WHERE player = ? AND instance = ?", id, rich.truck);
        database.Run("UPDATE item SET custom_data = ?, expiry = ? WHERE player = ? AND instance = ?", *data, ++count,
                     id, rich.truck);
    };
    const auto save = [&](const std::string& text) {
        database.Run("UPDATE data SET text = ? WHERE player = ? AND store = 'UserData' AND key = 'GameProfile'", text,
                     id);
    };
    const auto buy = [&] {
        database.Run("INSERT INTO ledger VALUES (?, ?, 'DM', -5, 'PurchaseItem')", id, ++count);
        database.Run("UPDATE balance SET amount = amount - 5 WHERE player = ? AND code = 'DM'", id);
        database.Run("UPDATE setting SET value = value + 1 WHERE name = 'instances'");
        save(autosaves[0]);
    };
    for (auto _ : state) {
        for (const std::string& text : autosaves) transact([&] { save(text); });
        for (int i = 0; i < FuelChecks; ++i) transact(burnFuel);
        for (int i = 0; i < ViolationChecks; ++i)
            transact([&] { database.Number("SELECT sum(value) FROM statistic WHERE player = ?", id); });
        transact(buy);
    }
    state.SetItemsProcessed(state.iterations() * CallsInMix);
}
BENCHMARK(BareDrive)->Iterations(2000)->Unit(benchmark::kMicrosecond);
RATIO(Drive, BareDrive);

}  // namespace
}  // namespace server
