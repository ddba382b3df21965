// Reads what is stored of a player. Whatever makes no sense there costs only itself: it counts as never written.
#pragma once

#include "engine/object/Json.h"

namespace server {

struct StoredRead {
    bool isRecord = true;  // else all is lost
    std::string losses;    // paths and reasons; empty if all is well

    explicit operator bool() const { return losses.empty(); }
};

/// Gives false for what can't be read, and then leaves its path and reason in the reading.
using ReadJson = std::function<bool(engine::JsonValue json, engine::Reading& reading)>;
StoredRead ReadStored(std::string_view text, const ReadJson& read);

/// Null is no value either: the record keeps its default.
template <class T>
StoredRead ReadStored(std::string_view text, T& record) {
    return ReadStored(text, [&](engine::JsonValue json, engine::Reading& reading) {
        T fresh{};
        return engine::KindOf<T>().Read(&fresh, json, reading) && (record = std::move(fresh), true);
    });
}

}  // namespace server
