// Whatever moves money or goods is ordered under an id, and the backend carries out each id once. So an order may be
// sent again as often as it takes, by the game itself or by a player who has seen it fail.
#pragma once

#include <map>

#include "records/Record.h"
#include "records/calls/BackendCall.h"

namespace game {

/// For an order that no tap repeats.
std::string NewOrderId();

class Orders {
public:
    /// Gives the id to ask under; a question has none. While the end is not known, the same request is the same order,
    /// and a journey or meal whose answer was lost stands for whichever is chosen next.
    std::string Open(const BackendCall& call, std::string request);
    // Two taps may have brought two answers, or two failures. These are false for the second.
    bool Close(const BackendCall& call, std::string_view id) { return Note(State::Known, call, id); }
    bool Lose(const BackendCall& call, std::string_view id) { return Note(State::Lost, call, id); }
    /// The caches have been read anew, and show what has become of all that is more than its own reply.
    void SettleLost();

    /// It may have been paid: its answer was lost. Asked again, it costs nothing more.
    bool IsLost(const BackendCall& call) const;
    /// It was paid, and came to nothing all the same. So the next one costs nothing.
    void Reopen(const BackendCall& call);
    bool IsPaid(const BackendCall& call) const;

private:
    enum class State { OnItsWay, Lost, Known };

    struct Order {
        std::string id, request;
        CallKind kind = CallKind::Order;
        State state = State::Known;
        bool isPaid = false;  // for certain, and still open
    };

    bool Note(State state, const BackendCall& call, std::string_view id);

    std::map<std::string_view, Order> latest;  // of each call
};

}  // namespace game
