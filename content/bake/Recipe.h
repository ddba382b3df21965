// How a folder of content/ says what it makes. A recipe fills one pack:
//
//     void BakeSigns(Baking& baking) {
//         baking.Add("sign_post", PostMesh());
//         baking.Add("sign_post", Template(TemplateObject{"Sign Post"}));
//     }
//     RECIPE({.pack = "signs", .sources = {"content/signs", "content/kit"}, .bake = BakeSigns});
//
// The build runs `bake` before the game and the tests. A pack is baked again when the content of one of its sources
// has changed, and only then. Code brings along the headers that it includes and, in content/, the .cpp of the same
// name beside each. List whatever else shapes the pack, such as the engine's code that encodes its assets.
// Finished packs are kept in ~/.cache/rigway, which all checkouts share. Recipes run side by side, and may use
// ParallelFor themselves.
// A recipe that throws fails the build with its message. `bake --help` tells how to leave out heavy packs.
#pragma once

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"

namespace content {

using namespace engine;

struct Recipe;

/// What a recipe works with. All of it may be called from several threads.
class Baking {
public:
    Baking(const Recipe& recipe, std::filesystem::path sourceFolder, std::filesystem::path assetFolder);

    /// T has `assetType` and `Encode`.
    template <class T>
    void Add(std::string_view key, const T& asset) {
        pack.Add(key, asset);
        if constexpr (requires { asset.namedAssets; })
            for (const auto& [type, named] : asset.namedAssets) Expect({type, named});
    }
    void AddBytes(AssetName name, ByteSpan bytes) { pack.AddBytes(name, bytes); }

    /// This pack names such an asset: the build fails if no pack has it.
    template <class T>
    void Expect(std::string_view key) {
        Expect({T::assetType, key});
    }
    void Expect(AssetName name);

    /// Paths count from the root of the project. One that the recipe's sources don't cover is refused.
    std::filesystem::path SourcePath(std::string_view path) const;
    std::string ReadSource(std::string_view path) const;
    /// In and below the folder, sorted.
    std::vector<std::string> SourceFiles(std::string_view folder, std::string_view extension) const;

    /// For a recipe with `usesEngine`: an engine without a window that finds the packs baked before this one.
    EngineSettings SettingsForEngine() const { return {.assetFolder = assetFolder}; }

    void Save(const std::filesystem::path& file);
    /// Type and key of what the recipe of a saved pack expected.
    static std::vector<std::pair<std::string, std::string>> ExpectedBy(const Pack& saved);
    static constexpr AssetName Expectations{"bake", "expected"};

private:
    const Recipe& recipe;
    std::filesystem::path sourceFolder, assetFolder;
    PackWriter pack;
    std::mutex mutex;
    std::set<std::pair<std::string, std::string>> expected;
};

struct Recipe {
    std::string pack;
    /// Files, and folders with all below them, from the root of the project; a file of the system by its full path.
    /// "trucks.csv - price" is a table less a column that the recipe doesn't read.
    std::vector<std::string> sources;
    std::function<void(Baking&)> bake;
    /// Patterns of packs that it reads. They are baked first, and a change to one bakes this one again.
    std::vector<std::string> after;
    /// It makes an Engine, of which there is one at a time.
    bool usesEngine = false;
    /// Not built in but delivered later, with this group: it lies in a folder of that name, for Assets::Mount.
    std::string group;
};

/// Gives a family of recipes. It may read tables from below the root of the project, and should be quick.
using RecipeList = std::function<std::vector<Recipe>(const std::filesystem::path& sourceFolder)>;

bool RegisterRecipes(RecipeList list);
std::vector<Recipe> AllRecipes(const std::filesystem::path& sourceFolder);

}  // namespace content

#define RECIPES(...) \
    [[maybe_unused]] static const bool ENGINE_JOIN(recipes, __COUNTER__) = ::content::RegisterRecipes(__VA_ARGS__)
#define RECIPE(...) RECIPES([](const std::filesystem::path&) { return std::vector{::content::Recipe __VA_ARGS__}; })
