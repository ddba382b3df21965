// A piece of sound as an asset: short ones lie in memory as samples, long ones stay compressed and are streamed.
#pragma once

#include "engine/assets/Bytes.h"
#include "engine/sound/Feed.h"

namespace engine {

/// Never changes once made, so the device's thread may go on reading it after the clip has been released.
struct Recording {
    bool IsStreamed() const { return !compressed.empty(); }

    int sampleRate = 44100;
    int channels = 1;    // only one channel can be placed in space
    int64_t frames = 0;  // of one round
    int rounds = 1;      // a ring may be played several times over, as one long clip that fades out
    int64_t lead = 0;    // frames of the compressed sound that come before the first real one
    std::vector<int16_t> samples;
    Bytes compressed;
};

/// -1..1 as sixteen bits.
std::vector<int16_t> ToShorts(std::span<const float> samples);
inline constexpr float ShortToFloat = 1.0f / 32767;

class AudioClip {
public:
    static constexpr std::string_view assetType = "clip";

    /// The channels take turns in `samples`.
    static AudioClip Whole(std::span<const float> samples, int channels, int sampleRate);
    /// For a ring: sound whose end leads into its start without a seam.
    static AudioClip Streamed(std::span<const float> ring, int channels, int sampleRate, int rounds = 1);

    void Encode(ByteWriter& writer) const;
    static AudioClip Decode(ByteReader& reader);

    /// Exact, with all rounds.
    double Seconds() const { return double(recording->frames) * recording->rounds / recording->sampleRate; }
    size_t MemorySize() const { return recording->samples.size() * sizeof(int16_t) + recording->compressed.size(); }
    std::unique_ptr<Feed> Open(double fromSeconds = 0, bool loop = false) const;

    std::shared_ptr<const Recording> recording;
};

}  // namespace engine
