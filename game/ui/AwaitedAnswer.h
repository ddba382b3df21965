// What a screen covers, locks or shows ahead from an order until its answer.
#pragma once

#include <functional>

#include "engine/object/Event.h"
#include "records/Record.h"

namespace game {

/// Ends by itself when nobody waits any longer, whatever the reason, so that nothing is left behind.
class AwaitedAnswer {
public:
    /// Whatever was ordered: its call has failed, or the wait for it is over.
    static inline Event<> waitEnded{"AwaitedAnswer.waitEnded"};

    AwaitedAnswer() = default;
    AwaitedAnswer(const AwaitedAnswer&) = delete;
    ~AwaitedAnswer() { Settle(); }

    /// `whenOver` runs once, unless the answer comes first.
    void Await(std::function<void()> whenOver);
    /// The answer has come. False if none was awaited.
    bool Settle();
    void End();

    bool IsAwaited() const { return whenOver != nullptr; }

private:
    std::function<void()> whenOver;
};

}  // namespace game
