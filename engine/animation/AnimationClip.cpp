#include "engine/animation/AnimationClip.h"

namespace engine {
namespace {

constexpr float Quantum = 32767;

glm::i16vec4 Pack(Quat rotation) { return glm::round(Vec4(rotation.x, rotation.y, rotation.z, rotation.w) * Quantum); }

Quat Unpack(glm::i16vec4 packed) { return Quat(packed.w, packed.x, packed.y, packed.z) / Quantum; }

/// Gives where the keys begin, and their stride.
template <class Key>
std::pair<uint32_t, uint32_t> Store(std::vector<Key>& all, const std::vector<Key>& keys) {
    const bool moves = std::ranges::count(keys, keys.front()) < std::ssize(keys);
    const uint32_t first = uint32_t(all.size());
    all.insert(all.end(), keys.begin(), moves ? keys.end() : keys.begin() + 1);
    return {first, moves};
}

}  // namespace

AnimationClip AnimationClip::Record(const Skeleton& skeleton, float seconds, bool loops, const Performer& perform,
                                    float framesPerSecond) {
    ASSERT(seconds > 0);
    AnimationClip clip;
    clip.seconds = seconds;
    clip.loops = loops;
    clip.frames = uint32_t(std::ceil(seconds * framesPerSecond)) + 1;

    const size_t count = skeleton.joints.size();
    std::vector<std::vector<glm::i16vec4>> rotations(count);
    std::vector<std::vector<Vec3>> shifts(count);
    std::vector<JointPose> local(count);
    for (uint32_t frame = 0; frame < clip.frames; ++frame) {
        std::ranges::transform(skeleton.joints, local.begin(), &Skeleton::Joint::rest);
        JointPose& root = clip.roots.emplace_back(perform(seconds * float(frame) / float(clip.frames - 1), local));
        root.position /= skeleton.size;
        for (size_t i = 0; i < count; ++i) {
            rotations[i].push_back(Pack(Normalise(local[i].rotation)));
            shifts[i].push_back((local[i].position - skeleton.joints[i].rest.position) / skeleton.size);
        }
    }
    for (size_t i = 0; i < count; ++i) {
        Track& track = clip.tracks.emplace_back();
        std::tie(track.rotation, track.rotationStride) = Store(clip.rotations, rotations[i]);
        std::tie(track.shift, track.shiftStride) = Store(clip.shifts, shifts[i]);
    }
    return clip;
}

AnimationClip AnimationClip::Decode(ByteReader& reader) {
    AnimationClip clip;
    reader.Read(clip.seconds, clip.loops, clip.frames, clip.tracks, clip.rotations, clip.shifts, clip.roots);
    return clip;
}

AnimationClip::Between AnimationClip::FramesAround(double phase) const {
    const double place = std::clamp(phase, 0.0, 1.0) * (frames - 1);
    const uint32_t frame = std::min(uint32_t(place), frames - 2);
    return {frame, float(place - frame)};
}

void AnimationClip::Sample(const Skeleton& skeleton, double phase, std::span<JointPose> local) const {
    ASSERT(tracks.size() == local.size(), "a clip and its skeleton have the same joints");
    const auto [frame, share] = FramesAround(loops ? phase - std::floor(phase) : phase);
    for (size_t i = 0; i < tracks.size(); ++i) {
        const Track& track = tracks[i];
        const auto key = [&](uint32_t at) {
            return JointPose{shifts[track.shift + at * track.shiftStride],
                             Unpack(rotations[track.rotation + at * track.rotationStride])};
        };
        local[i] = key(frame);
        Blend(local[i], key(frame + 1), share);
        local[i].position = skeleton.joints[i].rest.position + local[i].position * skeleton.size;
    }
}

JointPose AnimationClip::RootAt(double phase) const {
    const auto [frame, share] = FramesAround(phase);
    JointPose root = roots[frame];
    Blend(root, roots[frame + 1], share);
    return root;
}

JointPose AnimationClip::RootMotion(const Skeleton& skeleton, double from, double to) const {
    if (to < from) return RootMotion(skeleton, to, from).Inverse();
    JointPose motion;
    for (double lap = loops ? std::floor(from) : 0; lap <= (loops ? to : 0); ++lap)
        motion = motion * RootAt(from - lap).Inverse() * RootAt(to - lap);
    motion.position *= skeleton.size;
    return motion;
}

}  // namespace engine
