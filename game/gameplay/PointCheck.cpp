// The authors' check that the mission points lie on the world map's navigation mesh.
#include "content/tables/Layers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "game/gameplay/MissionManager.h"

namespace game {
namespace {

constexpr float CellSize = 14000;
constexpr Vec3 FirstCell{-56000, 0, 42000};  // the middle of cell 1.1 on the unscaled map
constexpr float MapScale = 0.25f;

void AddMarkers(Object& root, std::string_view place, SerializeVector2Int cell,
                std::initializer_list<PointList> lists) {
    const Vec3 middle = FirstCell + Vec3(cell.Y - 1, 0, 1 - cell.X) * CellSize;
    for (const PointList& points : lists)
        for (const Ref<Object>& point : points) {
            Object& marker = root.AddChild(Concat(place, " ", point->name));
            marker.SetPose(middle + point->Position(), point->Rotation());
        }
}

}  // namespace

Object& MissionManager::PointCheckForNavMesh() const {
    Object& root = Object::Create("Point Check - Remove");
    for (const CityReference& cell : cityReferenceList)
        if (const CityMissionReference* city = FindCity(cell.cityType))
            AddMarkers(
                root, NameOf(cell.cityType), cell.mapPart,
                {city->trailerTriggerDropPointList, city->trailerDropPointList, city->tutorialTruckSpawnPointList,
                 city->tutorialDropPointList, city->truckSpawnPointList, city->characterSpawnPointList});
    for (const VillageReference& cell : villageReferenceList)
        if (const VillageMissionReference* village = FindVillage(cell.villageType))
            AddMarkers(
                root, NameOf(cell.villageType), cell.mapPart,
                {village->trailerTriggerDropPointList, village->trailerDropPointList, village->truckSpawnPointList,
                 village->tutorialDropPointList, village->characterSpawnPointList});
    root.SetLocalScale(Vec3(MapScale));

    // The cell that is being played lies in the same space, and would hide the map below it.
    for (Object* marker : root.Children()) {
        const auto hit =
            Raycast(marker->Position() + Axis::Up * 10.0f, Axis::Down, Endless, MaskOf(content::Layer::NavMesh));
        marker->SetActive(!hit || !hit->HitObject().name.starts_with("NAVMESH"));
    }
    // Only now, or one marker's ray would end on another.
    for (Object* marker : root.Children()) {
        marker->Add<Body>();
        marker->Add<BoxCollider>();
    }
    return root;
}

}  // namespace game
