// A device that lacks a part of the world, and what keeps it from coming.
#pragma once

#include "engine/device/kits/Kits.h"
#include "records/Values.h"

namespace stories {

/// Of that cell. It comes when somebody wants to go there.
void LoseLand(records::SerializeVector2Int cell);
/// For what brings the world. The backend goes on.
void CutNetwork(engine::PackTrouble trouble);
void MendNetwork();

}  // namespace stories
