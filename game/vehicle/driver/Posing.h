// Components beside a character's animator that put its hands, feet and gaze on things.
#pragma once

#include "engine/animation/Animator.h"
#include "records/Record.h"

namespace game {

class CharacterController;

/// The points that a walking body reaches for.
class CharacterAnimations final : public Component {
public:
    Ref<Object> leftHandTransform, rightHandTransform, leftFootTransform, rightFootTransform, lookTargetTransform;
    Handle<AnimationClip> fuelGiveAnimation;
    FIELDS(CharacterAnimations, leftHandTransform, rightHandTransform, leftFootTransform, rightFootTransform,
           lookTargetTransform, fuelGiveAnimation)
};

/// On the seated body: both hands on the steering wheel, the face to the camera.
class IKControl : public Component, public Poser {
public:
    bool ikActive = false;
    Ref<Object> steeringWheel, lWindow;  // set by the cab
    float multiplier = -4.5f;            // the wheel's scale over this is the way from its hub to the left hand
    // Each turns the wheel's axes into those of the other side's hand: (w, x, y, z).
    Quat rotMultiplierRight{1, 350, 117, 180}, rotMultiplierLeft{1, 350, 117, 0};
    Vec3 rightFist{0};  // from the wrist to where the rim lies, in the hand's axes
    FIELDS(IKControl, ikActive, steeringWheel, lWindow, multiplier, rotMultiplierRight, rotMultiplierLeft, rightFist)

    Vec3 rightHandPos{0}, leftHandPos{0}, lookPos{0};
    Quat rightHandRot{1, 0, 0, 0}, leftHandRot{1, 0, 0, 0};
    bool lWindowOpen = false;

protected:
    void OnWindowOpened(bool open) { lWindowOpen = open; }

private:
    void Enabled() override;
    void Pose(IK& ik) override;
    void FollowWheel();

    std::optional<JointPose> leftHandInCab;  // so a hand that rests still travels with the truck
};

/// On the walking body: while it is active, hands, feet and gaze follow the model's CharacterAnimations.
class IKControlMoments final : public IKControl {
public:
    Ref<CharacterAnimations> characterAnimations;
    float tempLocalPosY = 0;   // the body's height in its model
    float testCameraPosy = 0;  // by so much the camera rises while it poses
    MORE_FIELDS(IKControlMoments, IKControl, characterAnimations, tempLocalPosY, testCameraPosy)

    Ref<Object> leftHandTransform, rightHandTransform, leftFootTransform, rightFootTransform, lookTargetTransform;
    Vec3 rightFootPos{0}, leftFootPos{0};
    Quat rightFootRot{1, 0, 0, 0}, leftFootRot{1, 0, 0, 0};
    float tempGunOriginLocalPosY = 0;  // the camera pivot's own height

private:
    void Created() override;
    void Enabled() override;
    void Pose(IK& ik) override;

    void ReadTargets();
    void OnFuelLoad();
    void OnFuelBreakHand();
    void ResetHeights();
    void SetHeights(float cameraLift);

    Ref<CharacterController> walker;
};

}  // namespace game
