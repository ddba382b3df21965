#include "records/calls/TruckCalls.h"

namespace records {

Shared<InventoryPart> TruckDataResponse::Part(PartSlot slot) {
    Shared<InventoryPart> found;
    ForEachSlot(
        [&](PartSlot candidate, auto& part) {
            if (candidate == slot) found = part;
        },
        *this);
    return found;
}

void TruckDataResponse::SetPart(const Shared<InventoryPart>& part) {
    ForEachSlot(
        [&]<class Kind>(PartSlot slot, Shared<Kind>& member) {
            if (slot == part->Slot()) member = std::static_pointer_cast<Kind>(part);
        },
        *this);
}

}  // namespace records
