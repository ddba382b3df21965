// The menu's views of a truck in the yard: the tracking shots, then the framings of the customization shop.
#include "engine/assets/Template.h"
#include "engine/device/Input.h"
#include "engine/object/Session.h"
#include "engine/render/Sky.h"
#include "game/cameras/CameraManager.h"
#include "game/cameras/QualityManager.h"
#include "game/core/events/Spawn.h"
#include "game/core/events/UIMenu.h"
#include "game/vehicle/assembly/Assembly.h"

namespace samples {
namespace {

using namespace game;
namespace Events = Vant::Events;
using Category = CameraManager::CompanySubPanel;

class MenuViews final : public Playable {
    Routine Build() override {
        Object::Create("Sky").Add<Sky>().Hold(moods::Dusk());
        const Ref<Object> yard = co_await Instantiate("MenuYard");
        director = Object::Create("Cameras").Add<CameraManager>();
        director->Init();
        director->SceneLoadCompleted(VantSceneType::MenuScene);
        QualityManager::SetShadowDistance(35);

        const Object& place = *yard->FindBelow("SpawnPoint");
        const std::string id(content::TruckRows.front().id);
        Events::Spawn::MenuTruckSpawned.Raise(
            co_await SpawnTruck(id, place.Position(), place.Rotation(), TruckDriver::Script));
        co_await Seconds(1);
    }

    void Frame() override {
        if (!director || !Service<Input>().WasPressed(Key::Space)) return;
        const int next = int(category) + 1;
        Show(next > int(Category::RIM) ? Category::EMPTY : Category(next));
    }

    Routine Tour() override {
        const ShotList& shots = *director->currentCameraPool->cameraProperties->_blendListCamera;
        for (int shot = 0; shot < int(shots.shots.size()); ++shot) {
            co_await Until([&] { return shots.LiveIndex() == shot; });
            co_await Seconds(8);
            co_await Picture(Concat("menu-shot-", shot + 1));
        }
        for (const auto& [shown, name] : {std::pair(Category::EMPTY, "owned"),
                                          {Category::PAINT, "paint"},
                                          {Category::RIM, "rim"},
                                          {Category::ACCESSORY, "accessory"}}) {
            Show(shown);
            co_await Seconds(1.1f);
            co_await Picture(Concat("menu-view-", name));
        }
        Events::UIMenu::ShowShowroomTruckInterior.Raise();
        co_await Picture("menu-view-showroom-interior");
    }

    void Show(Category shown) {
        category = shown;
        Events::UIMenu::ShowMyTrucksCustomizePanel.Raise();
        if (category == Category::ACCESSORY) Events::UIMenu::ShowMyTrucksCustomizeAccessoryPanel.Raise();
        director->CustomizeSubPanelChange(category);
    }

    Ref<CameraManager> director;
    Category category = Category::NONE;
};

}  // namespace

PLAYABLE(MenuViews, "menu-views", "The menu's tracking shots of a truck; Space steps through the shop's framings");

}  // namespace samples
