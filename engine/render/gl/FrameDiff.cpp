#include "engine/render/gl/FrameDiff.h"

#include <string_view>

namespace engine::gl {

void FrameDiff::Add(std::span<const std::byte> data) {
    if (differs || isPaused) return;
    const uint64_t hash = std::hash<std::string_view>()({reinterpret_cast<const char*>(data.data()), data.size()});
    const bool isKnown = repeated < known.size();
    if (!isKnown || known[repeated] != hash) {
        differs = isWhole || isKnown;
        known.resize(repeated);
        known.push_back(hash);
    }
    ++repeated;
}

bool FrameDiff::EndFrame() {
    const bool isSame = isWhole && !differs && repeated == known.size();
    known.resize(repeated);
    isWhole = !std::exchange(differs, false);
    repeated = 0;
    return !isSame;
}

}  // namespace engine::gl
