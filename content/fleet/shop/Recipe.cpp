/*
 * Bakes the shop's pictures: each logo, ware and maker's badge is built as a mesh and photographed
 * on its own. Logos and wares are stored under the picture name in their row, badges under the
 * maker's name.
 */
#include "content/fleet/Badges.h"
#include "content/fleet/Items.h"
#include "content/fleet/shop/Wares.h"
#include "content/kit/Studio.h"

namespace content {
namespace {

void BakeShopPictures(Baking& baking) {
    ForEachItem("logo", [&](const ItemRow& item) {
        baking.Add(item["picture"],
                   Photograph(BuildCompanyLogo(NumberOf(item)), {.from = {0, 0, -1}, .fieldOfView = 5, .fill = 0.97f}));
    });
    ForEachItem("ware", [&](const ItemRow& item) {
        std::optional<Mesh> ware = item["class"] == "Food" ? BuildFood(item["id"]) : BuildValuables(item["id"]);
        // Both builders return empty for an id they do not know, which ends the bake with the
        // row's place in the message.
        if (!ware) throw InputError(Concat(item.where, ": no ware is modelled for it"));
        ware->BakeLight(0.6f, false);
        const vec3 size = ware->Extent().Size();
        // Less deep than a third of its height, as a ticket is: seen almost from the front. Deeper
        // wares are seen more from above and the side.
        const bool flat = size.z < size.y / 3;
        const int side = item["class"] == "ProPack" ? 1024 : 256;  // it fills half the screen
        baking.Add(item["picture"], Photograph(*ware, {.width = side,
                                                       .height = side,
                                                       .from = flat ? vec3(0.18f, 0.12f, -1) : vec3(0.4f, 0.6f, -1),
                                                       .fill = 0.92f}));
    });
    for (const std::string& maker : Makers()) {
        Mesh badge;
        AddBadge(badge, maker, Facing({}, {0, 0, 1}), {}, 1);
        baking.Add(maker, Photograph(badge, {.width = 192, .height = 192, .from = {0, 0, 1}, .fieldOfView = 5}));
    }
}

RECIPE({.pack = "shop-pictures",
        .sources = FleetSources({"shop", "Badges.cpp"}, {"boosts.csv", "logos.csv", "packs.csv", "services.csv"}),
        .bake = BakeShopPictures});

}  // namespace
}  // namespace content
