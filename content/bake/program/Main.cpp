#include <iostream>

#include "content/bake/Bakery.h"
#include "engine/assets/Files.h"

namespace content {
namespace {

constexpr const char* Usage = R"(usage: bake [OPTION...]
  --only PATTERNS   bake no other packs, e.g. 'trucks,Grid_2.*'   (or RIGWAY_BAKE_ONLY)
  --skip PATTERNS   do not bake these, e.g. 'Grid*'               (or RIGWAY_BAKE_SKIP)
  --again           bake the chosen packs although nothing has changed
  --list            name the packs
  --sources FOLDER  the root of the project
  --into FOLDER     where the game finds its assets
)";

std::string Variable(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

BakerySettings Defaults() {
    const std::filesystem::path assets = AssetFolder();
    return {.sourceFolder = assets.parent_path().parent_path().parent_path(),
            .assetFolder = assets,
            .cacheFolder = UserFolder("XDG_CACHE_HOME", ".cache") / "packs",
            .only = Variable("RIGWAY_BAKE_ONLY"),
            .skip = Variable("RIGWAY_BAKE_SKIP"),
            .tell = [](std::string_view line) { std::cerr << line << '\n'; }};
}

int Run(std::span<char*> arguments) {
    BakerySettings settings = Defaults();
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view option = arguments[i];
        const bool hasValue = i + 1 < arguments.size();
        if (option == "--only" && hasValue) {
            settings.only = arguments[++i];
        } else if (option == "--skip" && hasValue) {
            settings.skip = arguments[++i];
        } else if (option == "--sources" && hasValue) {
            settings.sourceFolder = arguments[++i];
        } else if (option == "--into" && hasValue) {
            settings.assetFolder = arguments[++i];
        } else if (option == "--again") {
            settings.again = true;
        } else if (option == "--list") {
            for (const Recipe& recipe : AllRecipes(settings.sourceFolder)) std::cout << recipe.pack << '\n';
            return 0;
        } else {
            std::cerr << Usage;
            return 2;
        }
    }
    return Bake(AllRecipes(settings.sourceFolder), settings) ? 0 : 1;
}

}  // namespace
}  // namespace content

int main(int count, char** words) {
    try {
        return content::Run({words + 1, words + count});
    } catch (const std::exception& error) {
        std::cerr << "bake: " << error.what() << '\n';
        return 1;
    }
}
