#include "game/world/cells/GridSpawnPoints.h"

#include "game/core/events/GamePlay.h"
#include "game/core/events/PlayFab.h"

namespace game {

namespace Events = Vant::Events;

REGISTER_COMPONENT(GridSpawnPoints);
REGISTER_COMPONENT(GridPartSpawnPoints);

void GridSpawnPoints::Created() {
    GridContent::Created();
    AwakeCall();
}

void GridSpawnPoints::Enabled() {
    GridContent::Enabled();
    Listen<&GridSpawnPoints::OnCompanyOfficeInventoryChanged>(Events::PlayFab::OnCompanyOfficeInventoryChanged);
    Listen<&GridSpawnPoints::AwakeCall>(Events::GamePlay::OnSameGridLoad);
}

void GridSpawnPoints::AwakeCall() {
    if (!IsGridPart) Events::GamePlay::RefreshGridGarage.Raise(this);
}

void GridSpawnPoints::OnCompanyOfficeInventoryChanged() { Events::GamePlay::RefreshGridGarage.Raise(this); }

void GridSpawnPoints::SceneGridCurrentActivated() {
    RefreshGrid();
    NextPartActivate();
}

void GridSpawnPoints::DestroyBlankColliders() {
    for (const gridBigNewArea& big : gridBigNewAreaList) {
        if (big.gridBigObjList.empty()) Destroy(big.transform);
        for (const gridSmallNewArea& small : big.gridSmallNewAreaList) {
            if (small.gridSmallObjList.empty()) Destroy(small.transform);
            for (const gridXSmallNewArea& tiny : small.gridXSmallNewAreaList)
                if (tiny.gridXSmallObj.empty()) Destroy(tiny.transform);
        }
    }
}

void GridSpawnPoints::DeleteBlankListItems() {
    ForgetCurrentAreas();  // they point into the lists
    for (gridBigNewArea& big : gridBigNewAreaList) {
        for (gridSmallNewArea& small : big.gridSmallNewAreaList)
            std::erase_if(small.gridXSmallNewAreaList, [](const auto& tiny) { return tiny.gridXSmallObj.empty(); });
        std::erase_if(big.gridSmallNewAreaList, [](const gridSmallNewArea& small) {
            return small.gridSmallObjList.empty() && small.gridXSmallNewAreaList.empty();
        });
    }
    std::erase_if(gridBigNewAreaList, [](const gridBigNewArea& big) {
        return big.gridBigObjList.empty() && big.gridSmallNewAreaList.empty();
    });
}

void GridSpawnPoints::FakeAwake() {
    gridMaterials.clear();
    gridNightObj.clear();
    gridRotateObj.clear();
    static_cast<GridFindings&>(notes) = {};
}

}  // namespace game
