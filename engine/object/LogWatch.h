// Reads along in the log without taking anything out of it.
#pragma once

#include "engine/object/Log.h"

namespace engine {

/// Keeps the warnings and errors of all threads for as long as it lives.
class LogWatch {
public:
    struct Line {
        LogLevel level;
        std::string text;
    };

    LogWatch();
    ~LogWatch();
    LogWatch(const LogWatch&) = delete;

    /// Those since the last call.
    std::vector<Line> Take();

private:
    friend class Log;
    std::vector<Line> lines;
};

}  // namespace engine
