// What the assembly of trucks and of trailers have in common.
#pragma once

#include "engine/physics/Wheel.h"
#include "records/Record.h"

namespace game {
class TruckProperties;
}

namespace game::assembly {

inline constexpr float Suspension = 0.3f;  // m of travel, half of it used at rest
inline constexpr float AirDrag = 0.01f;

// The front grips less than the rest, so that too much steering only runs wide. At 0.95 to 1.05 rigs fold up.
inline constexpr float FrontSideGrip = 0.8f;
inline constexpr float RearSideGrip = 1.2f;

/// Throws InputError if the model has none of that name.
Object& Part(const Object& model, std::string_view name);

/// `hub` is where it rests in the mount's object while it carries so many kilograms.
Wheel& AddWheel(Object& mount, Vec3 hub, float load, float sideGrip);

// LightAssembly.cpp and CabAssembly.cpp. The model is still switched off.

void AddTruckLights(Object& model, bool isPlayers);
void AddTrailerLights(Object& model);
void AddCab(Object& model, bool isPlayers);
/// Once the truck has taken the parts of its visible model.
void FurnishCab(const TruckProperties& truck, const Object& visibleModel);

}  // namespace game::assembly
