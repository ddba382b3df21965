#include "content/catalogue/Catalogue.h"

#include "content/bake/Recipe.h"
#include "content/world/atlas/JobDistances.h"
#include "engine/object/Json.h"

namespace content {

namespace {

constexpr const char* ContentKey = "backend/content";

server::BakedContent MakeBackendContent(const world::JobDistances& jobs) {
    server::BakedContent baked;
    AddItems(baked);
    AddPlaces(baked, jobs);
    AddEconomy(baked);
    AddTitleData(baked);
    CheckBackendContent(baked);
    return baked;
}

void BakeBackendContent(Baking& baking) {
    Engine engine(baking.SettingsForEngine());
    const Handle<world::JobDistances> jobs = Service<Assets>().LoadNow<world::JobDistances>(world::JobDistances::Key);
    baking.Add(ContentKey, Data{ToJson(MakeBackendContent(*jobs))});
}

RECIPE({.pack = "backend",
        .sources = {"content/catalogue", "content/world/map", "records", "server/Content.cpp"},
        .bake = BakeBackendContent,
        .after = {"job-distances"},
        .usesEngine = true});

}  // namespace

std::string BakedBackendContent() {
    const Pack pack(AssetFolder() / "backend.pack");
    const Bytes text = pack.Read({Data::assetType, ContentKey});
    return std::string(AsText(text));
}

}  // namespace content
