// A place to drive: oval, hill, slalom, rough road, kerbs, a town corner, and a yard with a trailer to deliver.
#pragma once

#include "content/proving/Places.h"
#include "engine/object/Session.h"
#include "engine/render/Sky.h"
#include "game/cameras/VantCameraType.h"
#include "game/core/PayloadEnums.h"
#include "records/player/MissionKinds.h"
#include "samples/proving/RigDriver.h"

namespace game {

class ProvingGround final : public Playable {
public:
    Routine Build() override;
    Routine Trials() override;
    Routine Tour() override;

    void NextTruck();
    void NextPlace();
    void NextHour();
    /// Reverse, perpendicular, skipped.
    void NextParkmode();
    void Restart();

    /// What there is to do.
    std::string_view Task() const;

private:
    void Enabled() override;

    void AddManagers();
    void AddCameraAndSound();
    /// Presses the camera button until it is that view of the drive.
    static void ShowView(VantCameraType kind);
    Routine BringTruck(Vec3 position, Quat rotation);
    Routine BringTrailer();
    Routine MarkBay();
    void SetHour(float hour);
    void ChooseParkmode(Parkmode mode);
    void PutRig(content::proving::Place place);
    void OnTrailerConnected();
    Routine OnDelivered(TrailerDeliveryType type);
    Routine SkipParking();

    // ProvingLaps.cpp: driven by a programme, through the same events as a player's fingers
    RigDriver Driver() const;
    Routine TryKeysAndFingers();
    Routine DriveRound();
    Routine Photograph(std::string name, Vec3 from, Vec3 to);
    Routine PictureEveryView(std::string prefix);
    Routine PictureACrash();
    Routine PictureSmokeAndDust();
    Routine BackUnderTheTrailer();
    Routine Park(Parkmode mode);
    Routine Cruise(content::proving::Place from, float kmh, float seconds);
    Routine ShowLightsAndCab();  // ProvingCab.cpp

    Ref<Sky> sky;
    Ref<Object> bay;
    RoutineHandle truckChange;
    int truckNumber = 0, trailerNumber = 0, placeNumber = 0;
    Parkmode parkmode = Parkmode::reverseParking;
    std::optional<TrailerDeliveryType> delivered;  // until the next trailer is there
};

content::proving::Place BayOf(Parkmode mode);

}  // namespace game
