// What screens are made of: their XML, the fonts, the icons and the drawn pictures.
#include "content/bake/Recipe.h"
#include "content/screens/Drawings.h"

namespace content {
namespace {

constexpr int iconSide = 192;
const std::string folder = "content/screens/";

const std::pair<const char*, const char*> fonts[] = {
    {"fonts/sign", "truetype/roboto/unhinted/RobotoCondensed-Bold.ttf"},
    {"fonts/sign-italic", "truetype/roboto/unhinted/RobotoCondensed-BoldItalic.ttf"},
    {"fonts/text", "opentype/inter/Inter-Medium.otf"},
    {"fonts/text-strong", "opentype/inter/Inter-SemiBold.otf"},
    {"fonts/icons", "truetype/material-design-icons-iconfont/MaterialIcons-Regular.ttf"},
    {"fonts/latin", "truetype/noto/NotoSans-Regular.ttf"},
    {"fonts/latin-bold", "truetype/noto/NotoSans-Bold.ttf"},
    {"fonts/arabic", "truetype/noto/NotoSansArabic-Regular.ttf"},
    {"fonts/arabic-bold", "truetype/noto/NotoSansArabic-Bold.ttf"},
    {"fonts/hebrew", "truetype/noto/NotoSansHebrew-Regular.ttf"},
    {"fonts/hebrew-bold", "truetype/noto/NotoSansHebrew-Bold.ttf"},
    {"fonts/thai", "truetype/noto/NotoSansThai-Regular.ttf"},
    {"fonts/thai-bold", "truetype/noto/NotoSansThai-Bold.ttf"},
    {"fonts/devanagari", "truetype/noto/NotoSansDevanagari-Regular.ttf"},
    {"fonts/devanagari-bold", "truetype/noto/NotoSansDevanagari-Bold.ttf"},
    {"fonts/large/east-asian", "opentype/noto/NotoSansCJK-Regular.ttc"},
    {"fonts/large/east-asian-bold", "opentype/noto/NotoSansCJK-Bold.ttc"},
};

// The currencies are also pictures, under their codes.
const std::map<std::string, std::string> currencyCodes = {{"cash", "CM"}, {"diamond", "DM"}, {"truck-coin", "TC"}};

std::string FontPath(const char* file) { return Concat("/usr/share/fonts/", file); }

std::vector<std::string> FontSources() {
    std::vector<std::string> sources = {folder + "Recipes.cpp"};
    for (const auto& [key, file] : fonts) sources.push_back(FontPath(file));
    return sources;
}

std::string KeyOf(const std::string& path) { return path.substr(folder.size(), path.rfind('.') - folder.size()); }

void BakeFonts(Baking& baking) {
    for (const auto& [key, file] : fonts) baking.Add(key, Data{baking.ReadSource(FontPath(file))});
}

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

RECIPE({.pack = "fonts", .sources = FontSources(), .bake = BakeFonts});
RECIPE({.pack = "screens", .sources = {"content/screens"}, .bake = BakeScreens});
RECIPE({.pack = "drawings",
        .sources = {folder + "icons.svg", folder + "pictures", folder + "Drawings.cpp", folder + "Recipes.cpp",
                    "engine/ui/IconSet.h", "engine/render/ImageData.cpp"},
        .bake = BakeDrawings});

}  // namespace
}  // namespace content
