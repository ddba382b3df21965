// Makes a stored player playable whatever has happened since: to the catalogue, to single rows, or to the clock.
#pragma once

#include "server/rules/Call.h"

namespace server {

/// Before every rule. It has work only for a player who has just been read, and when the clock has gone back.
void Repair(Call& call);

}  // namespace server
