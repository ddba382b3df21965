// The rig: every virtual camera that can look at one model of truck.
#pragma once

#include "engine/render/cameras/OrbitCamera.h"
#include "engine/render/cameras/ShotList.h"
#include "engine/render/cameras/SmoothPath.h"
#include "game/cameras/VantCameraType.h"
#include "game/cameras/ViewFromAbove.h"
#include "records/Record.h"

namespace game {

class TrailerTruck;
class TruckProperties;

/// A truck carries one that is never switched on; the director works with a copy.
class CameraProperties final : public Component {
public:
    /// Gives a truck the rig and the chase distances that suit its size.
    static void FitTo(TruckProperties& truck);
    /// Lets the chase camera follow a short trailer as closely as a long one, and look past a high one, and tells the
    /// view from above where the rig ends.
    void FitToTrailer(TruckProperties& truck, const TrailerTruck& trailer);

    /// Null for the shot lists' kinds, and with a trailer for those that are no view of the drive.
    VirtualCamera* CameraFor(VantCameraType kind, bool withTrailer) const;
    void AimAt(TruckProperties& truck);
    void AimFreeLookAt(Object& target);
    void DisableAll();
    /// With the objects that its shots follow.
    static void SetRunning(const Ref<ShotList>& list, bool running);

    Ref<OrbitCamera> _freeLookCamera;
    Ref<ShotList> _blendListCamera, _blendListCameraTutorial;

    Ref<FollowCamera> _transposerCamera;
    Ref<VirtualCamera> _insideCamera;
    Ref<OrbitCamera> _orbitCamera;
    Ref<VirtualCamera> _leftCamera, _rightCamera;
    Ref<ViewFromAbove> _topCamera;
    Ref<DollyCamera> _cinematicCamera;

    // The same with a trailer
    Ref<FollowCamera> tr_transposerCamera;
    Ref<VirtualCamera> tr_insideCamera;
    Ref<OrbitCamera> tr_orbitCamera;
    Ref<VirtualCamera> tr_leftCamera, tr_rightCamera;
    Ref<ViewFromAbove> tr_topCamera;
    Ref<DollyCamera> tr_cinematicCamera;

    Ref<OrbitCamera> _orbitCameraShowRooom;
    Ref<SmoothPath> cinematicPath;
    Ref<VirtualCamera> frontRimCamera, backRimCamera, guardRootCamera, guardHighCamera, guardBullCamera;

    FIELDS(CameraProperties, _freeLookCamera, _blendListCamera, _blendListCameraTutorial, _transposerCamera,
           _insideCamera, _orbitCamera, _leftCamera, _rightCamera, _topCamera, _cinematicCamera, tr_transposerCamera,
           tr_insideCamera, tr_orbitCamera, tr_leftCamera, tr_rightCamera, tr_topCamera, tr_cinematicCamera,
           _orbitCameraShowRooom, cinematicPath, frontRimCamera, backRimCamera, guardRootCamera, guardHighCamera,
           guardBullCamera)
};

}  // namespace game
