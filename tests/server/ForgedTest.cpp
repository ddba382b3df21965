// The worst request for each cloud function: it is refused, and not one row changes.
#include "server/Endpoint.h"
#include "tests/server/Setting.h"

namespace server {
namespace {

// One request ready to send, paired with the refusal word expected back. The fixture's four list
// builders fill vectors of these and the first test sends them in turn. An empty word means the
// call should come back without an error, though stored data must still stay as it was.
struct Forgery {
    // The request is turned into JSON right here, so unrelated request types can share one vector.
    // Changing a request object after its entry has been built has no effect on what is sent.
    Forgery(std::string function, const auto& parameter, std::string word)
        : function(std::move(function)), parameter(ToJson(parameter)), word(std::move(word)) {}

    // The order matters: the test unpacks entries by position with a structured binding, and since
    // the three fields have the same type, a swap would still compile.
    std::string function, parameter, word;
};

// Sets up two players and leaves the second one logged in with a mission under way. The list
// builders then mix that player's ids with the neighbour's.
class Forged : public BackendTest {
protected:
    // The neighbour's ids are read before Play("company") changes the player. InTheCompany later
    // looks up the same driver and company truck names and expects the current player's own items,
    // so moving these lookups below the switch would turn the "not-owned" cases into something
    // else.
    Forged() {
        PlayProfile(player, "company", "neighbour");
        foreignTruck = player.SelectedTruck();
        foreignDriver = IdOf("driver_rosa_winter_017");
        foreignCompanyTruck = IdOf("truck_daf_xf_018_company");
        foreignPaint = IdOf("paint_2f7a4b_solid_014");

        Play("company");
        player.Buy("lucky_spin_000");
        player.Buy("region_ticket_north_america_002");
        player.Buy("office_orlando_063");
        // Today's reward is claimed here so that the second claim, in InTheProfile, is refused
        // with "time".
        player.Function("DailyLoginClaimFunction");
        player.Function("ProfileTalentLevelUpFunction", ProfileTalentLevelUpgradeRequest{"RawMaterial"});
        // Keeps a completion request for a mission that has really started. Sent unchanged
        // straight away it is expected to fail with "time", and OnTheRoad also derives other
        // requests from it.
        completion = player.StartMission(CareerOffer(), MissionType::CareerMission);
        truck = player.SelectedTruck();
    }

    std::vector<Forgery> OnTheRoad() {
        // The bad coordinate has to be set before the list below is built, because Forgery
        // serialises on construction. The expected word is "limit", while the plain tow to Rome
        // expects "state", so the two entries exercise different checks.
        BuyUseTowRequest offTheMap{CityType::Bern};
        offTheMap.targetSpawnPointData->truckLastPoint->spawnPointPosition->X = 1e9f;
        // Differs from the real completion in its mission id alone. The real one is refused with
        // "time" and this one with "state", which shows that the id itself is being judged.
        MissionCompletedDataRequest invented = completion;
        invented.MissionId = "career_mission_moscow_madrid_1";
        return {
            {"CheckFuelFunction", FuelCheckDataRequest{truck, -5000}, "limit"},
            {"BuyAndUseFuelFunction", BuyUseFuelDataRequest{"fuel_000", foreignTruck, 10}, "not-owned"},
            {"BuyAndUseFuelFullFunction", FuelFullDataRequest{truck, truck}, "not-owned"},
            {"BuyAndUseFoodFunction", BuyUseFoodDataRequest{"food_apple_000"}, "state"},
            {"BuyAndUseFoodFunction", BuyUseFoodDataRequest{"horn_000"}, "unknown"},
            {"CheckWashFunction", WashCheckDataRequest{foreignTruck, 10}, "not-owned"},
            {"BuyAndUseWashFunction", BuyUseWashDataRequest{"stolen", truck}, "session"},
            {"BuyAndUseTowFunction", BuyUseTowRequest{CityType::Rome}, "state"},
            {"BuyAndUseTowFunction", offTheMap, "limit"},
            {"BuyAndUseMenuTowFunction", BuyUseMenuTowRequest{1e30f}, "balance"},
            {"BuyAndUseFastTravelFunction", BuyUseFastTravelRequest{CityType::Miami}, "region"},
            {"BuyAndUseFastTravelFunction", BuyUseFastTravelRequest{completion.TargetCity}, "state"},
            {"CheckViolationFunction", ViolationCheckDataRequest{.violationCount = New<ViolationCount>(3, -1)},
             "limit"},
            {"ModifyItemUsageFunction", ModifyItemUsageDataRequest{IdOf("lucky_spin_000"), 5}, "limit"},
            {"ProfileMissionGetFunction", MissionDataRequest{SpecialRoadType(77)}, "FunctionError"},
            {"MissionCompleteFunction", completion, "time"},
            {"MissionCompleteFunction", invented, "state"},
            {"MissionCancelFunction", CancelMissionDataRequest{true}, "state"},
        };
    }

