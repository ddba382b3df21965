// Holds what the backend takes against the prices on the buttons that were touched.
#pragma once

#include <string>

#include "stories/Robot.h"

namespace stories {

class Purse {
public:
    Purse();

    /// Before each step of a script: notes the prices that it may agree to. A finger or key that goes astray may mean
    /// any button in reach.
    void Expect(const std::string& step);
    /// After it: nothing may have been taken beyond what was agreed to. Late answers count for their own tap, until all
    /// is quiet and Settle forgets the rest.
    void Judge();
    void Settle();

private:
    int64_t agreed = 0;
    int64_t seenEntries;  // of the ledger
};

}  // namespace stories
