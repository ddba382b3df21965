// What every test of the game needs, compiled once.

#include "Game.h"
#include "Testing.h"