    std::vector<Forgery> InTheGarage() {
        // Builds a purchase for the player's own truck with the same horn and paint in each cart,
        // so the rims are what separates the cases. If the function sold the horn and paint before
        // reaching a bad rim, the storage comparison in the test would notice.
        const auto cart = [&](std::vector<CustomizeLine> rims) {
            TruckCustomizeBuyShopListDataRequest request{truck};
            request.CustomizeDataRequest->hornList = {
                New<CustomizeHornData>(CustomizeLine{"horn_001", {}, {}, Share(Cash(700))})};
            request.CustomizeDataRequest->paintList = {
                New<CustomizePaintData>(CustomizeLine{"paint_b3121d_solid_012", {}, {}, Share(Cash(400))})};
            for (const CustomizeLine& rim : rims)
                request.CustomizeDataRequest->rimFrontLineList.push_back(New<CustomizeRimData>(rim));
            return request;
        };
        // The reference rim, priced at Cash(1400). The carts depart from it: one offers Cash(1),
        // one gives no price, one names a back rim in the front list, one puts markup in the
        // colour. The last repeats it unaltered, so "limit" there comes from the duplicate.
        const CustomizeLine rim{"rim_front_line_001", {}, "FF8800", Share(Cash(1400))};
        // The truck belongs to the player and the paint to the neighbour, so "not-owned" has to
        // come from checking the paint as well as the truck.
        TruckCustomizeInventoryShopListDataRequest borrowed{truck};
        borrowed.customizeInventoryDataRequest->paintList = {
            New<CustomizeInventoryPaintData>(CustomizeLine{{}, foreignPaint})};
        std::vector<Forgery> all = {
            {"OnTruckPurchasedFunction", NewItemRequest{foreignTruck}, "not-owned"},
            {"TruckDataControlFunction", OwnedItemRequest{foreignTruck}, "not-owned"},
            {"CustomizeBuyFunction", cart({{rim.ItemId, {}, "", Share(Cash(1))}}), "price"},
            {"CustomizeBuyFunction", cart({{rim.ItemId}}), "price"},
            {"CustomizeBuyFunction", cart({{"rim_back_line_001", {}, "", rim.VantCurrency}}), "unknown"},
            {"CustomizeBuyFunction", cart({{rim.ItemId, {}, "<b>red", rim.VantCurrency}}), "limit"},
            {"CustomizeBuyFunction", cart({rim, rim}), "limit"},
            {"CustomizeSelectFunction", borrowed, "not-owned"},
        };
        // Function names are assembled from the enumerator names, so a new UpgradeType gains both
        // entries without an edit here.
        for (const UpgradeType part : ValuesOf<UpgradeType>()) {
            all.emplace_back("Truck" + NameOf(part) + "UpgradeFunction", OwnedItemRequest{foreignTruck}, "not-owned");
            // This truck does belong to the player, but it is the selected one and not a company
            // truck. Owning an item of another kind must not be enough.
            all.emplace_back("CompanyTruck" + NameOf(part) + "UpgradeFunction", OwnedItemRequest{truck}, "not-owned");
        }
        return all;
    }

