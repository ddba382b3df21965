// A function call that pays for something, and may have to be ordered again.
#pragma once

#include "game/records/Wire.h"

namespace records::wire {

template <class Parameter>
struct OrderedCall : FunctionCall<Parameter> {
    String OrderId = "";  // the same until an answer has come; empty for what is never ordered again
    MORE_FIELDS(OrderedCall, FunctionCall<Parameter>, OrderId)
};

}  // namespace records::wire
