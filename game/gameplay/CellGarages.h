// Puts the company's garages on a cell's garage points, each as large as the player's office there.
#pragma once

#include "engine/object/Object.h"
#include "records/catalogue/Places.h"

namespace game {

class GarageController;
class GridSpawnPoints;

struct GarageReference {
    CityType cityType = CityType::None;
    Ref<GarageController> garageController;
};

class CellGarages final : public Component {
public:
    std::vector<Shared<GarageReference>> garageReferenceList;

private:
    void Enabled() override;
    Routine Build(Ref<GridSpawnPoints> cell);

    RoutineHandle building;
};

}  // namespace game
