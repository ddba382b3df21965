// What stories about other things need of the company.
#pragma once

#include "stories/Robot.h"

namespace stories {

/// From the hub to that tab. On the first visit the mechanic greets.
Routine OpenCompany(Robot& robot, std::string tab, bool isFirstVisit);
/// In the company: Ada Marsh, with the smallest truck there is, for the office of that city. It costs 2,500.
Routine HireFirstDriver(Robot& robot, std::string home);
/// In the drivers' tab: on the first job that is offered.
Routine SendFirstJob(Robot& robot, std::string driver);

}  // namespace stories
