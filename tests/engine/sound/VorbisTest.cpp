#include "engine/sound/mixing/Vorbis.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Vorbis, TheSameSoundGivesTheSameBytes) {
    std::vector<float> tone(100'000);
    for (size_t i = 0; i < tone.size(); ++i) tone[i] = 0.5f * std::sin(float(i) * 0.06f);
    const Bytes encoded = EncodeVorbis(tone, 1, 44100);
    EXPECT_TRUE(encoded == EncodeVorbis(tone, 1, 44100));
    EXPECT_EQ(VorbisReader(encoded).Frames(), std::ssize(tone));
}

}  // namespace
}  // namespace engine
