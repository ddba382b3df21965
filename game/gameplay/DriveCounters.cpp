#include "game/gameplay/DriveCounters.h"

#include "engine/object/Time.h"
#include "game/world/TimeManager.h"

namespace game {

void DriveCounters::LoadCounters(const ProfileGame& record) {
    Distance = DefaultDistance = record.Distance;
    PlayTimeRealSec = record.PlayTime * 60;
    PlayTimeGameSec = record.PlayTimeGame * 60;
    violationCount = New<ViolationCount>(*record.violationCount);
    finedViolationCount = New<ViolationCount>(*record.violationCount);
}

void DriveCounters::StoreCounters(ProfileGame& record) const {
    record.Distance = Distance;
    record.PlayTime = PlayTimeRealSec / 60;
    record.PlayTimeGame = PlayTimeGameSec / 60;
}

void DriveCounters::CountStep(float speed) {
    constexpr float Creeping = 1;  // km/h
    if (speed > Creeping) Distance += FromKmh(speed) * Time::PhysicsStep;
}

void DriveCounters::CountSecond(const ContentTimeData& clock) {
    PlayTimeRealSec += 1;
    if (clock.DayLengthInMinutes > 0) PlayTimeGameSec += TimeManager::OneDayInMinutes / clock.DayLengthInMinutes;
}

}  // namespace game
