// The pictures by which a closed trailer tells what it carries.
#pragma once

#include "content/kit/Kit.h"

namespace content {

enum class Emblem { None, Ham, Shirt, Bolt, Bottle, Chair, Granules, Cow, Drop, Flame, Wheat, Wall, Frost, Olive };

// A figure of `ink` on a disc of `ground`.
void AddEmblem(Mesh& mesh, Emblem emblem, const Look& ground, const Look& ink, const Surface& surface, vec2 center,
               float radius);

}  // namespace content
