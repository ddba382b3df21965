#include "tests/game/support/RunningGame.h"

#include "engine/assets/Preferences.h"
#include "engine/assets/SceneLoader.h"
#include "engine/device/Device.h"
#include "game/backend/PF_Authentication.h"
#include "game/core/GameConst.h"
#include "game/core/events/PlayFab.h"
#include "samples/signup/ScriptedSignUp.h"
#include "server/script/Profiles.h"

namespace game {

using namespace Vant::Events;

namespace {

struct Subject {
    String FunctionName, Key;
    FIELDS(Subject, FunctionName, Key)
};

std::string NameOfCall(const std::string& call, const std::string& body) {
    Subject subject;
    EXPECT_TRUE(FromJson(body, subject));
    if (!subject.FunctionName.IsNull()) return subject.FunctionName;
    return subject.Key.IsNull() ? call : Concat(call, " ", subject.Key);
}

template <class T>
void AddIds(std::multiset<std::string>& ids, const std::vector<Shared<T>>& items) {
    for (const Shared<T>& item : items) ids.insert(item->ItemInstanceId);
}

template <class T, class Data>
void ExpectData(const std::vector<Shared<T>>& cached, Shared<Data> T::* data, const wire::ItemInstance& stored) {
    const Shared<T> item = FindInstance(cached, stored.ItemInstanceId);
    if (!item) return;
    // Null and empty mean the same to the game.
    const auto filled = [](const Data& record) {
        CustomDataMap values = record.ToCustomData();
        std::erase_if(values, [](const auto& entry) { return entry.second.IsNullOrEmpty(); });
        return ToJson(values);
    };
    EXPECT_EQ(filled(*((*item).*data)), filled(Data(stored.CustomData))) << stored.ItemId.Str();
}

}  // namespace

class RunningGame::Tap final : public EmbeddedTransport {
public:
    explicit Tap(RunningGame& game) : EmbeddedTransport(UsualOptions()), game(game) {}

    void Send(std::string call, std::string body, Handler handler) override {
        const std::string name = game.calls.emplace_back(NameOfCall(call, body));
        game.bodies[name] = body;
        if (auto canned = answers.extract(name)) {
            return EmbeddedTransport::Send("GetTitleNews", "{}",
                                           [reply = canned.mapped(), handler](const std::string&) { handler(reply); });
        }
        EmbeddedTransport::Send(call, body, [this, name, handler](std::string reply) {
            for (const auto& [changed, text, replacement] : replacements) {
                const size_t place = changed == name ? reply.find(text) : std::string::npos;
                if (place != std::string::npos) reply.replace(place, text.size(), replacement);
            }
            handler(reply);
        });
    }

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

void RunningGame::Become(std::string_view profile) {
    server::MakeProfile(profile, EmbeddedTransport::UsualOptions(), Service<Device>().UniqueId());
    Service<Preferences>().SetInt(GameConst::AUTO_LOGIN_TYPE_KEY, static_cast<int>(AutoLoginType::Guest));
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
    Backend().Call<wire::DataReply>("GetUserData", wire::DataRequest{{key}},
                                    [&](auto& reply) { text = reply.Data.Get(key).Str(); });
    Settle();
    calls.pop_back();
    tap->replacements = replacements;
    return text;
}

void RunningGame::ExpectCachesInStep() {
    wire::ItemsReply stored;
    List<wire::Statistic> statistics;
    Backend().Call<wire::ItemsReply>("GetInventory", wire::Nothing(), [&](auto& reply) { stored = reply; });
    Backend().Call<wire::StatisticsReply>("GetStatistics",
                                          wire::StatisticsRequest{{"Experience", "SkillPoint", "VIPLevel"}},
                                          [&](auto& reply) { statistics = reply.Statistics; });
    Settle();
    calls.resize(calls.size() - 2);

    PF_Inventory& inventory = GetPfInventory();
    const PF_Company& company = GetPfCompany();
    const Map<int>& money = stored.inventoryVirtualCurrency;
    EXPECT_EQ(ToJson(*inventory.virtualCurrency),
              ToJson(InventoryVirtualCurrency{money.Get("CM"), money.Get("DM"), money.Get("TC")}));
    ProfileStatistics counted;
    ReadStatistics(statistics, FieldsOf(counted));
    EXPECT_EQ(ToJson(*GetPfProfile().profileStatistics), ToJson(counted));

    std::multiset<std::string> cachedIds;
    ForEachSlot([&](PartSlot, const auto& parts) { AddIds(cachedIds, parts); }, inventory);
    std::apply([&](const auto&... lists) { (AddIds(cachedIds, lists), ...); },
               std::tie(inventory.truckList, inventory.characterList, inventory.luckySpinList,
                        inventory.regionTicketList, company.companyDriverList, company.companyTruckList,
                        company.companyOfficeList, company.companyLogoList));
    const std::set<std::string> lasting{"Truck", "Character", "LuckyWheelSpin", "RegionTicket"};
    std::multiset<std::string> storedIds;
    for (const wire::ItemInstance& item : stored.Items) {
        if (lasting.contains(item.ItemClass) || item.ItemClass.Str().starts_with("Company") ||
            ParseEnum<PartSlot>(item.ItemClass))
            storedIds.insert(item.ItemInstanceId);
        ExpectData(inventory.truckList, &InventoryTruck::inventoryTruckData, item);
        ExpectData(company.companyDriverList, &InventoryCompanyDriver::inventoryCompanyDriverData, item);
        ExpectData(company.companyTruckList, &InventoryCompanyTruck::inventoryCompanyTruckData, item);
        ExpectData(company.companyOfficeList, &InventoryCompanyOffice::inventoryCompanyOfficeData, item);
    }
    EXPECT_EQ(cachedIds, storedIds);
}

}  // namespace game
