// Fingers and eyes on the map that is shown.
#pragma once

#include "game/map/MapSight.h"
#include "stories/Robot.h"

namespace stories {

/// A share of the view, from the side of the lists. They lie left, or right in a language that begins there.
Vec2 FromLists(Vec2 share);
game::MapSight MapEye();
/// Of a place's dot on the miniature world.
Vec3 PlaceOnMap(std::string_view placeId);
Vec2 PixelOnMap(Vec3 point);
bool IsInMapView(Vec3 point);

/// Until a view is shown and its camera rests.
Routine AwaitMap(Robot& robot);
Routine TouchMap(Vec3 point, float seconds = 0.05f);
/// Drags the map until that point stands there: 0..1 from the top left of the view.
Routine PanMap(Vec3 point, Vec2 share);
/// Brings a city into view and taps it, until that pop-up offers the journey.
Routine TapCity(Robot& robot, std::string city, std::string offer = "fastTravelPopup");
/// Two fingers in the middle of the view, which part to `ratio` times their distance.
Routine PinchMap(float ratio);

}  // namespace stories
