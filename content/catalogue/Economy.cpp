// The figures that only the backend knows, and the players who are there from the start.
#include <cmath>

#include "content/catalogue/Catalogue.h"
#include "content/tables/Csv.h"
#include "engine/object/Json.h"
#include "records/rules/DailyCalendar.h"
#include "server/Content.h"

namespace content {
namespace {

std::vector<server::CargoRule> Cargoes() {
    std::vector<server::CargoRule> cargoes;
    for (const CsvRow& row : ReadCsv(CARGO_TABLE)) {
        server::CargoRule& cargo = cargoes.emplace_back();
        for (const auto& [column, text] : row.cells)
            if (const ReadResult read = SetField(FieldsOf(cargo), column, text); !read)
                throw InputError(row.where, ": ", read.error);
    }
    return cargoes;
}

server::Economy MakeEconomy() {
    return {
        .startingMoney = {Cash(5000), Diamonds(15)},
        .startingGameTime = {.Hour = 8, .Day = 5, .Month = 1, .Year = 2026},
        .diamondsPerLevel = 2,
        .cargoes = Cargoes(),
        .wheelTable = "table_lucky_wheel",
        .wheel = {{"truck_mercedes_axor_formula_010_bundle", 10},
                  {"driver_quinn_rudd_000_bundle", 60},
                  {"driver_henry_berry_008_bundle", 80},
                  {"boost_xp_30_000_bundle", 4750},
                  {"cash_25k", 100},
                  {"diamond_100", 150},
                  {"boost_currency_30_000_bundle", 4800},
                  // "truck_coin_50" was the everyday prize, and is still noted as drawn for whoever hasn't spun since.
                  {"truck_coins_50", 50}},
        .wheelConsolation = "boost_currency_30_000_bundle",
        .placements = {{"watch_earn_0_android", AdType::WatchToEarn, "cash_100", Cash(100)},
                       {"watch_earn_1_android", AdType::WatchToEarn, "cash_200", Cash(200)},
                       {"watch_earn_2_android", AdType::WatchToEarn, "diamond_1", Diamonds(1)},
                       {"watch_earn_3_android", AdType::WatchToEarn, "cash_400", Cash(400)},
                       {"lucky_wheel_android", AdType::LuckyWheel},
                       {"hunger_android", AdType::Hunger, "hunger_000"},
                       {"sleep_android", AdType::Sleep, "sleep_000"},
                       {"toilet_android", AdType::Toilet, "toilet_000"},
                       {"fuel_android", AdType::Fuel, "fuel_000"},
                       {"leave_mission_android", AdType::LeaveMission, "leave_mission"},
                       {"mission_complete_android", AdType::MissionComplete, "cash_200", Cash(200)},
                       {"pro_pack_android", AdType::ProPack, "cash_100", Cash(100)},
                       {"daily_reward_android", AdType::DailyLoginReward, "cash_100", Cash(100)}},
        .insteadOfOwned = Cash(50'000),
        .insteadOfOwnedCalendarPrize = records::InsteadOfOwnedCalendarPrize,
    };
}

constexpr int SeededPlayerCount = 60;
constexpr const char* FirstWords[] = {"Road",  "Diesel", "Night", "Gravel", "Copper", "Silver",
                                      "Foggy", "Lucky",  "Polar", "Quiet",  "Rusty",  "Sunny"};
constexpr const char* SecondWords[] = {"Otter", "Finch", "Badger", "Heron", "Moose",
                                       "Lynx",  "Raven", "Bison",  "Gecko", "Wolf"};
constexpr const char* RimColours[] = {"C8CCD0", "17191C", "B3121D", "E3A512", "1D4F9C", "FFFFFF", "2F7A4B", "B98A2E"};

server::SeededPlayer SeededPlayer(const server::BakedContent& baked, int i) {
    const auto pick = [](const auto& choices, int number) { return choices[number % std::size(choices)]; };
    const auto from = [&](std::string_view storeId, int number) -> std::string {
        const auto* store = server::FindIf(baked.stores, [&](const auto& each) { return each.StoreId == storeId; });
        if (!store) throw InputError("no item is sold in ", storeId);
        return pick(store->Items, number).ItemId;
    };
    return {.id = Concat("seed_", i / 10, i % 10),
            .name = Concat(pick(FirstWords, i), pick(SecondWords, 7 * i)),
            .experience = int(std::lround(100 * std::pow(i, 1.9))),
            .truck = from("store_truck", 7 * i),
            .parts = {from("store_paint", 5 * i), from("store_rim_front_line", i), from("store_rim_back_line", i)},
            .rimColour = pick(RimColours, i),
            .character = from("store_shop_character", i),
            .office = from("store_company_office", i)};
}

}  // namespace

void AddEconomy(server::BakedContent& baked) {
    baked.economy = MakeEconomy();
    for (int i = 0; i < SeededPlayerCount; ++i) baked.seededPlayers.push_back(SeededPlayer(baked, i));
}

}  // namespace content
