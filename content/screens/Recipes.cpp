// What screens are made of: their XML, the icons and the drawn pictures.
#include "content/bake/Recipe.h"
#include "content/screens/Drawings.h"

namespace content {
namespace {

constexpr int IconSide = 192;
const std::string Folder = "content/screens/";

// The currencies are also pictures, under their codes.
const std::map<std::string, std::string> CurrencyCodes = {{"cash", "CM"}, {"diamond", "DM"}, {"truck-coin", "TC"}};

std::string KeyOf(const std::string& path) { return path.substr(Folder.size(), path.rfind('.') - Folder.size()); }

void BakeScreens(Baking& baking) {
    for (const std::string& path : baking.SourceFiles("content/screens", ".xml"))
        baking.Add("screens/" + KeyOf(path), Data{baking.ReadSource(path)});
}

void BakeDrawings(Baking& baking) {
    const IconSet set = DrawIcons(baking.ReadSource(Folder + "icons.svg"), "icons.svg", IconSide);
    baking.Add(IconSet::Key, set);
    for (const IconPicture& icon : set.icons)
        if (CurrencyCodes.contains(icon.name)) baking.Add(CurrencyCodes.at(icon.name), PictureOf(icon));
    for (const std::string& path : baking.SourceFiles(Folder + "pictures", ".svg"))
        baking.Add(KeyOf(path), DrawSvg(baking.ReadSource(path), path));
}

RECIPE({.pack = "screens", .sources = {"content/screens"}, .bake = BakeScreens});
RECIPE({.pack = "drawings",
        .sources = {Folder + "icons.svg", Folder + "pictures", Folder + "Drawings.cpp", Folder + "Recipes.cpp",
                    "engine/ui/IconSet.h", "engine/render/ImageData.cpp"},
        .bake = BakeDrawings});

}  // namespace
}  // namespace content
