// The tree of areas in which a cell keeps its objects: big ones hold small ones, and those x-small ones.
//
// The `transform` of an area is its trigger volume. Any object that is named here may be missing.
#pragma once

#include "engine/object/Object.h"
#include "records/catalogue/Places.h"

namespace game {

using ObjectList = std::vector<Ref<Object>>;

/// The tags of what the areas switch.
ENUM(tagss, xSmallDetailOBJ, DetailOBJ, xSmallOBJ, SmallOBJ, BigOBJ);

struct gridBigObj {
    std::string name;
    Ref<Object> transform;
    FIELDS(gridBigObj, name, transform)
};

struct gridSmallObj {
    std::string vantName;
    Ref<Object> transform;
    FIELDS(gridSmallObj, vantName, transform)
};
using gridXSmallObj = gridSmallObj;

struct gridXSmallNewArea {
    std::string vantName;
    Ref<Object> transform;
    std::vector<game::gridXSmallObj> gridXSmallObj;
    FIELDS(gridXSmallNewArea, vantName, transform, gridXSmallObj)
};

struct gridSmallNewArea {
    std::string vantName;
    Ref<Object> transform;
    ObjectList gridSmallObjList;
    std::vector<gridXSmallNewArea> gridXSmallNewAreaList;
    FIELDS(gridSmallNewArea, vantName, transform, gridSmallObjList, gridXSmallNewAreaList)
};

struct gridBigNewArea {
    std::string name;
    Ref<Object> transform;
    ObjectList gridBigObjList;
    std::vector<gridSmallNewArea> gridSmallNewAreaList;
    FIELDS(gridBigNewArea, name, transform, gridBigObjList, gridSmallNewAreaList)
};

struct GaragePointReference {
    records::CityType CityType = records::CityType::None;
    Ref<Object> Transform;
    FIELDS(GaragePointReference, CityType, Transform)
};

}  // namespace game
