// The places in which the menu shows a truck. Each has its floor at y = 0, and the truck looks along +z.
#pragma once

#include "content/kit/Kit.h"

namespace content {

inline constexpr vec3 HallSize{40, 8.5f, 40};

Model BuildShowroom();
Model BuildWorkshop();  // where the company's own trucks stand
Model BuildOfferStage();
Model BuildTrailerStage();  // where the pictures of the mission lists are taken
Model BuildMenuYard();

void AddToolChest(Mesh& mesh, const mat4& place);
void AddTyreRack(Mesh& mesh, const mat4& place);
void AddSpot(Model& parent, vec3 from, vec3 to, const LampSettings& lamp);

}  // namespace content
