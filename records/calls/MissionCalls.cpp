#include "records/calls/MissionCalls.h"

namespace records {

MissionCompletedDataRequest MissionCompletedDataRequest::From(const ProfileGame& drive,
                                                              records::TrailerDeliveryType delivery) {
    return {
        .missionType = drive.MissionType,
        .MissionId = drive.MissionId,
        .TrailerId = drive.TrailerItemId,
        .TrailerDeliveryType = delivery,
        .FromTargetType = drive.FromTargetType,
        .FromCity = drive.FromCity,
        .TargetCity = drive.TargetCity,
        .FromVillage = drive.FromVillage,
        .TargetVillage = drive.TargetVillage,
        .Distance = drive.Distance,
        .PlayTimeGame = drive.PlayTimeGame,
    };
}

int MissionCompletedDataResponse::TotalExperience() const {
    return DefaultExperience + TalentExperience + PassExperience + BoostExperience + CharacterExperience +
           PenaltyExperience + TrailerDeliveryExperience;
}

}  // namespace records
