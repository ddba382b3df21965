#include "stories/monkey/Purse.h"

#include "engine/object/Engine.h"
#include "server/storage/Database.h"
#include "stories/Sight.h"
#include "stories/store/Errands.h"

namespace stories {
namespace {

/// Nobody taps for a fine, or for the wash that he drives into.
constexpr const char* TakenSince =
    "SELECT rowid, -amount, reason FROM ledger WHERE rowid > ? AND amount < 0 "
    "AND reason NOT IN ('CheckViolationFunction', 'BuyAndUseWashFunction') "
    "AND player IN (SELECT player FROM identity) ORDER BY rowid";

constexpr int64_t Anything = 1'000'000'000'000;

int64_t HighestPriceInReach() {
    int64_t highest = 0;
    for (Element* control : ControlsInReach()) highest = std::max(highest, PriceOn(*control));
    return highest;
}

server::Database Saves() { return server::Database(Engine::Current().settings.saveFolder / "players.db"); }

}  // namespace

Purse::Purse() : seenEntries(Saves().Number("SELECT max(rowid) FROM ledger")) {}

void Purse::Expect(const std::string& step) {
    if (step == "home") agreed = Anything;  // a guide may have something bought on the way
    for (const std::string_view verb : {"poke ", "try tap "}) {
        if (!step.starts_with(verb)) continue;
        const std::string address = step.substr(verb.size(), step.find(' ', verb.size()) - verb.size());
        // A tutorial lays a button of the same name over the one that it tells of.
        const bool isGuided = address.starts_with("tutorial");
        std::vector<Element*> touched = FindShown(isGuided ? address.substr(address.rfind('/') + 1) : address);
        if (isGuided && touched.size() > 1) touched.resize(1);
        agreed += touched.size() == 1 ? PriceOn(ControlOf(*touched[0])) : HighestPriceInReach();
        return;
    }
    if (!step.starts_with("wait") && !step.starts_with("fail") && !step.starts_with("skip"))
        agreed += HighestPriceInReach();
}

void Purse::Judge() {
    server::Database saves = Saves();
    server::Cursor row = saves.Query(TakenSince, seenEntries);
    while (row.Next()) {
        seenEntries = row.Number(0);
        agreed -= row.Number(1);
        if (agreed < 0)
            throw Miss(
                {"the purse"}, "keep",
                Concat(row.Text(2), " has taken ", row.Number(1), ", and ", -agreed, " of that stood on no button"));
    }
}

void Purse::Settle() {
    // Who has agreed to a journey's price chooses its truck afterwards.
    if (FindShown("fastTravelSelectTruckPanel").empty()) agreed = 0;
}

}  // namespace stories
