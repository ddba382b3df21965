// What nearly every file of the game needs of the engine and the records, compiled once.

#include "Common.h"

#include "engine/object/Tween.h"
#include "engine/ui/Ui.h"
#include "game/records/Catalogue.h"
#include "game/records/CatalogueParts.h"
#include "game/records/CompanyItems.h"
#include "game/records/ContentRules.h"
#include "game/records/ContentWorld.h"
#include "game/records/Inventory.h"
#include "game/records/InventoryParts.h"
#include "game/records/InventoryTruck.h"
#include "game/records/MissionOffers.h"
#include "game/records/Profile.h"
#include "game/records/Settings.h"