    std::vector<Forgery> InTheCompany() {
        // Both drivers are the player's own, so refusals that use them turn on what the driver is
        // doing. For example, claiming from the away driver is expected to give "time".
        const std::string free = IdOf("driver_rosa_winter_017"), away = IdOf("driver_jan_kowal_010");
        const std::string awayTruck = IdOf("truck_renault_premium_020_company"),
                          spare = IdOf("truck_daf_xf_018_company");
        // Two offices keep the reasons apart: a move to the first is refused with "full", while
        // the away driver is sent to the roomy one so that capacity cannot be the cause of
        // "state".
        const std::string full = IdOf("office_bern_023"), roomy = IdOf("office_zurich_020");
        // Takes the trailer and both cities from a job the game really offers, so the send request
        // is refused for the driver's state and not for an invented job.
        const MissionData job = *player.Jobs().at(4);
        return {
            {"OnCompanyDriverPurchasedFunction", NewItemRequest{foreignDriver}, "not-owned"},
            {"CompanyDriverMaxDriverFunction", NewItemRequest{free}, "state"},
            {"CompanyDriverChangeOfficeFunction", CompanyDriverChangeOfficeDataRequest{free, full}, "full"},
            {"CompanyDriverChangeOfficeFunction", CompanyDriverChangeOfficeDataRequest{away, roomy}, "state"},
            {"CompanyDriverChangeTruckFunction", CompanyDriverChangeTruckDataRequest{free, awayTruck}, "state"},
            {"CompanyDriverChangeTruckFunction",
             CompanyDriverChangeTruckDataRequest{IdOf("driver_ben_okoro_002"), spare}, "state"},
            {"CompanyDriverLevelUpgradeFunction", OwnedItemRequest{foreignDriver}, "not-owned"},
            {"CompanyDriverSendJobFunction",
             CompanyDriverSendJobDataRequest{free, job.TrailerItemId, job.FromCity, job.TargetCity}, "state"},
            {"CompanyDriverClaimFunction", OwnedItemRequest{away}, "time"},
            {"CompanyDriverFireFunction", OwnedItemRequest{away}, "state"},
            {"OnCompanyOfficePurchasedFunction", NewItemRequest{free}, "not-owned"},
            {"CompanyOfficeLevelUpgradeFunction", OwnedItemRequest{truck}, "not-owned"},
            {"CompanyOfficeAssignTruckFunction", CompanyOfficeAssignTruckDataRequest{full, spare}, "full"},
            {"CompanyOfficeAssignTruckFunction", CompanyOfficeAssignTruckDataRequest{IdOf("office_orlando_063"), spare},
             "region"},
            {"CompanyOfficeUnAssignTruckFunction", CompanyOfficeAssignTruckDataRequest{"", awayTruck}, "state"},
            {"OnCompanyTruckPurchasedFunction", NewItemRequest{foreignCompanyTruck}, "not-owned"},
            {"CompanyTruckChangeOfficeFunction", CompanyTrucksChangeOfficeDataRequest{spare, roomy, free}, "state"},
        };
    }

    std::vector<Forgery> InTheProfile() {
        std::vector<Forgery> all = {
            {"LuckyWheelGrantFunction", GrantLuckyItemDataRequest{"table_of_trucks"}, "unknown"},
            {"VipFillFunction", VipFillDataRequest{11}, "limit"},
            {"DailyLoginClaimFunction", NoData(), "time"},
            {"ProfileNewsGetFunction", NewsDataRequest{"You have won!", "news_a", "news_b"}, "limit"},
            {"ProfileNewsReadFunction", NewsDataReadRequest{{String()}}, "FunctionError"},
            {"ProfileFollowUsFunction", FollowUsDataRequest{}, "unknown"},
            {"ProfileTalentLevelUpFunction", ProfileTalentLevelUpgradeRequest{"HeavyLift"}, "points"},
            {"ProfileCharacterSelectFunction", ProfileTalentLevelUpgradeRequest{"character_viktor_011"}, "not-owned"},
            {"ProfileCompanyLogoSelectFunction", ProfileCompanyLogoSelectRequest{"truck_man_tgx_022"}, "unknown"},
            {"ProfileAccountDeleteFunction", DeleteAccountDataRequest{}, "session"},
            {"MultiplayerRandomPlayerGetFunction", RandomPlayerAIRequest{INT32_MAX, INT32_MAX}, "limit"},
            {"MultiplayerPlayerTruckInfoGetFunction", MultiplayerTruckCharacterRequest{"seed_01", truck}, "not-owned"},
            // These have nothing to refuse, and must not be a way to anything.
            {"ProfileCreateFunction", player.CreationIn(CityType::Toronto), ""},
            {"CompanyMissionGetFunction", NoData(), ""},
            {"LuckyWheelDropTableGetFunction", LuckyDropTableListDataRequest{{"table_of_trucks"}}, ""},
            {"ProfileAdGetFunction", ProfileAdDataRequest{AdType::WatchToEarn}, ""},
            {"ProfileDailyLoginGetFunction", NoData(), ""},
            {"OnLoginFunction", NoData(), ""},
            {"SignalRConnectionInfoGetFunction", NoData(), ""},
            {"FriendAddFunction", Shared<NoData>(), ""},
        };
        // The id is the player's truck while the name claims experience points. These purchase
        // callbacks must check that the id belongs to the kind of item they handle, not merely
        // that the player holds it.
        for (const char* function : {"OnBoostCurrencyPurchasedFunction", "OnTalentResetPurchasedFunction",
                                     "OnExperiencePointPurchasedFunction", "OnRegionTicketPurchasedFunction",
                                     "OnProPackPurchasedFunction", "OnLuckyWheelSpinFunction"})
            all.emplace_back(function, NewItemRequest{truck, "experience_point_500_000"}, "not-owned");
        return all;
    }

