// The goods train that passes the level crossings.
#pragma once

#include "content/world/models/Prop.h"

namespace content::world {

/// Its nose is at z = 0 and it runs towards -z; y = 0 is the foot of the rails.
Prop GoodsTrain();

}  // namespace content::world
