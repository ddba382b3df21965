// How a rule says no. Whatever it has changed until then is thrown away with the transaction.
#pragma once

#include <string_view>

namespace server {

enum class Why {
    // A rule's reasons
    Balance,
    Owned,
    NotOwned,
    Price,
    Limit,
    State,
    Time,
    Unknown,
    Region,
    Full,
    Points,
    HighestTalent,
    // The wire's
    Session,
    Malformed,
    TooMuch,
    Unavailable,
};

/// One short word, for tests and logs.
constexpr std::string_view WordFor(Why why) {
    constexpr std::string_view Words[] = {"balance", "owned",     "not-owned", "price",      "limit",  "state",
                                          "time",    "unknown",   "region",    "full",       "points", "highest-talent",
                                          "session", "malformed", "too-much",  "unavailable"};
    return Words[int(why)];
}

struct Refusal {
    Why why;
};

inline void Require(bool condition, Why otherwise) {
    if (!condition) throw Refusal{otherwise};
}

/// What a look-up found.
template <class Pointer>
auto& Found(const Pointer& pointer, Why otherwise = Why::Unknown) {
    Require(pointer != nullptr, otherwise);
    return *pointer;
}

}  // namespace server
