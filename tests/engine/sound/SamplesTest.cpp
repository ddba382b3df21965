#include "engine/sound/Samples.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Samples, ComeBackExactlyEvenWhereTheyJumpFromLimitToLimit) {
    const std::vector<int16_t> samples{0, -32768, 32767, -32768, 32767, 32767, -32768, -32768, 0, 1, -1, 12345};
    for (int channels : {1, 2}) EXPECT_EQ(UnpackSamples(PackSamples(samples, channels), channels), samples);
    EXPECT_THROW(UnpackSamples(Bytes(3)), InputError);
}

}  // namespace
}  // namespace engine
