// What stories about other things need of the missions.
#pragma once

#include "records/player/MissionOffers.h"
#include "stories/Robot.h"

namespace stories {

/// From the hub to a list: "QuickMissionBtn", "CareerBtn". At a device's first career list it hears the manager out.
Routine OpenMissions(Robot& robot, std::string mode);
/// From the career list, with the load that is lit: by road, also if it waits in another city.
Routine SetOffForLoad(Robot& robot);
/// The same from the hub.
Routine BeginCareer(Robot& robot);
/// In a shown list of offers, the row of the shortest that doesn't lead to that city.
std::string ShortestOffer(const Robot& robot, std::string rows, std::string distance, std::string_view notTo = {});
bool CrossesBorder(const game::MissionData& offer);
/// Until the loading screen has lifted from a drive.
Routine AwaitDrive(Robot& robot);
/// By the pause. Only who gives up a quick mission is asked.
Routine PauseAndLeave(Robot& robot);
/// The same, until the hub is back.
Routine LeaveDrive(Robot& robot);
/// By the button, without the walk.
Routine GetIn(Robot& robot);
/// With the trailer on the hitch, to the result screen, also by ferry. `parking` is the card to tap, if the game asks.
Routine Deliver(Robot& robot, std::string parking = "skipParkingButton");
/// Until all of the slip is there. After a device's first delivery it hears the manager out.
Routine ReadSlip(Robot& robot);
/// Takes the pay, and stands in the hub.
Routine AcceptPay(Robot& robot);
/// From the hub, with a mission under way: by asking for another one.
Routine ContinueMission(Robot& robot);
/// From the hub, in the city where the truck stands.
Routine BeginFreeDrive(Robot& robot);

}  // namespace stories
