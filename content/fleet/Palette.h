// The looks that all vehicles share.
#pragma once

#include "content/kit/Kit.h"

namespace content::palette {

inline const Look Paint{vec3(1), Made::Paint};
inline const Look Second{vec3(1), Made::Accent};
inline const Look Black{Hex(0x1B1D20), Made::Plastic};
inline const Look GlossBlack{Hex(0x121519), Made::Window};
inline const Look Dark{Hex(0x0C0D0F), Made::Matt};
inline const Look Grey{Hex(0x44484E), Made::Plastic};
inline const Look Steel{Hex(0x2C2F34), Made::Plastic};
inline const Look Chrome{Hex(0xE4E7EA), Made::Chrome};
inline const Look Alu{Hex(0xB9BEC4), Made::Metal};
inline const Look Gunmetal{Hex(0x55595F), Made::Metal};
inline const Look Rubber{Hex(0x1C1D20), Made::Rubber};
inline const Look Glass{Hex(0x101418), Made::Glass};
inline const Look White{Hex(0xEDEDE8), Made::Plastic};
inline const Look Wood{Hex(0x8A6A47), Made::Matt};
inline const Look WhiteLamp{Hex(0xF2F2EE), Made::LampWhite};
inline const Look RedLamp{Hex(0xD0120C), Made::LampRed};
inline const Look AmberLamp{Hex(0xFF8A10), Made::LampAmber};

// These stay dark when the lamps are switched on: indicators and reversing lamps are lit by flares of their own.
inline const Look SignalGlass{Hex(0xC8700E), Made::Window};
inline const Look ReversingGlass{Hex(0xB8BABC), Made::Window};

inline constexpr uint32_t HouseOrange = 0xE2571E;
inline constexpr uint32_t HousePetrol = 0x14323F;
inline constexpr uint32_t HouseCream = 0xF6F0E2;

inline Look Matt(uint32_t rgb) { return {Hex(rgb), Made::Matt}; }
inline Look Plastic(uint32_t rgb) { return {Hex(rgb), Made::Plastic}; }
inline Look Metal(uint32_t rgb) { return {Hex(rgb), Made::Metal}; }
inline Look Cloth(uint32_t rgb) { return {Hex(rgb), Made::Cloth}; }
inline Look Lacquer(uint32_t rgb) { return {Hex(rgb), Made::Paint}; }  // for models whose material is left white
inline Look Shining(uint32_t rgb) { return {Hex(rgb), Made::Screen}; }
inline Look Sign(uint32_t rgb) { return {Hex(rgb), Made::LampSign}; }

}  // namespace content::palette
