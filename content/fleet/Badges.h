// The makers' emblems: a frame with a figure of strokes in it, all invented.
#pragma once

#include <string>

#include "content/kit/Kit.h"

namespace content {

std::vector<std::string> Makers();
std::string ShownMakerName(std::string_view maker);  // in capitals

void AddBadge(Mesh& mesh, std::string_view maker, const Surface& surface, vec2 center, float size);
// Emblem over name, three metres wide, looking along +z: the showroom's wall sign.
Mesh BuildMakerSign(std::string_view maker);

}  // namespace content
