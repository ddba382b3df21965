// What the stories of a drive share: the ways into one, and short cuts to its places.
#pragma once

#include "engine/object/Object.h"
#include "stories/Story.h"

namespace game {
class MTC_CarControllerV3;
}

namespace stories {

/// Ends on foot, beside the truck.
Routine WalkInFreeDrive(Robot& robot);
/// Both end in the cab, with the engine running.
Routine ContinueCareer(Robot& robot);
Routine SetOffInFreeDrive(Robot& robot);
/// Through the pause.
Routine BackToMenu(Robot& robot);

game::MTC_CarControllerV3& Truck();
/// In the tank.
float Litres();
bool IsLit(Robot& robot, const Target& control);
/// The nearest live object with that tag.
Object& Nearest(std::string_view tag);

// By driving alone.

/// To the nearest place with that tag in this cell, until the screen shows that.
Routine PullInAt(Robot& robot, std::string tag, Target shown);
/// The truck's next light is in sight, and red.
bool IsBeforeRedLight();
/// On the way, and past the next light while it is red. Ends with the ticket on the screen.
Routine RunRedLight(Robot& robot);
/// From the ship's deck in Dover or Calais to the other quay. No load goes further by sea.
Routine CrossTheChannel(Robot& robot);

/// Spares the story the miles: stands the rig so many metres before the place, facing its way, on empty roads.
Routine PutRigBefore(Robot& robot, Vec3 place, Quat way, float metres);
/// Straight on at a walking pace.
Routine RollUntil(Robot& robot, Target what, std::function<bool()> holds, float kmh = 12);
/// From so many metres before the place, until the screen shows that, and then to a halt.
Routine RollInto(Robot& robot, const Object& place, Target shown, float metres = 22);
/// Of truck and trailer, at once.
void SetSpeed(float kmh);
/// The one near Venice.
Routine JumpToThePatrolCar(Robot& robot);
Routine PassCheck(Robot& robot, const Object& car, float kmh);
Routine Halt(Robot& robot);
Routine GetOut(Robot& robot);

}  // namespace stories
