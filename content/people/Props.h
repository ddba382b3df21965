// Things that people hold. Each lies in the axes of the hand, with its grip through the origin along z.
#pragma once

#include "content/kit/Mesh.h"

namespace content::people {

Mesh Spanner();
Mesh Shovel();
Mesh Clipboard();

}  // namespace content::people
