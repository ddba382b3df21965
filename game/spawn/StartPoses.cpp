#include "game/spawn/StartPoses.h"

#include "game/gameplay/MissionPlace.h"
#include "game/room/PhotonManager.h"

namespace game {
namespace {

using Start = std::optional<GroundPose>;
using Drive = const ProfileGame&;
using StartType = ProfileMissionStartType;

/// Where the trailer is fetched.
MissionPlace Source(Drive drive) { return SourceOf(drive.Mission()); }

/// Which of the source's starts is the player's.
int Slot(Drive drive) {
    if (drive.MissionType != MissionType::OnlineMission) return Source(drive).station;
    const Shared<PUN_PlayerRuntimeData> player = CurrentRoom().LocalPlayer();
    return player ? player->Index : -1;
}

Start PointOf(const PointList* points, int index) {
    if (!points || index < 0 || index >= int(points->size()) || !(*points)[index]) return std::nullopt;
    return GroundPose::Of(*(*points)[index]);
}

template <PointList MissionPoints::* list>
Start AtSource(Drive drive) {
    const MissionPoints* place = Source(drive).points;
    return PointOf(place ? &(place->*list) : nullptr, Slot(drive));
}

constexpr auto TruckAtSource = AtSource<&MissionPoints::truckSpawnPointList>;
constexpr auto DriverAtSource = AtSource<&MissionPoints::characterSpawnPointList>;
constexpr auto TrailerAtSource = AtSource<&MissionPoints::trailerSpawnPointList>;

Start FirstJobTruck(Drive drive) {
    const CityMissionReference* city = Source(drive).city;
    return PointOf(city ? &city->tutorialTruckSpawnPointList : nullptr, 0);
}

Start SavedTruck(Drive drive) {
    return drive.spawnPointData ? Start(GroundPose::Of(drive.spawnPointData->truckLastPoint)) : std::nullopt;
}

Start SavedDriver(Drive drive) {
    return drive.spawnPointData ? Start(GroundPose::Of(drive.spawnPointData->characterLastPoint)) : std::nullopt;
}

Start BehindTruck(Drive drive) {
    const Start truck = TruckStartOf(drive);
    return truck ? Start(truck->BehindLeft()) : std::nullopt;
}

Start LookingAtCab(Drive drive) {
    const Start truck = TruckStartOf(drive);
    return truck ? Start(truck->BehindLeft().Facing(truck->Moved({0, 0, 2}).position)) : std::nullopt;
}

Start ContinuedDriver(Drive drive) {
    const Start truck = SavedTruck(drive);
    if (!truck) return std::nullopt;
    const bool wasOnFoot = drive.ProfileGameCharacterState == ProfileGameCharacterState::OnWay;
    return (wasOnFoot ? *SavedDriver(drive) : truck->BehindLeft()).Facing(truck->position);
}

template <FromTargetType route>
bool Goes(Drive drive) {
    return drive.FromTargetType == route;
}

template <StartType... types>
bool Begins(Drive drive) {
    return ((drive.ProfileMissionStartType == types) || ...);
}

bool IsContinued(Drive drive) { return drive.ProfileGameState == ProfileGameState::InGame; }
bool Always(Drive) { return true; }

// The first row that fits counts.
constexpr struct Row {
    MissionType kind;
    bool (*fits)(Drive);
    Start (*truck)(Drive);
    Start (*driver)(Drive);
} Starts[] = {
    {MissionType::FreeDrive, Goes<FromTargetType::FreeDrive>, SavedTruck, SavedDriver},

    {MissionType::QuickMission, Goes<FromTargetType::CityToCity>, FirstJobTruck, LookingAtCab},
    {MissionType::QuickMission, Goes<FromTargetType::CityToVillage>, FirstJobTruck, BehindTruck},
    {MissionType::QuickMission, Goes<FromTargetType::VillageToCity>, TruckAtSource, DriverAtSource},

    {MissionType::CareerMission, IsContinued, SavedTruck, ContinuedDriver},
    {MissionType::CareerMission, Begins<StartType::FastTravel>, FirstJobTruck, BehindTruck},
    {MissionType::CareerMission, Begins<StartType::FreeDriveGoMission>, SavedTruck, BehindTruck},
    {MissionType::CareerMission, Always, SavedTruck, SavedDriver},

    {MissionType::SpecialMission, IsContinued, SavedTruck, ContinuedDriver},
    {MissionType::SpecialMission, Begins<StartType::Normal, StartType::FastTravel>, TruckAtSource, BehindTruck},
    {MissionType::SpecialMission, Begins<StartType::FreeDriveGoMission>, SavedTruck, BehindTruck},
    {MissionType::SpecialMission, Always, SavedTruck, SavedDriver},

    {MissionType::OnlineMission, Always, TruckAtSource, DriverAtSource},
};

const Row* RowOf(Drive drive) {
    const auto found =
        std::ranges::find_if(Starts, [&](const Row& row) { return row.kind == drive.MissionType && row.fits(drive); });
    return found == std::end(Starts) ? nullptr : found;
}

}  // namespace

std::optional<GroundPose> TruckStartOf(const ProfileGame& drive) {
    const Row* row = RowOf(drive);
    return row ? row->truck(drive) : std::nullopt;
}

std::optional<GroundPose> DriverStartOf(const ProfileGame& drive) {
    const Row* row = RowOf(drive);
    return row ? row->driver(drive) : std::nullopt;
}

std::optional<GroundPose> TrailerStartOf(const ProfileGame& drive) {
    return RowOf(drive) && drive.MissionType != MissionType::FreeDrive ? TrailerAtSource(drive) : std::nullopt;
}

bool StartsAtSavedPose(const ProfileGame& drive) {
    const Row* row = RowOf(drive);
    return row && row->truck == SavedTruck;
}

}  // namespace game
