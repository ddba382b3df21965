// One movement, sampled at even steps and compressed. It serves every skeleton with the same joints in the same order.
#pragma once

#include <functional>

#include <glm/gtc/type_precision.hpp>

#include "engine/animation/Skeleton.h"

namespace engine {

class AnimationClip {
public:
    static constexpr std::string_view assetType = "animation";

    /// Fills the joints' poses in their parents, which start at rest, and answers where the whole figure has got to.
    using Performer = std::function<JointPose(float seconds, std::span<JointPose> local)>;

    /// Asks from 0 to `seconds`, both included. What never moves is kept once.
    static AnimationClip Record(const Skeleton& skeleton, float seconds, bool loops, const Performer& perform,
                                float framesPerSecond = 30);

    float Length() const { return seconds; }

    /// `phase` counts in lengths of the clip, and may pass 1.
    void Sample(const Skeleton& skeleton, double phase, std::span<JointPose> local) const;
    /// How the figure moves between two phases, seen from where it stands at the first.
    JointPose RootMotion(const Skeleton& skeleton, double from, double to) const;

    void Encode(ByteWriter& writer) const { writer.Write(seconds, loops, frames, tracks, rotations, shifts, roots); }
    static AnimationClip Decode(ByteReader& reader);

private:
    /// Keys of one joint: one for each frame, or a single one with stride 0.
    struct Track {
        uint32_t rotation, rotationStride;
        uint32_t shift, shiftStride;
    };

    struct Between {
        uint32_t frame;
        float share;
    };

    Between FramesAround(double phase) const;
    JointPose RootAt(double phase) const;

    float seconds = 0;
    bool loops = false;
    uint32_t frames = 0;
    std::vector<Track> tracks;
    std::vector<glm::i16vec4> rotations;
    std::vector<Vec3> shifts;  // from the rest position
    std::vector<JointPose> roots;
};

}  // namespace engine
