#include "engine/sound/Vorbis.h"

#include <ogg/ogg.h>
#include <sndfile.h>

#include <numeric>

namespace engine {
namespace {

// The library draws a stream's serial number from the clock, and so would make each bake differ from the last.
void ClearSerialNumber(Bytes& stream) {
    constexpr long SerialAt = 14, SerialSize = 4, SegmentsAt = 27;  // in a page; the count of segments stands before
    for (uint8_t* at = stream.data(); at < stream.data() + stream.size();) {
        uint8_t* body = at + SegmentsAt + at[SegmentsAt - 1];
        ogg_page page{at, body - at, body, std::accumulate(at + SegmentsAt, body, 0L)};
        std::fill_n(at + SerialAt, SerialSize, 0);
        ogg_page_checksum_set(&page);
        at = body + page.body_len;
    }
}

}  // namespace

// A sound file in memory, which either reads given bytes or appends to its own.
struct VorbisReader::File {
    ~File() { Close(); }

    void Open(int mode) {
        static SF_VIRTUAL_IO access{Length, Seek, Read, Write, Tell};
        static std::mutex opening;  // the library keeps the outcome of an opening in variables of its own
        const std::lock_guard lock(opening);
        handle = sf_open_virtual(&access, mode, &format, this);
        if (!handle) throw InputError("its sound cannot be opened: ", sf_strerror(nullptr));
    }
    void Close() {
        if (handle) sf_close(std::exchange(handle, nullptr));
    }

    static File& Of(void* self) { return *static_cast<File*>(self); }
    static sf_count_t Length(void* self) { return std::ssize(Of(self).bytes); }
    static sf_count_t Tell(void* self) { return Of(self).position; }
    static sf_count_t Seek(sf_count_t offset, int origin, void* self) {
        const sf_count_t from = origin == SEEK_END ? Length(self) : origin == SEEK_CUR ? Tell(self) : 0;
        return Of(self).position = std::clamp<sf_count_t>(from + offset, 0, Length(self));
    }
    static sf_count_t Read(void* to, sf_count_t wanted, void* self) {
        const sf_count_t count = std::min(wanted, Length(self) - Tell(self));
        std::copy_n(Of(self).bytes.begin() + Tell(self), count, static_cast<uint8_t*>(to));
        Of(self).position += count;
        return count;
    }
    static sf_count_t Write(const void* from, sf_count_t count, void* self) {
        File& file = Of(self);
        file.written.WriteRaw(from, size_t(count));
        file.bytes = file.written.bytes;
        file.position = Length(self);
        return count;
    }

    ByteSpan bytes;
    ByteWriter written;
    sf_count_t position = 0;
    SF_INFO format{};
    SNDFILE* handle = nullptr;
};

Bytes EncodeVorbis(std::span<const float> samples, int channels, int sampleRate) {
    VorbisReader::File file{
        .format = {.samplerate = sampleRate, .channels = channels, .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS}};
    file.Open(SFM_WRITE);
    double quality = 0.4;
    sf_command(file.handle, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    const size_t portion = 4096 * size_t(channels);  // the encoder puts what it is given on the stack
    for (size_t at = 0; at < samples.size(); at += portion) {
        const auto count = sf_count_t(std::min(portion, samples.size() - at));
        if (sf_write_float(file.handle, &samples[at], count) != count) throw InputError(sf_strerror(file.handle));
    }
    file.Close();
    ClearSerialNumber(file.written.bytes);
    return std::move(file.written.bytes);
}

VorbisReader::VorbisReader(ByteSpan bytes) : file(new File{.bytes = bytes}) { file->Open(SFM_READ); }

VorbisReader::~VorbisReader() = default;

int VorbisReader::Channels() const { return file->format.channels; }

int64_t VorbisReader::Frames() const { return file->format.frames; }

// The library misses a place on the file's last page by some hundred frames, so such a place is reached by reading.
void VorbisReader::Seek(int64_t frame) {
    constexpr int64_t LongestPage = 255 * 1024;
    const int64_t sure = std::clamp<int64_t>(Frames() - LongestPage, 0, frame);
    sf_seek(file->handle, sure, SEEK_SET);
    std::vector<float> passed(size_t((frame - sure) * Channels()));
    Read(passed);
}

void VorbisReader::Read(std::span<float> samples) {
    const sf_count_t count = sf_read_float(file->handle, samples.data(), std::ssize(samples));
    std::fill(samples.begin() + std::max<sf_count_t>(count, 0), samples.end(), 0.0f);
}

}  // namespace engine
