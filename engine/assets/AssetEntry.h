// One load and its result: what all handles of an asset share. Private to this folder.
#pragma once

#include "engine/assets/Handle.h"

namespace engine {

/// Where an asset's bytes come from. Without `read` there is no such asset.
struct AssetSource {
    std::function<Bytes()> read;
    std::function<bool()> isHere = [] { return true; };
};

struct AssetEntry {
    enum class Step { Reading, Decoded, Prepared, Finished, Done };

    /// The part that a worker fills in.
    struct Decoding {
        std::once_flag once;
        std::function<Bytes()> read;
        std::shared_ptr<void> asset;
        std::string error;
        size_t size = 0;

        /// Whoever comes first does the work; a second caller waits for it.
        void Run(const AssetType& type);
    };

    struct Waiter {
        Life owner;
        std::function<void()> operation;
    };

    bool IsDone() const { return step == Step::Done; }

    const AssetType* type = nullptr;
    std::string key;
    Step step = Step::Reading;
    std::shared_ptr<Decoding> decoding;
    std::function<bool()> awaitedBytes;  // until they are here: whether they are
    std::vector<AnyHandle> needs;        // loads that it began itself and waits for
    std::vector<Waiter> waiters;
    int64_t firstFrame = 0;  // it does not arrive before this one
    bool isAtWork = false;   // inside its Prepare or Finish

    std::shared_ptr<void> asset;
    std::string error;
    size_t size = 0;  // bytes

    int references = 0;
    int64_t lastUsedFrame = 0;
    bool permanent = false;
};

}  // namespace engine
