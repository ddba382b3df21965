// Whether the stand-ins that give goods and rewards for nothing are part of the program.
#pragma once

/// Never in the release for a phone: there, purchases and ads are unavailable until a port brings its own kits.
#if RIGWAY_DEVELOPMENT || (defined(__linux__) && !defined(__ANDROID__))
#define RIGWAY_FREE_GOODS 1
#else
#define RIGWAY_FREE_GOODS 0
#endif
