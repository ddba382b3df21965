// What the spawn service hands to each of its workers.
#pragma once

#include "engine/object/Routine.h"
#include "records/Record.h"

namespace game {

class SpawnCustomizeHelper;
class SpawnHelper;
class SpawnManager;

struct SpawnWorker {
    SpawnManager& spawnManager;
    SpawnHelper& spawnHelper;
    SpawnCustomizeHelper& spawnCustomizeHelper;
};

}  // namespace game
