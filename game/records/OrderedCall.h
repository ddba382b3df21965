// Requests that may have to be sent again, and must not count twice. The backend answers the same id with the same
// reply.
#pragma once

#include "game/records/Wire.h"

namespace records::wire {

template <class Parameter>
struct OrderedCall : FunctionCall<Parameter> {
    String OrderId = "";  // the same until an answer has come; empty for what is never ordered again
    MORE_FIELDS(OrderedCall, FunctionCall<Parameter>, OrderId)
};

/// PurchaseItem.
struct PurchaseOrder : PurchaseRequest {
    String OrderId = "";
    MORE_FIELDS(PurchaseOrder, PurchaseRequest, OrderId)
};

/// RewardAdActivity.
struct AdClaim : AdRequest {
    String ClaimId = "";
    MORE_FIELDS(AdClaim, AdRequest, ClaimId)
};

}  // namespace records::wire
