/*
 * Puts a part into the reply member of its slot; the cast is unchecked, so slot and class must
 * agree.
 */
#include "records/calls/TruckCalls.h"

namespace records {

void TruckDataResponse::SetPart(const Shared<InventoryPart>& part) {
    ForEachSlot(
        [&]<class Kind>(PartSlot slot, Shared<Kind>& member) {
            if (slot == part->Slot()) member = std::static_pointer_cast<Kind>(part);
        },
        *this);
}

}  // namespace records
