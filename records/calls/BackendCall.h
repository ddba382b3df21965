// What client and backend both know of a call: what it does when it is sent twice, and how long it is sent again.
#pragma once

#include <string_view>

namespace records {

/// All but questions are sent under the id of an order, by which the backend knows them again.
enum class CallKind {
    Question,  // reads, or sets what may be set twice
    Report,    // tells of something that has happened; two that are equal still are two
    Order,     // moves money or goods, and gives its first reply again
    Prize,     // likewise, and nothing but its own reply brings what it is asked for
    Service,   // is paid once and done anew each time, so that its reply tells how things are by now
    Choice,    // likewise, and whichever is chosen when it is asked for again is the same one
};

/// Who waits for an answer. Nobody can try again what only the game has asked for.
enum class AskedBy { Player, Game };

/// For how long the game itself asks. A player is told of the failure after some seconds in any case.
enum class Patience { SomeSeconds, Endless };

struct BackendCall {
    std::string_view name;
    CallKind kind;
    Patience patience;

    constexpr operator std::string_view() const { return name; }
};

}  // namespace records
