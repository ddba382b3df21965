// What a cell's scenes add to the lamps that its landscape draws. The templates are those of templates/Lights.cpp.
#pragma once

#include "content/world/cells/Zones.h"

namespace content::world {

/// Beams and halos of the floodlights below "Night", named in the lists of the cell's component.
void AddNightObjects(const Cell& cell, TemplateObject& root, TemplateComponent& grid);

/// A zone below each lamp that stands on a lot or by a road.
void AddLightZones(const Cell& cell, TemplateObject& parent);

}  // namespace content::world
