// Any call that moves money or goods, with the id under which the backend carries it out once.
#pragma once

#include "records/calls/Wire.h"

namespace records::wire {

/// The id stays the same until an answer has come; it is empty for what may be done twice.
template <class Body>
struct Ordered : Body {
    String OrderId = "";
    MORE_FIELDS(Ordered, Body, OrderId)
};

}  // namespace records::wire
