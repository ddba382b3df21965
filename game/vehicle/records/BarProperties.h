// The places on a bull bar to which lamps can be fixed.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

struct BarLightReference {
    int Index = 0;
    Ref<Object> point;
    FIELDS(BarLightReference, Index, point)
};

class BarProperties final : public Component {
public:
    std::vector<BarLightReference> lightLedReferenceList, lightSpotReferenceList, lightSirenReferenceList,
        lightWarningReferenceList, lightHornReferenceList;
    FIELDS(BarProperties, lightLedReferenceList, lightSpotReferenceList, lightSirenReferenceList,
           lightWarningReferenceList, lightHornReferenceList)
};

}  // namespace game
