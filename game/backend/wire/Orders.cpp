#include "game/backend/wire/Orders.h"

#include <random>

namespace game {

std::string NewOrderId() {
    // The backend remembers the orders of earlier runs, and a clock may be set back.
    static const std::string run = Concat(std::random_device()(), "-", std::random_device()());
    static int count = 0;
    return Concat(run, "-", ++count);
}

std::string Orders::Open(const BackendCall& call, std::string request) {
    if (call.kind == CallKind::Question) return {};
    if (call.kind == CallKind::Report) return NewOrderId();
    Order& order = latest[call.name];
    const bool isSame = order.request == request || (order.state == State::Lost && call.kind == CallKind::Choice);
    if (order.state == State::Known || !isSame) order = {.id = NewOrderId(), .kind = call.kind};
    order.request = std::move(request);
    order.state = State::OnItsWay;
    return order.id;
}

bool Orders::Note(State state, const BackendCall& call, std::string_view id) {
    const auto order = latest.find(call.name);
    if (order == latest.end() || order->second.id != id) return true;  // another has taken its place
    if (state == State::Known) order->second.isPaid = false;
    return std::exchange(order->second.state, std::max(order->second.state, state)) < state;
}

void Orders::SettleLost() {
    for (auto& [call, order] : latest)
        if (order.state == State::Lost && order.kind == CallKind::Order) order.state = State::Known;
}

bool Orders::IsLost(const BackendCall& call) const {
    const auto order = latest.find(call.name);
    return order != latest.end() && order->second.state == State::Lost;
}

void Orders::Reopen(const BackendCall& call) {
    const auto order = latest.find(call.name);
    if (order == latest.end()) return;
    order->second.state = State::Lost;
    order->second.isPaid = true;
}

bool Orders::IsPaid(const BackendCall& call) const {
    const auto order = latest.find(call.name);
    return order != latest.end() && order->second.isPaid;
}

}  // namespace game
