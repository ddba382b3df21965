// The small tables that the game's core reads.

#include "content/bake/Recipe.h"

namespace content {
namespace {

void BakeCore(Baking& baking) { baking.Add("names", Data{baking.ReadSource("content/core/names.json")}); }

}  // namespace

RECIPE({.pack = "core", .sources = {"content/core"}, .bake = BakeCore});

}  // namespace content
