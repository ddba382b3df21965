// The bytes of one pack. On a computer they lie in a file; a browser fetches them piece by piece.
#pragma once

#include <filesystem>

#include "engine/assets/Bytes.h"

namespace engine {

/// Any thread may ask. Failures are InputErrors.
class PackBytes {
public:
    virtual ~PackBytes() = default;

    virtual uint64_t Size() const = 0;
    /// Whether a read would return at once. If not, the bytes are sent for.
    virtual bool AreHere(uint64_t offset, uint64_t size) const = 0;
    virtual Bytes Read(uint64_t offset, uint64_t size) const = 0;
    /// For what was read and turned out to be damaged: true if another read may be luckier.
    virtual bool Forget(uint64_t offset, uint64_t size) const = 0;

    using Opener = std::unique_ptr<PackBytes>(const std::filesystem::path&);
    /// This machine's way.
    static Opener OpenHere;
    /// Others may stand in front of it.
    static inline Opener* open = OpenHere;
};

}  // namespace engine
