// Finished packs by the fingerprint of what they were made from, shared by all checkouts of one user.
#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace content {

/// Digests of the content of sources; each is read once.
class SourceDigests {
public:
    explicit SourceDigests(std::filesystem::path sourceFolder) : sourceFolder(std::move(sourceFolder)) {}

    /// Of files and folders, and of all that they lead to. Throws InputError if one of them is missing.
    std::string Of(const std::vector<std::string>& sources);

private:
    struct Source {
        std::string digest;
        std::vector<std::string> leadsTo;  // what lies in a folder; what code includes, and the bodies of that
    };

    const Source& Read(const std::string& path);
    std::vector<std::string> CodeBehind(std::string_view code) const;

    std::filesystem::path sourceFolder;
    std::map<std::string, Source> known;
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
