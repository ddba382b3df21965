#include "engine/animation/Skeleton.h"

namespace engine {

void Blend(JointPose& pose, const JointPose& other, float share) {
    const float side = glm::dot(pose.rotation, other.rotation) < 0 ? -1 : 1;
    pose.position += (other.position - pose.position) * share;
    pose.rotation = glm::normalize(pose.rotation * (1 - share) + other.rotation * (side * share));
}

int Skeleton::Find(std::string_view name) const {
    const auto joint = std::ranges::find(joints, name, &Joint::name);
    return joint != joints.end() ? int(joint - joints.begin()) : -1;
}

bool Skeleton::IsOrIsBelow(int joint, int ancestor) const {
    return joint >= 0 && (joint == ancestor || IsOrIsBelow(joints[joint].parent, ancestor));
}

void Skeleton::ToFigure(std::span<const JointPose> local, std::span<JointPose> inFigure, size_t first) const {
    for (size_t i = first; i < joints.size(); ++i)
        inFigure[i] = joints[i].parent < 0 ? local[i] : inFigure[joints[i].parent] * local[i];
}

void Skeleton::Encode(ByteWriter& writer) const {
    writer.Write(limbs, chest, neck, head, size, uint32_t(joints.size()));
    for (const Joint& joint : joints) writer.Write(joint.name, joint.parent, joint.rest, joint.bind);
}

Skeleton Skeleton::Decode(ByteReader& reader) {
    Skeleton skeleton;
    reader.Read(skeleton.limbs, skeleton.chest, skeleton.neck, skeleton.head, skeleton.size);
    for (uint32_t i = 0, count = reader.Get<uint32_t>(); i < count; ++i) {
        Joint& joint = skeleton.joints.emplace_back();
        reader.Read(joint.name, joint.parent, joint.rest, joint.bind);
        if (joint.parent >= int(i)) throw InputError("the joint ", joint.name, " comes before its parent");
    }
    return skeleton;
}

}  // namespace engine
