// The 25 places on a truck where a part can be fitted, and the one way to walk everything that has one of each.
#pragma once

#include <tuple>
#include <utility>

#include "game/records/Record.h"

namespace records {

/// A slot's name is also the item class of its parts and its key in a truck's custom data.
ENUM(PartSlot, Paint, RimFrontLine, RimFrontCover, RimFrontHub, RimFrontNut, RimBackLine, RimBackCover, RimBackHub,
     RimBackNut, AccessoryConsole, AccessoryWindow, AccessoryLeftWindow, AccessoryWindshield, AccessoryFan,
     AccessoryEmoji, BarHigh, BarBull, BarLow, BarMulti, BarVisor, WindowTint, Vinyl, Horn, YellowLight, BodyKit);

inline constexpr size_t PartSlotCount = 25;

/// Rims and window tints are fitted in a colour that the player chooses.
constexpr bool HasChosenColour(PartSlot slot) {
    return (slot >= PartSlot::RimFrontLine && slot <= PartSlot::RimBackNut) || slot == PartSlot::WindowTint;
}

/// Calls visit(slot, member of the first holder, member of the second, ...) for every slot. A holder is a record or
/// cache whose Slots() ties its 25 members in slot order:
///
///     ForEachSlot([](PartSlot, auto& part, auto& owned) { if (part) owned.push_back(part); }, reply, inventory);
template <class Visit, class... Holders>
void ForEachSlot(Visit&& visit, Holders&... holders) {
    auto one = [&]<size_t index>() { visit(static_cast<PartSlot>(index), std::get<index>(holders.Slots())...); };
    [&]<size_t... index>(std::index_sequence<index...>) {
        (one.template operator()<index>(), ...);
    }(std::make_index_sequence<PartSlotCount>());
}

}  // namespace records
