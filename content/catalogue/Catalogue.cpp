#include "content/catalogue/Catalogue.h"

#include "content/bake/Recipe.h"
#include "engine/object/Json.h"

namespace content {

server::BakedContent MakeBackendContent() {
    server::BakedContent baked;
    AddItems(baked);
    AddPlaces(baked);
    AddEconomy(baked);
    AddTitleData(baked);
    CheckBackendContent(baked);
    return baked;
}

RECIPE({.pack = "backend",
        .sources = {"content/catalogue", "content/world/map", "game/records", "server/Content.cpp"},
        .bake = [](Baking& baking) { baking.Add("backend/content", Data{ToJson(MakeBackendContent())}); }});

}  // namespace content
