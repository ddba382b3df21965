// The connection itself: order, timing, faults, sessions and the database file.
#include <fstream>

#include "server/StoreReceipts.h"
#include "tests/server/Setting.h"

namespace server {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using Wire = BackendTest;

// CreateAccount lets the same body serve an empty database and one in which an earlier round has
// already made the player.
constexpr const char* Login = R"({"DeviceId":"device","CreateAccount":true})";

// The value is JSON carried as a string inside JSON, hence the two conversions. The volumes used
// here, such as 0.25 and 0.75, are exact in binary, so they can be compared without a tolerance.
std::string SoundWrite(float volume) { return ToJson(wire::DataWrite{"SoundSettings", ToJson(SoundSettings{volume})}); }

// Both rounds expect the same order, so a server with a worker must not be distinguishable by its
// callers from one without.
TEST(Connection, AnswersLaterAndInOrder) {
    for (const bool worker : {false, true}) {
        Options options = TestOptions();
        options.worker = worker;
        // With one frame of delay, the first Pump after the calls must still deliver nothing.
        options.delayFrames = 1;
        Server server(options);
        std::vector<std::string> heard;
        const auto note = [&](const char* name) {
            // The name is captured by value because the parameter is gone by the time the handler
            // runs; the list outlives the pumping and is captured by reference.
            return [&heard, name](const std::string&) { heard.push_back(name); };
        };
        server.Send("LoginWithDevice", Login, note("login"));
        server.Send("UpdateUserData", SoundWrite(0.25f), note("first"));
        server.Send("UpdateUserData", SoundWrite(0.75f), note("second"));
        server.Send("GetUserData", "{}", [&](const std::string& reply) {
            EXPECT_THAT(reply, HasSubstr("0.75"));
            // This call is sent before "read" is noted. If Send answered on the spot, or if the
            // reply came in the same Pump as this one, the list of exactly four names below would
            // not match.
            server.Send("GetFriends", "", note("sent by a handler"));
            heard.push_back("read");
        });
        server.Flush();
        server.Pump();
        EXPECT_TRUE(heard.empty());
        while (heard.size() < 4) server.Pump();
        EXPECT_THAT(heard, ElementsAre("login", "first", "second", "read"));
        while (!server.IsIdle()) server.Pump();
        EXPECT_EQ(heard.back(), "sent by a handler");
    }
}

// The fixture's player has its own server on the same file, so what it reads back must have passed
// through the database.
TEST_F(Wire, QuittingStoresWhatWasQueued) {
    for (const bool worker : {false, true}) {
        Options options = TestOptions(folder.File());
        options.worker = worker;
        {
            // The block ends without a single Pump, so the server's destruction alone must see
            // both queued calls through to the file.
            Server server(options);
            server.Send("LoginWithDevice", Login, {});
            // The write must be stored, but its handler must not be called while the server goes
            // down. The volume differs between rounds, 0.25 and then 0.5, so the second can't pass
            // on what the first one left.
            server.Send("UpdateUserData", SoundWrite(worker ? 0.5f : 0.25f), [](const std::string&) { FAIL(); });
        }
        player.LogIn("device");
        EXPECT_EQ(player.Read<SoundSettings>("SoundSettings").GeneralSound, worker ? 0.5f : 0.25f);
    }
}

// Sends one function and one plain call under each kind of fault. The same fault is worded
// differently for the two, so each case holds two expected fragments.
TEST_F(Wire, EachFaultHasItsReplyAndLeavesNoTrace) {
    Play("starter");
    const std::string upgrade =
        ToJson(wire::FunctionCall<OwnedItemRequest>{"TruckTireUpgradeFunction", {player.SelectedTruck()}});
    const std::string purchase = ToJson(player.OrderFor("driver_ada_marsh_001"));
    const int cash = player.Balance();
    const std::string before = Dump(folder.File());
    const std::tuple<Fault::Kind, const char*, const char*> cases[] = {
        {Fault::Transport, R"("Code":"Unavailable")", R"("Code":"Unavailable")"},
        {Fault::Execution, R"({"Body":{"FunctionError":{"Name")", R"("Code":"Internal")"},
        {Fault::Context, R"("FunctionArgument":null,"Error":{"ErrorType":"NOT_ALLOWED")", R"("Code":"NotAllowed")"},
        {Fault::Silence, "", ""}};
    for (const auto& [kind, ofFunction, ofCall] : cases) {
        // A function's fault is filed under the function's own name, not under ExecuteFunction,
        // the call that carries it.
        player.server.AddFault({"TruckTireUpgradeFunction", kind});
        player.server.AddFault({"PurchaseItem", kind});
        const std::string replies[] = {player.Ask("ExecuteFunction", upgrade), player.Ask("PurchaseItem", purchase)};
        EXPECT_THAT(replies, ElementsAre(HasSubstr(ofFunction), HasSubstr(ofCall)));
        // An empty fragment is found in any text, so the check above proves nothing for Silence;
        // this one demands an empty reply there and a non-empty one elsewhere.
        EXPECT_EQ(replies[0].empty(), kind == Fault::Silence);
        // Compared as a bool so that a failure prints the kind of fault and not two whole dumps.
        EXPECT_TRUE(Dump(folder.File()) == before) << kind;
        EXPECT_EQ(player.Balance(), cash);
    }

    // The 2 picks the second call and is not a number of repeats: the first passes, the second is
    // refused and the third passes again.
    player.server.AddFault({"GetFriends", Fault::Transport, 2});
    for (const char* error : {"", "unavailable", ""}) EXPECT_EQ(RefusedCall("GetFriends", wire::Nothing()), error);
}

TEST_F(Wire, SaysWhatIsWrongWithACall) {
    // These two run before Play because they need a player without a session. A plain call and a
    // function report that state in different words.
    EXPECT_THAT(player.Ask("GetInventory", "{}"), HasSubstr(R"("StatusCode":401)"));
    EXPECT_THAT(player.Ask("ExecuteFunction", R"({"FunctionName":"OnLoginFunction"})"), HasSubstr("NoSession"));
    Play("starter");
    auto wrongPrice = player.OrderFor("cash_10k");
    wrongPrice.Price = 1;
    // Each row is a call, its body and a fragment of the refusal. Some rows sit right beside what
    // is allowed: a Count of 101 is refused, while the leaderboard test asks for 100 and is
    // served. Of the two receipts, one has the right key but names another product, and the other
    // names the right product but is signed with a wrong key.
    const std::tuple<const char*, std::string, const char*> cases[] = {
        {"Dance", "{}", "BadRequest"},
        {"GetStore", "{", "BadRequest"},
        {"GetStore", R"({"StoreId":"store_hat"})", "NotFound"},
        {"GetStore", std::string(2'000'000, ' '), "TooMuch"},
        {"GetLeaderboard", R"({"Count":101})", "TooMuch"},
        {"LoginWithDevice", R"({"DeviceId":"stranger"})", "NotFound"},
        {"LoginWithDevice", R"({"CreateAccount":true})", "BadRequest"},
        {"UpdateDisplayName", R"({"DisplayName":"<b>"})", "BadRequest"},
        {"UpdateUserData", R"({"Key":"VIPProfile","Value":"{}"})", "NotAllowed"},
        {"UpdateUserData", R"({"Key":"CompanyData","Value":"{}"})", "NotAllowed"},
        {"UpdateUserData", R"({"Key":"GameProfile","Value":"{\"Distance\":\"NaN\"}"})", "BadRequest"},
        {"UpdateUserData", R"({"Key":"GameProfile","Value":"{\"CurrentCity\":99}"})", "BadRequest"},
        {"UpdateUserData", R"({"Key":"GameProfile","Value":"null"})", "BadRequest"},
        {"PurchaseItem", ToJson(wrongPrice), "WrongPrice"},
        {"PurchaseItem", ToJson(player.OrderFor("truck_man_tgx_022")), "NoFunds"},
        {"PurchaseItem", ToJson(player.OrderFor("diamond_100")), "NotAllowed"},
        {"PurchaseItem", ToJson(player.OrderFor("fuel_000")), "NotAllowed"},
        {"PurchaseItem", ToJson(player.OrderFor("horn_001")), "NotAllowed"},
        {"PurchaseItem", ToJson(player.OrderFor("truck_hyundai_trago_003")), "NotAllowed"},
        {"PurchaseItem", ToJson(player.OrderFor("office_orlando_063")), "NotAllowed"},
        {"PurchaseItem",
         R"({"ItemId":"character_jonas_001","VirtualCurrency":"CM","StoreId":"store_create_character"})", "NotAllowed"},
        {"RedeemPurchase", ToJson(wire::RedeemRequest{"diamond_3k", SignReceipt(player.storeKey, "diamond_100")}),
         "NotAllowed"},
        {"RedeemPurchase", ToJson(wire::RedeemRequest{"diamond_3k", SignReceipt("guess", "diamond_3k")}), "NotAllowed"},
        {"AddFriend", R"({"PlayFabId":"' OR 1=1 --"})", "NotFound"},
        {"ExecuteFunction", R"({"FunctionName":"Dance"})", "FunctionError"},
        {"ExecuteFunction", R"({"FunctionName":"CheckFuelFunction","FunctionParameter":[]})", "FunctionError"},
        {"ExecuteFunction",
         R"({"FunctionName":"BuyAndUseWashFunction","FunctionParameter":{"ClientSessionTicket":"x"}})",
         "SESSION_ERROR"},
        {"ExecuteFunction", R"({"FunctionName":"LuckyWheelGrantFunction","FunctionParameter":null})", "NULL_ERROR"}};
    // Taken after Play, so the one comparison at the end covers all the refusals: none of them may
    // change a row. The message shows only 200 characters of a body because one body is two
    // million spaces.
    const std::string before = Dump(folder.File());
    for (const auto& [call, body, code] : cases)
        EXPECT_THAT(player.Ask(call, body), HasSubstr(code)) << body.substr(0, 200);
    EXPECT_TRUE(Dump(folder.File()) == before);
}

TEST_F(Wire, IdentitiesLeadToOnePlayerAndAreNotStored) {
    const wire::LoginReply first = player.LogIn("secret-device");
    player.Call("LinkGamesAccount", wire::LinkRequest{"secret-code"});
    EXPECT_TRUE(first.IsNew);
    // The device id and the code share the prefix "secret-", so one search covers both. The
    // session ticket must not be readable in the file either.
    EXPECT_THAT(Dump(folder.File()), AllOf(Not(HasSubstr("secret-")), Not(HasSubstr(first.ClientSessionTicket.Str()))));

    // A second server on the same file stands for another device, which knows the player only by
    // the linked code.
    ScriptedPlayer elsewhere(TestOptions(folder.File()));
    const auto second =
        elsewhere.Call<wire::LoginReply>("LoginWithGamesCode", wire::LoginRequest{.ServerAuthCode = "secret-code"});
    EXPECT_EQ(second.PlayFabId, first.PlayFabId);
    EXPECT_FALSE(second.IsNew || second.GamesAccountId.IsNullOrEmpty());
    // The login elsewhere has ended the first session: a player's newest login is the one that
    // counts.
    EXPECT_EQ(RefusedCall("GetInventory", wire::Nothing()), "session");

    const String other = player.LogIn("other-device").PlayFabId;
    // A code that already belongs to a player is refused at first. With the flag set to true the
    // link moves, and the same code then leads to the other player.
    EXPECT_EQ(RefusedCall("LinkGamesAccount", wire::LinkRequest{"secret-code"}), "owned");
    player.Call("LinkGamesAccount", wire::LinkRequest{"secret-code", true});
    EXPECT_EQ(
        elsewhere.Call<wire::LoginReply>("LoginWithGamesCode", wire::LoginRequest{.ServerAuthCode = "secret-code"})
            .PlayFabId,
        other);
}

TEST_F(Wire, ADeletedAccountLeavesNoRowAndItsReceiptsStaySpent) {
    Play("company");
    const wire::RedeemRequest receipt = player.ReceiptFor("diamond_100");
    player.Call("RedeemPurchase", receipt);
    // Logging in again yields the player's id and a current ticket, which the deletion request has
    // to carry.
    const wire::LoginReply session = player.LogIn("device");
    player.Function("ProfileAccountDeleteFunction", DeleteAccountDataRequest{session.ClientSessionTicket});

    // The id is searched for in the dump of every table, so a table that keeps player rows and is
    // missed by the deletion fails here.
    EXPECT_EQ(Dump(folder.File()).find(session.PlayFabId.Str()), std::string::npos);
    EXPECT_EQ(RefusedCall("GetInventory", wire::Nothing()), "session");
    EXPECT_TRUE(player.LogIn("device").IsNew);
    // The same device now belongs to a new player, yet the receipt is still refused. Its record
    // must therefore outlive the account without naming the old player, or the search above would
    // have found the id.
    EXPECT_EQ(RefusedCall("RedeemPurchase", receipt), "owned");
}

TEST_F(Wire, ADamagedFileIsKept) {
    const std::string rubbish(5000, 'x');
    // The temporary stream closes at the end of the statement, so all 5000 bytes are in the file
    // before the login that has to cope with them.
    std::ofstream(folder.File()) << rubbish;
    const LogCapture log;
    EXPECT_TRUE(player.LogIn("device").IsNew);
    // An equal size shows that the old file was set aside whole, not overwritten, while the login
    // went on with a fresh database.
    EXPECT_EQ(std::filesystem::file_size(folder.File() + ".damaged-1"), rubbish.size());
    EXPECT_EQ(log.Count("damaged"), 1);
}

TEST_F(Wire, ProfileWritesAreRepairedFieldByField) {
    player.LogIn("device");
    // A new player can't declare the profile done: the state falls back to Create. The third field
    // of the same write is kept, so one bad field doesn't cost the others.
    player.Write("GeneralProfile", ProfileGeneral{ProfileState::Done, {}, "character_jonas_001"});
    EXPECT_EQ(ToJson(player.Read<ProfileGeneral>("GeneralProfile")),
              ToJson(ProfileGeneral{ProfileState::Create, {}, "character_jonas_001"}));

    Play("starter");
    auto general = player.Read<ProfileGeneral>("GeneralProfile");
    // Of all these fields only the gender may get through. The expected profile is therefore the
    // one read before, with just that field changed.
    player.Write("GeneralProfile", ProfileGeneral{ProfileState::Create, TutorialState::Done, "character_viktor_011",
                                                  "bicycle", "", "i1", "x", GenderType::Male});
    general.genderType = GenderType::Male;
    EXPECT_EQ(ToJson(player.Read<ProfileGeneral>("GeneralProfile")), ToJson(general));

    const auto old = player.Read<ProfileGame>("GameProfile");
    // One write shows several kinds of repair. SleepRate is cut from 1000 to 100, a Z of -7101
    // makes the truck's whole last point fall back to the stored one, a Z of 7099 is kept, and the
    // nulled violationCount comes back filled.
    player.Change<ProfileGame>("GameProfile", [](ProfileGame& game) {
        game.SleepRate = 1000;
        game.spawnPointData->truckLastPoint->spawnPointPosition->Z = -7101;
        game.spawnPointData->trailerLastPoint->spawnPointPosition->Z = 7099;
        game.violationCount = nullptr;
    });
    const auto game = player.Read<ProfileGame>("GameProfile");
    EXPECT_EQ(game.SleepRate, 100);
    EXPECT_EQ(ToJson(game.spawnPointData->truckLastPoint), ToJson(old.spawnPointData->truckLastPoint));
    EXPECT_EQ(game.spawnPointData->trailerLastPoint->spawnPointPosition->Z, 7099);
    EXPECT_TRUE(game.violationCount);

    // A level of 6 reads back as 0, so it is not cut to a highest level the way SleepRate is cut
    // to 100.
    player.Change<ProfileTalent>("TalentProfile",
                                 [](ProfileTalent& talents) { talents.talentList[5]->TalentLevel = 6; });
    EXPECT_EQ(player.Read<ProfileTalent>("TalentProfile").talentList[5]->TalentLevel, 0);
}

TEST_F(Wire, SeededPlayersFillLeaderboardAndRooms) {
    Play("starter");
    const auto top = player.Call<wire::LeaderboardReply>("GetLeaderboard", wire::LeaderboardRequest{.Count = 100}).Rows;
    // Fewer rows come back than the 100 asked for, because the list ends with the players there
    // are. It must stop the test on failure, as the next line reads the first row.
    ASSERT_EQ(top.size(), 61u);
    EXPECT_EQ(ToJson(top[0]), ToJson(wire::LeaderboardRow{"seed_59", "SunnyHeron", 0, 231'536}));
    const auto around =
        player.Call<wire::LeaderboardReply>("GetLeaderboardAroundPlayer", wire::LeaderboardRequest{.Count = 50}).Rows;
    ASSERT_EQ(around.size(), 50u);
    // Positions count from 0, so 50 rows starting at 11 end at 60, the last of the 61. Index 48 is
    // then position 59: so near the end the window is filled up from above instead of being
    // centred.
    EXPECT_EQ(around.front().Position, 11);
    EXPECT_EQ(around[48].DisplayName, "Robin");

    // An id that nobody has gives no entry, and a name sent along is ignored: "Forged" goes in and
    // the stored "GravelFinch" comes out.
    const RandomPlayerAIRequest ask{1, 10, {New<RandomPlayer>("nobody"), New<RandomPlayer>("seed_03", "Forged")}};
    const auto bots =
        player.Function<RandomPlayerAIResponse>("MultiplayerRandomPlayerGetFunction", ask).playerOnlineInstanceList;
    ASSERT_EQ(bots.size(), 1u);
    EXPECT_EQ(std::tuple(bots[0]->Index, bots[0]->ActorNumber, bots[0]->DisplayName.Str()),
              std::tuple(1, 11, "GravelFinch"));
    // The instance ids from the previous reply are handed back here, so the two functions must
    // agree on what the seeded player drives and wears.
    const auto look = player.Function<MultiplayerTruckCharacterResponse>(
        "MultiplayerPlayerTruckInfoGetFunction",
        MultiplayerTruckCharacterRequest{"seed_03", bots[0]->TruckInstanceId, bots[0]->CharacterInstanceId});
    EXPECT_EQ(look.multiplayerCharacter->CharacterItemId, "character_tarik_003");
    EXPECT_EQ(look.multiplayerTruck->ItemId, "truck_mercedes_axor_classic_009");
    EXPECT_EQ(ToJson(look.multiplayerTruck->rimBackLine), ToJson(PlayerTruckRimData{"rim_back_line_003", "E3A512"}));

    // The id is kept before the login as another player, so that the read below is a stranger's. A
    // stranger gets exactly these two entries, whatever else is stored.
    const String robin = around[48].PlayFabId;
    player.LogIn("other");
    const auto seen = player.Call<wire::DataReply>("GetUserData", wire::DataRequest{.PlayFabId = robin});
    EXPECT_THAT(seen.Data, ElementsAre(testing::Key("GeneralProfile"), testing::Key("ExploredMap")));
}

}  // namespace
}  // namespace server
