// What the game claims for an ad that was watched to its end.
#pragma once

#include "records/calls/Wire.h"

namespace records::wire {

struct AdClaim : AdRequest {
    String TruckInstanceId = "";  // whose tank an ad for fuel fills; without one, the selected truck's
    MORE_FIELDS(AdClaim, AdRequest, TruckInstanceId)
};

}  // namespace records::wire