    // Filled in by the constructor and only read by the list builders. The first is the current
    // player's selected truck; the foreign ones belong to the neighbour.
    std::string truck, foreignTruck, foreignDriver, foreignCompanyTruck, foreignPaint;
    MissionCompletedDataRequest completion;
};

TEST_F(Forged, NoFunctionFallsForIt) {
    // The lists are built before the snapshot because building them queries the player and the
    // server, and anything stored along the way must not count as a change.
    const std::vector<Forgery> groups[] = {OnTheRoad(), InTheGarage(), InTheCompany(), InTheProfile()};
    // OnLoginFunction is itself in the lists and expected to change nothing. Calling it once
    // beforehand puts whatever a login stores into the snapshot.
    player.Function("OnLoginFunction");
    // Dumps the whole storage file, so a change to the neighbour's rows would show up too.
    const std::string before = Dump(folder.File());
    const std::string inventory = player.Ask("GetInventory", "");

    // Holds views into the strings owned by groups, so groups must outlive it and the loops must
    // bind by reference; copied entries would leave the views dangling.
    std::set<std::string_view> tried;
    for (const std::vector<Forgery>& group : groups) {
        for (const auto& [function, parameter, word] : group) {
            // The parameter goes in without quotes because it is already JSON.
            const std::string body =
                Concat(R"({"FunctionName":")", function, R"(","FunctionParameter":)", parameter, "}");
            EXPECT_EQ(player.ErrorIn(player.Ask("ExecuteFunction", body)), word) << body;
            // A wrong word lets the loop continue, but a changed row stops the test, since later
            // comparisons with the same snapshot would fail as well. Comparing inside ASSERT_TRUE
            // keeps the full dumps out of the failure message.
            ASSERT_TRUE(Dump(folder.File()) == before && player.Ask("GetInventory", "") == inventory) << body;
            tried.insert(function);
        }
    }
    // Fails when a registered cloud function has no entry in the lists, so adding an endpoint also
    // means adding a request for it here.
    for (const Endpoint& function : CloudFunctions())
        EXPECT_TRUE(tried.contains(function.row.name)) << function.row.name;
}

TEST_F(Forged, CreationTakesOnlyWhatIsFree) {
    player.LogIn("newcomer");
    // Each case alters one field of an otherwise usual creation request and names the refusal that
    // should follow.
    const std::pair<std::function<void(ProfileDataDefaultRequest&)>, const char*> cases[] = {
        {[](auto& request) { request.CharacterItemId = "character_viktor_011"; }, "unknown"},
        {[](auto& request) { request.CompanyLogoItemId = "truck_man_tgx_022"; }, "unknown"},
        {[](auto& request) { request.CompanyOfficeItemId = "office_rome_012"; }, "state"},
        {[](auto& request) { request.profileGeneral->FavoriteTuckId = "truck_man_tgx_022"; }, "not-owned"},
        {[](auto& request) { request.profileGeneral->FavoriteTuckId = "truck_hyundai_trago_003"; }, "not-owned"}};
    // Taken after the login, so rows written for the new player are not mistaken for an effect of
    // the refused requests.
    const std::string before = Dump(folder.File());
    for (const auto& [forge, word] : cases) {
        // A fresh request for each case keeps one alteration from leaking into the next.
        ProfileDataDefaultRequest request = player.CreationIn(CityType::Toronto);
        forge(request);
        EXPECT_EQ(Refused("ProfileCreateFunction", request), word);
    }
    EXPECT_TRUE(Dump(folder.File()) == before);

    // The counterpart to the refusals: the favourite truck field that gave "not-owned" above is
    // accepted once the named truck has been bought.
    player.Buy("truck_international_lonestar_013");
    ProfileDataDefaultRequest request = player.CreationIn(CityType::Toronto);
    request.profileGeneral->FavoriteTuckId = "truck_international_lonestar_013";
    EXPECT_EQ(Refused("ProfileCreateFunction", request), "");
    // Exactly one truck, the bought one, shows that creating the profile did not hand out another.
    EXPECT_EQ(player.Items("Truck").size(), 1u);
}

}  // namespace
}  // namespace server
