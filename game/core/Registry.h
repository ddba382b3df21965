// The events through which the parts of the game talk, one header for each group in game/core/events.
//
//     Listen<&ShopPanel::Show>(Vant::Events::UIMenu::ShowShopPanel);
//     Vant::Events::UIMenu::ShowShopPanel.Raise();
//
// Show... and Close... ask a screen; On... reports what has happened; a bare verb (CompanyDriverFire) is a request,
// which the backend's routes answer. The last added handler runs first. Records travel as Shared, components and
// objects as Ref; the group headers only name them, so include the record's own header to look inside.
//
// What else game/core has for every floor above it:
//
//   Manager, StartUpWait           the base of all managers, and how the start-up waits for them
//   GameConst, LocalizationConst   constants, and the keys of texts that code picks
//   Deployment                     what differs between releases
//   AssetPackManager               the map's regions, which are delivered after the installation
//   PrefManager                    small values on the device
#pragma once

#include "engine/object/Event.h"
#include "records/Record.h"

#ifndef EVENT
#define EVENT(name, ...) extern Event<__VA_ARGS__> name
#endif

namespace game::Vant {

using IEvent = engine::EventBase;
using engine::Event;

}  // namespace game::Vant
