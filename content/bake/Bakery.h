// Brings the packs of a build up to date, and checks that every key that they name exists.
#pragma once

#include "content/bake/Recipe.h"

namespace content {

struct BakerySettings {
    std::filesystem::path sourceFolder;
    std::filesystem::path assetFolder;
    std::filesystem::path cacheFolder;
    // Patterns of pack names, separated by commas. A pack that is left out is still taken from the cache if it is
    // there; else the build keeps the one it has.
    std::string only;
    std::string skip;
    bool again = false;  // bake even what the cache has
    uintmax_t mostCacheBytes = uintmax_t(4) << 30;
    std::function<void(std::string_view line)> tell;  // progress and errors
};

/// False if a recipe failed or a key is missing or made twice. Throws InputError for recipes that contradict each
/// other.
bool Bake(const std::vector<Recipe>& recipes, const BakerySettings& settings);

}  // namespace content
