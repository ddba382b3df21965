// What many files of the game need of the engine, compiled once. The game's own headers stay out: each file names those
// that it uses, and only those files are compiled anew when one changes.

#include "Records.h"

#include "engine/assets/Template.h"
#include "engine/object/Tween.h"
#include "engine/physics/Body.h"
#include "engine/render/Renderer.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Ui.h"
