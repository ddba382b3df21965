// What a driver meets on the way, and how he may leave it. A visit spares the miles to it.
#pragma once

#include <span>

#include "stories/Robot.h"

namespace stories {

std::vector<std::string_view> PlaceNames();
/// Stands the rig just before the nearest of that name in this cell, on empty roads, and rolls there. It is a Miss if
/// the cell has none, or if the truck isn't the driver's to move.
Routine Visit(Robot& robot, std::string place, std::source_location line = std::source_location::current());

/// Ways to go on that no route tells of, each as steps of a script.
std::span<const std::vector<std::string_view>> OddWays();

}  // namespace stories
