#include "content/minimap/Minimap.h"
#include "content/tables/Layers.h"
#include "engine/assets/Template.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/effects/WorldSprites.h"
#include "game/core/events/UIInitialize.h"
#include "game/map/MapLayout.h"
#include "game/map/MapObjects.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using namespace content::minimap;

TEST(MapLayout, PutsIconsLabelsAndTheRouteWhereTheLandDrawsTheirPlace) {
    for (const content::world::Place& place : content::world::TheMap().places) {
        const glm::ivec2 cell(place.cell.row, place.cell.column);
        const Vec3 drawn = OnMinimap(place.cell, place.position), onMesh = MapLayout::ToRouteMesh(cell, place.position);
        EXPECT_LT(glm::distance(onMesh, place.cell.ToRouteFrame(place.position)), 0.01f) << place.id;
        for (const Vec3& put : {MapLayout::IconPosition(cell, place.position),
                                MapLayout::LabelPosition(cell, place.position), MapLayout::RoutePosition(onMesh)})
            EXPECT_LT(glm::distance(put, drawn), 0.031f) << place.id;  // they float just above it
    }
}

TEST(MapLayout, KeepsEveryMarkerReadableFromAnyHeight) {
    TestEngine engine;
    const MapZoom zoom;
    const std::pair<const char*, float MapScales::*> markers[] = {{"characterObj", &MapScales::player},
                                                                  {"truckObj", &MapScales::icon},
                                                                  {"fuelObj", &MapScales::icon},
                                                                  {"specialRoadMineObj", &MapScales::icon},
                                                                  {"fastTravelObj", &MapScales::station},
                                                                  {"stationObjActive", &MapScales::station},
                                                                  {"pathStartObj", &MapScales::pathStart},
                                                                  {"dropoffObj", &MapScales::pathStart},
                                                                  {"pathFinishObj", &MapScales::pathFinish}};
    for (const auto& [name, scale] : markers) {
        const SpriteRenderer& sprite = *InstantiateNow(Concat("map/", name))->GetInChildren<SpriteRenderer>();
        for (float height = panel::minimapCameraPosYInYards; height < std::min(sprite.showTo, 1200.f); height *= 1.2f) {
            const float shareOfScreen = zoom.At(height).*scale * sprite.size.x / (height * rayMultiplier);
            EXPECT_TRUE(shareOfScreen > 0.019f && shareOfScreen < 0.165f)
                << name << " from " << height << ": " << shareOfScreen;
        }
    }

    const MapScales minimap = zoom.At(panel::minimapCameraPosY);
    EXPECT_FLOAT_EQ(minimap.icon, panel::zoomMultiplierMinimap / 10);
    EXPECT_NEAR(minimap.player, panel::zoomMultiplierMinimap / 10, 1e-5f);
    EXPECT_FLOAT_EQ(minimap.cityName, panel::zoomMultiplierCityNamezoomMultiplierMinimap / 20);
    EXPECT_NEAR(2 * std::tan(Radians(Camera().fieldOfView / 2)), rayMultiplier, 0.001f);
}

TEST(MapObjects, AnswerToATapAndLightUpWhenChosen) {
    TestEngine engine;
    const MapScales scales = MapZoom().At(90);
    const auto tapped = [&](Vec3 point) -> Object& {
        engine.RunFrames(2);
        return Raycast({point.x, 20, point.z}, Axis::Down, Endless, MaskOf(content::Layer::Map)).value().HitObject();
    };
    Object& label = *InstantiateNow("map/cityName");
    label.SetLocalScale(Vec3(scales.cityName));
    CityName& city = *tapped({}).Get<CityName>();
    city.cityType = CityType::Bern;
    for (const CityType chosen : {CityType::Bern, CityType::Rome}) {
        Vant::Events::UIInitialize::SelectFirstGarage.Raise(chosen);
        EXPECT_EQ(city.tmpStationObjActive->IsActiveSelf(), chosen == CityType::Bern);
        EXPECT_EQ(city.tmpStationObjPassive->IsActiveSelf(), chosen != CityType::Bern);
    }

    Destroy(label);
    InstantiateNow("map/fastTravelObj")->SetLocalScale(Vec3(scales.station));
    EXPECT_TRUE(tapped({}).Get<FastTravelCityName>());
    InstantiateNow(LocksKey);
    EXPECT_TRUE(tapped(RegionLockParent::Instance->europeGetProButton->Position()).Get<GetProButton>());
    EXPECT_TRUE(RegionLockParent::Instance->middleEastOpenOfficeButton->Get<OpenOfficeButton>());
}

}  // namespace
}  // namespace game
