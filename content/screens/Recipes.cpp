// What screens are made of: their XML, the icons and the drawn pictures.
#include "content/bake/Recipe.h"
#include "content/screens/Drawings.h"

namespace content {
namespace {

constexpr int iconSide = 192;
const std::string folder = "content/screens/";

// The currencies are also pictures, under their codes.
const std::map<std::string, std::string> currencyCodes = {{"cash", "CM"}, {"diamond", "DM"}, {"truck-coin", "TC"}};

std::string KeyOf(const std::string& path) { return path.substr(folder.size(), path.rfind('.') - folder.size()); }

void BakeScreens(Baking& baking) {
    for (const std::string& path : baking.SourceFiles("content/screens", ".xml"))
        baking.Add("screens/" + KeyOf(path), Data{baking.ReadSource(path)});
}

void BakeDrawings(Baking& baking) {
    const IconSet set = DrawIcons(baking.ReadSource(folder + "icons.svg"), "icons.svg", iconSide);
    baking.Add(IconSet::key, set);
    for (const IconPicture& icon : set.icons)
        if (currencyCodes.contains(icon.name)) baking.Add(currencyCodes.at(icon.name), PictureOf(icon));
    for (const std::string& path : baking.SourceFiles(folder + "pictures", ".svg"))
        baking.Add(KeyOf(path), DrawSvg(baking.ReadSource(path), path));
}

RECIPE({.pack = "screens", .sources = {"content/screens"}, .bake = BakeScreens});
RECIPE({.pack = "drawings",
        .sources = {folder + "icons.svg", folder + "pictures", folder + "Drawings.cpp", folder + "Recipes.cpp",
                    "engine/ui/IconSet.h", "engine/render/ImageData.cpp"},
        .bake = BakeDrawings});

}  // namespace
}  // namespace content
