// Walls whose windows, shutters and stones the shader draws, so that a house costs a few dozen triangles.
#pragma once

#include "content/world/models/Prop.h"
#include "engine/render/Facades.h"

namespace content::world {

using engine::Masonry;
using engine::Opening;

constexpr Vec3 Compass[] = {{0, 0, 1}, {1, 0, 0}, {0, 0, -1}, {-1, 0, 0}};
constexpr float Hands[] = {-1, 1};

constexpr Vec2 Windowless{0};  // as a pitch

struct Walling {
    Opening opening = Opening::Casement;
    Vec2 pitch{2.7f, 3.1f};  // the width of a window's field and the height of a storey
    Vec3 colour{1};          // times the placed thing's paint
    Made made = Made::Facade;
};

/// One wall, by the middle of its foot.
void AddWall(Prop& prop, const Walling& walling, Vec3 foot, Vec2 size, Vec3 outwards = {0, 0, 1});
/// Four of them.
void AddStoreys(Prop& prop, const Walling& walling, Vec3 foot, Vec3 size);
/// Walls from one ring up to the next. Rings run clockwise seen from above, and have equally many corners.
void AddShaft(Prop& prop, const Walling& walling, const Line3& lower, const Line3& upper);
/// A level ring that has a flat side towards z when it is not turned; `radii` reach to the middles of its sides.
Line3 Ring(Vec3 middle, Vec2 radii, int corners, float turn = 0);
/// Closes a ring, which need not be level.
void AddLid(Prop& prop, const Look& look, const Line3& ring);
/// An outline (x, y) standing upright, as thick as `depth` behind its foot.
void AddProfile(Prop& prop, const Look& look, const Line2& outline, Vec3 foot, float depth);
/// A band that juts out round a building: its face, its underside and its top.
void AddCornice(Prop& prop, const Look& look, Vec3 foot, Vec3 size);
/// A small disc, of eight corners.
void AddRound(Prop& prop, const Look& look, Vec3 middle, float radius, Vec3 outwards = {0, 0, 1});
/// What stands against a wall: its front and its sides.
void AddRelief(Prop& prop, const Look& look, Vec3 foot, Vec3 size);
/// Likewise with a top on which one can look down.
void AddLedge(Prop& prop, const Look& look, Vec3 foot, Vec3 size);
/// Cloth between the middles of two level edges: stripes of two colours in turn, and a flap along the lower edge.
void AddAwning(Prop& prop, const std::array<Look, 2>& cloths, int stripes, Vec3 upper, Vec3 lower, float width);

/// Gives the walls that have none yet their masonry, and their light at night.
void Clad(Prop& prop, Masonry masonry, bool floodlit = false);

PropRecipes OfficeProps();
PropRecipes ShopProps();
PropRecipes GardenProps();

}  // namespace content::world
