// What nearly every file of the game needs of the engine, compiled once.

#include "Common.h"

#include "engine/object/Tween.h"
#include "engine/ui/Ui.h"
