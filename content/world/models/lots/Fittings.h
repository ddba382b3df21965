// The parts that the buildings, machines and vehicles of the lots are put together from.
//
//   Halls.cpp     halls with loading docks, offices, huts
//   Works.cpp     tanks, silos, conveyors, cranes: what tells one trade from another
//   Goods.cpp     what waits to be loaded. Stock is 2.5 m wide and 12 m long, so that one kind can stand for another
//   Yard.cpp      fences, lights and gates
//   Services.cpp  filling station, shop, motel, police
//   Harbour.cpp   ships, and what stands on a quay
//   Vehicles.cpp  parked cars and lorries
//   Machines.cpp  what lifts and digs
#pragma once

#include "content/world/models/Prop.h"

namespace content::world {

inline const Look Footing{Hex(0x9A978E), Made::Wall}, RoofSheet{Hex(0x596066), Made::Matt};
inline const Look Planks{Hex(0xB8935C), Made::Matt}, Brickwork{Hex(0x8A4A34), Made::Wall};
inline const Look Soot{Hex(0x101214), Made::Rubber}, OffWhite{Hex(0xC9CBC8), Made::Matt};
inline const Look Lettered{Hex(0xF6E8C8), Made::LampSign}, OrangeLight{Hex(0xE2571E), Made::LampSign};

inline constexpr Vec3 Ahead{0, 0, 1};
inline constexpr Vec3 AllRound[] = {{0, 0, 1}, {1, 0, 0}, {0, 0, -1}, {-1, 0, 0}};
inline constexpr float Hands[] = {-1, 1};

inline Look Toned(const Look& look, float factor) { return {look.color * factor, look.made}; }

/// Upright grooves and lying joints on a front, given by its middle. They show only from near by.
void Ribs(Prop& prop, const Look& look, Vec3 middle, Vec2 size, Vec3 outwards, float pitch);
void Slats(Prop& prop, const Look& look, Vec3 middle, Vec2 size, Vec3 outwards, float pitch);
/// Solid walls of ribbed sheet on a concrete footing.
void Shed(Prop& prop, const Look& look, Vec3 foot, Vec3 size);
/// Panes in a row, some of which are lit at night.
void Glazing(Prop& prop, Vec3 middle, Vec2 size, Vec3 outwards = Ahead, float pitch = 1.5f);
/// These three look along z; doors are given by the middle of their sill.
void RollerDoor(Prop& prop, Vec3 sill, Vec2 size);
void SideDoor(Prop& prop, const Look& look, Vec3 sill);
void Ladder(Prop& prop, Vec3 foot, float height);
void WallLamp(Prop& prop, Vec3 position);
void Railing(Prop& prop, const Look& look, const Line3& floor);
/// A lattice girder of square section.
void Truss(Prop& prop, const Look& look, Vec3 from, Vec3 to, float width);
/// A yellow and black post that keeps vehicles off a corner.
void GuardPost(Prop& prop, Vec3 foot);
/// A tank with domed ends that lies along z.
void Drum(Prop& prop, const Look& look, Vec3 middle, float radius, float length);
/// Two wheels; `track` is measured between their middles.
void Axle(Prop& prop, float z, float radius, float track, float width = 0.24f, const Look& rim = Galvanised);
/// The soft shade below something of this size.
void Shade(Prop& prop, Vec3 foot, Vec2 size);
/// Another prop as a part of this one, at the same detail.
void Include(Prop& prop, std::string_view name, Vec3 foot, float yaw = 0);
/// Gives what was built since `first` a colour of its own in place of the placed thing's first one.
void Repaint(Prop& prop, size_t first, uint32_t colour);
/// Walls see less of the sky towards their foot.
void DarkenFeet(Prop& prop);

PropRecipes HallProps();
PropRecipes TradeProps();
PropRecipes GoodsProps();
PropRecipes YardProps();
PropRecipes ServiceProps();
PropRecipes HarbourProps();
PropRecipes VehicleProps();
PropRecipes MachineProps();

}  // namespace content::world
