// Compresses sound and reads it again, in memory. Failures are InputErrors.
#pragma once

#include "engine/assets/Bytes.h"

namespace engine {

Bytes EncodeVorbis(std::span<const float> samples, int channels, int sampleRate);

class VorbisReader {
public:
    /// The bytes must outlive it.
    explicit VorbisReader(ByteSpan bytes);
    ~VorbisReader();

    int Channels() const;
    int64_t Frames() const;
    void Seek(int64_t frame);
    /// What cannot be read is silence.
    void Read(std::span<float> samples);

private:
    struct File;
    std::unique_ptr<File> file;
};

}  // namespace engine
