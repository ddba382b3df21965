#include "content/people/figure/Rig.h"

#include <algorithm>

namespace content::people {
namespace {

struct BoneRow {
    std::string_view name;
    Bone parent;
    vec3 place;  // as modelled
};

std::vector<BoneRow> BonesOf(const Form& form) {
    return {{"Hips", Hips, {0, 0.950f, 0}},
            {"Spine", Hips, {0, 1.050f, -0.010f}},
            {"Chest", Spine, {0, 1.195f, -0.020f}},
            {"Neck", Chest, {0, 1.470f, -0.022f}},
            {"Head", Neck, {0, 1.550f, -0.006f}},
            {"Lids", Head, Form::eyes + form.EyeCentre() * vec3(0, 1, 1) * form.headSize},
            {"Collar", Chest, {0.028f, 1.410f, -0.004f}},
            {"UpperArm", Collar, form.shoulder},
            {"Forearm", UpperArm, form.elbow},
            {"Hand", Forearm, form.wrist},
            {"Index", Hand, form.FromHand({0.082f, 0, 0.0295f})},
            {"IndexTip", Index, form.FromHand({0.117f, -0.004f, 0.031f})},
            {"Fingers", Hand, form.FromHand({0.083f, 0, -0.009f})},
            {"FingerTips", Fingers, form.FromHand({0.118f, -0.004f, -0.010f})},
            {"Thumb", Hand, form.FromHand({0.022f, -0.004f, 0.028f})},
            {"ThumbTip", Thumb, form.FromHand({0.060f, -0.010f, 0.056f})},
            {"Thigh", Hips, form.hip},
            {"Shin", Thigh, form.knee},
            {"Foot", Shin, form.ankle},
            {"Toes", Foot, form.toes}};
}

void AddJoint(Skeleton& skeleton, const BoneRow& row, Bone bone, Side side) {
    const bool ofArm = bone >= UpperArm && bone <= ThumbTip;
    Skeleton::Joint joint{Concat(bone <= Lids ? "" : side == Right ? "Right" : "Left", row.name)};
    joint.parent = bone == Hips ? -1 : JointOf(row.parent, side);
    joint.bind = {OnSide(side, row.place) * skeleton.size,
                  glm::angleAxis(ofArm ? SignOf(side) * ArmAngle : 0, Axis::Forward)};
    const JointPose parent = bone == Hips ? JointPose() : skeleton.joints[size_t(joint.parent)].bind;
    joint.rest.position = (parent.Inverse() * joint.bind).position;
    skeleton.joints.push_back(joint);
}

// Hands a point's whole weight down the skeleton: each bone passes on a share of what it has.
class Weigher {
public:
    Weigher(const Form& form, vec3 position)
        : form(form), p(Folded(position)), side(position.x < 0 ? Left : Right), x(position.x) {
        shares[Hips] = 1;
        WeighArm();
        WeighLegs();
        WeighBack();
    }

    SkinWeights Largest() {
        SkinWeights weights;
        vec4 largest;
        for (int i = 0; i < 4; i++) {
            const auto found = std::ranges::max_element(shares);
            weights.joints[i] = uint8_t(found - shares.begin());
            largest[i] = std::exchange(*found, 0.f);
        }
        weights.weights = glm::floor(largest * (255 / glm::dot(largest, vec4(1))));
        weights.weights[0] = uint8_t(255 - weights.weights[1] - weights.weights[2] - weights.weights[3]);
        return weights;
    }

private:
    void Pass(Bone from, Bone to, float share, Side of) {
        const float passed = shares[size_t(JointOf(from, of))] * share;
        shares[size_t(JointOf(from, of))] -= passed;
        shares[size_t(JointOf(to, of))] += passed;
    }
    void Pass(Bone from, Bone to, float share) { Pass(from, to, share, side); }

    void WeighArm() {
        const float pastElbow = glm::dot(p - form.elbow, DownTheArm);
        const bool isFarOut = pastElbow > -0.05f && p.x > form.elbow.x - 0.07f;
        const float belowHead = Smooth(1.53f, 1.49f, p.y);
        Pass(Hips, UpperArm, isFarOut ? 1 : belowHead * Smooth(-0.040f, 0.030f, form.Torso(p) - form.Arm(p)));
        Pass(UpperArm, Forearm, Smooth(-0.045f, 0.045f, pastElbow));
        Pass(Forearm, Hand, Smooth(-0.022f, 0.022f, glm::dot(p - form.wrist, DownTheArm)));

        const vec3 inHand = form.ToHand(p);
        const float nearerThumb = std::min(Form::Palm(inHand), Form::Finger(inHand, 0)) - Form::Thumb(inHand);
        Pass(Hand, Thumb, Smooth(-0.006f, 0.006f, nearerThumb) * Smooth(0.016f, 0.036f, inHand.x));
        Pass(Thumb, ThumbTip, Smooth(0.052f, 0.068f, inHand.x));
        Pass(Hand, Fingers, Smooth(0.074f, 0.094f, inHand.x));
        Pass(Fingers, Index, Smooth(0.019f, 0.021f, inHand.z - 0.02f * std::max(0.f, inHand.x - 0.08f)));
        Pass(Fingers, FingerTips, Smooth(0.110f, 0.124f, inHand.x));
        Pass(Index, IndexTip, Smooth(0.110f, 0.124f, inHand.x));
    }

