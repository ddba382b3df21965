#include "engine/sound/AudioClip.h"

#include "engine/sound/Samples.h"
#include "engine/sound/mixing/Vorbis.h"

namespace engine {
namespace {

// Compression puts a faint edge on both ends of a sound, so a ring is packed with some of itself before and after.
constexpr int64_t RingMargin = 4096;  // frames

bool IsSound(const Recording& recording) {
    if (recording.channels < 1 || recording.channels > 2) return false;
    if (recording.sampleRate < 1 || recording.frames < 1 || recording.rounds < 1 || recording.lead < 0) return false;
    if (!recording.IsStreamed()) return std::ssize(recording.samples) == recording.frames * recording.channels;
    const VorbisReader reader(recording.compressed);
    return reader.Channels() == recording.channels && reader.Frames() >= recording.lead + recording.frames;
}

AudioClip Checked(Recording recording) {
    if (!IsSound(recording)) throw InputError("its sound is empty or has a wrong form");
    return {std::make_shared<const Recording>(std::move(recording))};
}

}  // namespace

std::vector<int16_t> ToShorts(std::span<const float> samples) {
    std::vector<int16_t> shorts(samples.size());
    std::ranges::transform(samples, shorts.begin(), [](float sample) {
        return int16_t(std::lrint(std::clamp(sample, -1.0f, 1.0f) / ShortToFloat));
    });
    return shorts;
}

AudioClip AudioClip::Whole(std::span<const float> samples, int channels, int sampleRate) {
    return Checked({sampleRate, channels, std::ssize(samples) / channels, 1, 0, ToShorts(samples)});
}

AudioClip AudioClip::Streamed(std::span<const float> ring, int channels, int sampleRate, int rounds) {
    const int64_t frames = std::ssize(ring) / channels, margin = std::min(RingMargin, frames);
    std::vector<float> padded(ring.end() - margin * channels, ring.end());
    padded.insert(padded.end(), ring.begin(), ring.end());
    padded.insert(padded.end(), ring.begin(), ring.begin() + margin * channels);
    return Checked({sampleRate, channels, frames, rounds, margin, {}, EncodeVorbis(padded, channels, sampleRate)});
}

void AudioClip::Encode(ByteWriter& writer) const {
    const auto& [sampleRate, channels, frames, rounds, lead, samples, compressed] = *recording;
    writer.Write(sampleRate, channels, frames, rounds, lead, PackSamples(samples, channels), compressed);
}

AudioClip AudioClip::Decode(ByteReader& reader) {
    Recording recording;
    auto& [sampleRate, channels, frames, rounds, lead, samples, compressed] = recording;
    Bytes packed;
    reader.Read(sampleRate, channels, frames, rounds, lead, packed, compressed);
    samples = UnpackSamples(packed, channels);
    return Checked(std::move(recording));
}

}  // namespace engine
