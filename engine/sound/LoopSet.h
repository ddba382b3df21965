// Loops of one machine at several speeds, as an asset.
#pragma once

#include "engine/sound/mixing/Recording.h"

namespace engine {

class LoopSet {
public:
    static constexpr std::string_view assetType = "loops";

    /// Throws InputError unless there are loops both on and off load.
    explicit LoopSet(std::vector<Loop> layers, Whines whines = {});

    void Encode(ByteWriter& writer) const;
    static LoopSet Decode(ByteReader& reader);

    std::shared_ptr<const Loops> loops;
};

}  // namespace engine
