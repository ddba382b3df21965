// All that the backend is handed, made from tables and checked, so that no call can fail for the content's sake.
//
//   items/          one row for each item: catalogue, stores and prices
//   TitleData.cpp   the rules that the client knows too: levels, talents, upgrades, prizes, fines
//   Economy.cpp     those that only the backend knows, and the players who are there from the start
//   cargo.csv       how much there is of each cargo, and where it may not go
//   Places.cpp      what the map says about cities, villages and the roads between them
//   Checks.cpp      what has to hold between all these
//
// It is baked as the asset "backend/content". tests/server plays the economy and says when a price has slipped.
#pragma once

#include "engine/object/Log.h"
#include "records/rules/StartingRules.h"
#include "server/BakedContent.h"

namespace content {

namespace world {
struct JobDistances;
}

using namespace records;

/// Of offers and calendars: a game may be left open for months, and a clock set back by years.
inline const VantTimeData NoEnd{.Day = 31, .Month = 12, .Year = 9999};

/// The baked text, for programs that run the backend without the game.
std::string BakedBackendContent();

/// Throws InputError, naming the row or the rule.
void CheckBackendContent(const server::BakedContent& baked);

// The steps, in this order; each may read what the earlier ones made.
void AddItems(server::BakedContent& baked);
void AddPlaces(server::BakedContent& baked, const world::JobDistances& jobs);
void AddEconomy(server::BakedContent& baked);
void AddTitleData(server::BakedContent& baked);

/// The value with this name; `where` says whose fault it is if there is none.
template <NamedEnum E>
E ValueNamed(std::string_view name, const std::string& where) {
    const std::optional<E> value = ParseEnum<E>(name);
    if (!value || NameOf(*value) != name) throw InputError(where, ": \"", name, "\" is no known name");
    return *value;
}

}  // namespace content