    void WeighLegs() {
        const float legs = shares[Hips] * Smooth(0.06f, -0.06f, p.y - (0.862f + 0.55f * p.x + 0.15f * p.z));
        shares[Hips] -= legs;
        for (Side leg : BothSides) {
            shares[size_t(JointOf(Thigh, leg))] = legs * Smooth(-0.018f, 0.018f, x * SignOf(leg));
            Pass(Thigh, Shin, Smooth(0.05f, -0.05f, p.y - form.knee.y), leg);
            Pass(Shin, Foot, Smooth(0.045f, -0.005f, p.y - form.ankle.y), leg);
            Pass(Foot, Toes, Smooth(-0.025f, 0.025f, p.z - form.toes.z), leg);
        }
    }

    void WeighBack() {
        Pass(Hips, Spine, Smooth(-0.065f, 0.065f, p.y - 1.045f));
        Pass(Spine, Chest, Smooth(-0.070f, 0.070f, p.y - 1.190f));
        Pass(Chest, Neck, Smooth(-0.030f, 0.030f, p.y - 1.478f));
        Pass(Neck, Head, Smooth(-0.022f, 0.022f, p.y - 1.530f + 0.55f * p.z));
        Pass(Chest, Collar, 0.85f * Smooth(0.045f, 0.140f, p.x) * Smooth(1.28f, 1.40f, p.y));
    }

    const Form& form;
    vec3 p;
    Side side;
    float x;
    std::array<float, JointCount> shares{};
};

// By dual quaternions, with which a rolled wrist keeps its thickness.
JointPose Blended(std::span<const JointPose> moves, const SkinWeights& weights) {
    Quat turn(0, 0, 0, 0), shift(0, 0, 0, 0);
    for (int i = 0; i < 4; i++) {
        const JointPose& move = moves[weights.joints[i]];
        const float sign = glm::dot(move.rotation, moves[weights.joints[0]].rotation) < 0 ? -1 : 1;
        const Quat share = move.rotation * (sign * float(weights.weights[i]));
        turn += share;
        shift += Quat(0, move.position) * share;
    }
    const Quat position = shift * glm::inverse(turn);
    return {{position.x, position.y, position.z}, glm::normalize(turn)};
}

}  // namespace

Skeleton BuildSkeleton(const Person& person) {
    const Form form(person);
    const std::vector<BoneRow> bones = BonesOf(form);
    Skeleton skeleton{.chest = Chest, .neck = Neck, .head = Head, .size = form.scale};
    for (Side side : BothSides) {
        for (int bone = side == Right ? Hips : Collar; bone <= Toes; bone++)
            AddJoint(skeleton, bones[size_t(bone)], Bone(bone), side);
        const int leg = JointOf(Thigh, side), arm = JointOf(UpperArm, side);
        skeleton.limbs[size_t(side == Right ? IKGoal::RightFoot : IKGoal::LeftFoot)] = {leg, leg + 1, leg + 2};
        skeleton.limbs[size_t(side == Right ? IKGoal::RightHand : IKGoal::LeftHand)] = {
            arm, arm + 1, arm + 2, OnSide(side, {0.4f, -0.5f, -0.8f}), 0.55f};
    }
    return skeleton;
}

SkinWeights WeightsAt(const Form& form, vec3 position) { return Weigher(form, position / form.scale).Largest(); }

SkinWeights LidWeights(float share) {
    const auto ofLids = uint8_t(std::round(Clamp01(share) * 255));
    return {.joints = {Head, Lids, 0, 0}, .weights = {255 - ofLids, ofLids, 0, 0}};
}

JointPoses JointsOf(const Skeleton& skeleton, JointPoses planned) {
    planned[Hips].position *= skeleton.size;
    for (size_t joint = Spine; joint < planned.size(); joint++)
        planned[joint].position = skeleton.joints[joint].rest.position;
    JointPoses inFigure;
    skeleton.ToFigure(planned, inFigure);
    return inFigure;
}

Mesh Posed(Mesh figure, const Person& person, const JointPoses& planned) {
    const Form form(person);
    const Skeleton skeleton = BuildSkeleton(person);
    JointPoses moves = JointsOf(skeleton, planned);
    for (size_t joint = 0; joint < moves.size(); joint++)
        moves[joint] = moves[joint] * skeleton.joints[joint].bind.Inverse();
    for (MeshPoint& point : figure.vertices) {
        const JointPose move = Blended(moves, WeightsAt(form, point.position));
        point.position = move.position + move.rotation * point.position;
        point.normal = move.rotation * point.normal;
    }
    return figure;
}

}  // namespace content::people
