// A piece of sound as an asset: short ones lie in memory as samples, long ones stay compressed and are streamed.
#pragma once

#include "engine/sound/mixing/Recording.h"

namespace engine {

/// -1..1 as sixteen bits.
std::vector<int16_t> ToShorts(std::span<const float> samples);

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

    std::shared_ptr<const Recording> recording;
};

}  // namespace engine
