// The visitor of a cell. The camera rides along a road until a key is pressed; then it flies, or follows a rig that the
// keys drive. A notice on the screen names the keys.
#pragma once

#include "engine/render/Sky.h"
#include "samples/cells/CellRig.h"
#include "samples/cells/Notice.h"

namespace samples {

/// Belongs on the camera.
class CellControls final : public Component {
public:
    CellControls(const CellVisit& visit, LaneRoute road, Sky& sky) : visit(visit), road(std::move(road)), sky(sky) {}

    /// To so many metres along the road.
    void Ride(float metres);
    /// Closes this share of the way to its place behind a rig.
    void Chase(RoadPose pose, float share);
    void ShowNotice(bool shown) { notice->Owner().SetActive(shown); }

    bool riding = true;

private:
    void Created() override;
    void Frame() override;
    void SetHour(float hour);
    void SetWeather(size_t index);
    Routine BringOrRemoveRig();
    void Drive();
    void Fly();
    void FollowWithLights(bool on);
    void UpdateNotice();

    const CellVisit& visit;
    const LaneRoute road;
    Ref<Sky> sky;
    Ref<Notice> notice;
    std::optional<CellRig> rig;
    RoutineHandle change;
    float ridden = 0;
    size_t weather = 0;
};

}  // namespace samples
