// Finished packs by the fingerprint of what they were made from, shared by all checkouts of one user.
#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>

namespace content {

/// Digests of the content of sources; each is read once.
class SourceDigests {
public:
    explicit SourceDigests(std::filesystem::path sourceFolder) : sourceFolder(std::move(sourceFolder)) {}

    /// Of a file, or of a folder with all below it. Throws InputError if there is neither.
    const std::string& Of(const std::string& source);

private:
    std::filesystem::path sourceFolder;
    std::map<std::string, std::string> known;
};

/// In hexadecimal digits.
std::string Digest(std::string_view content);

/// Keeps other processes from baking the same pack. The system lets go of it when the process dies.
class BakingLock {
public:
    enum class Patience { Wait, GiveUp };

    BakingLock(const std::filesystem::path& cachedPack, Patience patience);
    ~BakingLock();
    BakingLock(const BakingLock&) = delete;

    bool IsHeld() const { return held; }

private:
    int descriptor;
    bool held;
};

/// Makes a cached pack appear at a place of the build, and notes that it is in use.
void LinkPack(const std::filesystem::path& cachedPack, const std::filesystem::path& place);

/// Removes what has not been used for a month, and the longest unused beyond so many bytes.
void PruneCache(const std::filesystem::path& cacheFolder, uintmax_t mostBytes);

}  // namespace content
