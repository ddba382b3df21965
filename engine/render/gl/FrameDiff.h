// Tells whether a frame looks like the one before: then the graphics chip has been told the same for both.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace engine::gl {

/// Whoever speaks to the chip adds what it uploads, sets and binds. Behind its first difference a frame is not
/// compared, so what moves costs next to nothing.
class FrameDiff {
public:
    static void Add(std::span<const std::byte> data);
    static void Add(const auto& value) { Add(std::as_bytes(std::span(&value, 1))); }
    /// Ends a frame, and tells whether it differs from the one before. Nothing is compared before the first call.
    static bool EndFrame();

    /// While one lives, the chip is told what shows nowhere.
    struct Pause {
        Pause() { isPaused = true; }
        ~Pause() { isPaused = false; }
    };

private:
    static inline std::vector<uint64_t> known;  // hashes of what the frame before was told
    static inline size_t repeated = 0;          // how many of them have come again
    static inline bool isWhole = false;         // they reach to that frame's end
    static inline bool differs = true;
    static inline bool isPaused = false;
};

}  // namespace engine::gl
