// Finds the drive's mission among those on offer, which alone know its weather.
#pragma once

#include "game/backend/caches/PF_Profile.h"

namespace game {

/// Null for a kind of drive that isn't chosen from a list.
inline const List<Shared<MissionData>>* OffersOf(const PF_Profile& profile, MissionType type) {
    switch (type) {
        case MissionType::QuickMission: return &profile.profileQuickMission->quickMissionList;
        case MissionType::CareerMission:
        case MissionType::OnlineMission: return &profile.profileCareerMission->careerMissionList;
        case MissionType::SpecialMission: return &profile.profileSpecialMission->specialMissionList;
        default: return nullptr;
    }
}

/// Null if there is none, or if its offer has run out.
inline Shared<MissionData> OfferBeingDriven(const PF_Profile& profile) {
    const ProfileGame& drive = *profile.profileGame;
    const List<Shared<MissionData>>* offers = OffersOf(profile, drive.MissionType);
    if (!offers) return nullptr;
    return FirstWhere(*offers, [&](const MissionData& offer) { return offer.MissionId == drive.MissionId; });
}

}  // namespace game
