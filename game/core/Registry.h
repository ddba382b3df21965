// The events through which the parts of the game talk, one header for each group in game/core/events.
//
//     Listen<&ShopPanel::Show>(Vant::Events::UIMenu::ShowShopPanel);
//     Vant::Events::UIMenu::ShowShopPanel.Raise();
//
// Show... and Close... ask a screen; On... reports what has happened; a bare verb (CompanyDriverFire) is a request,
// which the backend's routes answer. The last added handler runs first. Records travel as Shared, components and
// objects as Ref; the group headers only name them, so include the record's own header to look inside.
#pragma once

#include "engine/object/Event.h"
#include "game/records/Record.h"

#ifndef EVENT
#define EVENT(name, ...) extern Event<__VA_ARGS__> name
#endif

namespace game::Vant {

using IEvent = engine::EventBase;
using engine::Event;

}  // namespace game::Vant
