// Each cloud function has a wrapper whose Run sends it and returns at once. The outcome comes as events.
#pragma once

#include <functional>
#include <string>

#include "records/Record.h"

#define WRAPPER(Name, ...)            \
    struct Name {                     \
        static void Run(__VA_ARGS__); \
    }

namespace game {

/// For a request that can't even be built: closes the busy overlay and tells of it like a refusal by the backend.
void RefuseLocally(const char* whatIsMissing);

}  // namespace game
