#include "content/bake/Bakery.h"

#include "engine/assets/Files.h"
#include "tests/support/TestEngine.h"

namespace content {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class BakeryTest : public testing::Test {
protected:
    BakeryTest() {
        Write("trucks/a.txt", "truck");
        Write("cells/a.txt", "cell");
    }

    void Write(const std::string& path, std::string_view text) { ReplaceFile(folder.path / path, AsBytes(text)); }

    /// Makes the data `pack` out of the file in the folder of that name.
    Recipe Copying(const std::string& pack, std::function<void(Baking&)> more = {}) {
        return {.pack = pack, .sources = {pack}, .bake = [=, this](Baking& baking) {
                    Note(baked, pack);
                    baking.Add(pack, Data{baking.ReadSource(pack + "/a.txt")});
                    if (more) more(baking);
                }};
    }

    BakerySettings Settings(const std::string& build) {
        return {.sourceFolder = folder.path,
                .assetFolder = folder.path / build,
                .cacheFolder = folder.path / "cache",
                .tell = [this](std::string_view line) { Note(told, std::string(line)); }};
    }

    /// The packs that had to be baked, sorted.
    std::vector<std::string> Run(const std::vector<Recipe>& recipes, const BakerySettings& settings) {
        EXPECT_TRUE(Bake(recipes, settings)) << testing::PrintToString(told);
        std::ranges::sort(baked);
        return std::exchange(baked, {});
    }

    void Note(std::vector<std::string>& list, std::string text) {
        const std::lock_guard lock(mutex);
        list.push_back(std::move(text));
    }

    TemporaryFolder folder;
    std::mutex mutex;
    std::vector<std::string> baked, told;
};

TEST_F(BakeryTest, BakesWhatHasChangedAndWhatComesAfterItAndSharesTheRest) {
    const Recipe previews{.pack = "previews",
                          .bake =
                              [&](Baking& baking) {
                                  Note(baked, "previews");
                                  const Engine engine(baking.SettingsForEngine());
                                  baking.Add("preview", *Service<Assets>().LoadNow<Data>("trucks"));
                              },
                          .after = {"tr*"},
                          .usesEngine = true};
    std::vector recipes = {previews, Copying("trucks"), Copying("cells")};
    recipes.back().group = "Europe";
    EXPECT_THAT(Run(recipes, Settings("one")), ElementsAre("cells", "previews", "trucks"));

    Write("cells/a.txt", "cell");
    EXPECT_THAT(Run(recipes, Settings("two")), ElementsAre());
    Write("trucks/a.txt", "new truck");
    EXPECT_THAT(Run(recipes, Settings("two")), ElementsAre("previews", "trucks"));

    const Engine engine({.assetFolder = folder.path / "two"});
    Assets& assets = Service<Assets>();
    EXPECT_EQ(assets.LoadNow<Data>("preview")->text, "new truck");
    EXPECT_FALSE(assets.Exists<Data>("cells"));
    assets.MountDeliveredGroups();
    EXPECT_TRUE(assets.Exists<Data>("cells"));
}

TEST_F(BakeryTest, FollowsTheIncludesOfCodeAmongTheSources) {
    const std::map<std::string, std::pair<std::string, bool>> files = {
        // Its text, and whether it shapes the pack.
        {"trucks/Recipe.cpp", {"#include <map>\n#include \"content/Wheel.h\"\n#include \"Generated.h\"\n", true}},
        {"content/Wheel.h", {"#include \"engine/Mesh.h\"  // for its corners\n", true}},
        {"content/Wheel.cpp", {"#include \"content/Wheel.h\"\n#include \"content/Rim.h\"\n", true}},
        {"content/Rim.h", {"// #include \"content/Cow.h\"\n", true}},
        {"content/Cow.h", {"", false}},
        {"engine/Mesh.h", {"", true}},
        {"engine/Mesh.cpp", {"", false}}};
    for (const auto& [path, file] : files) Write(path, file.first);
    Run({Copying("trucks")}, Settings("build"));
    for (const auto& [path, file] : files) {
        Write(path, file.first + "int changed;");
        EXPECT_EQ(!Run({Copying("trucks")}, Settings("build")).empty(), file.second) << path;
    }
}

TEST_F(BakeryTest, OverlooksTheColumnThatARecipeDoesNotRead) {
    Recipe trucks = Copying("trucks");
    trucks.sources.push_back("trucks.csv - price");
    for (const auto& [table, isBaked] : {std::pair("id,price,axles\na,400 CM,2\n", true),
                                         {"id,price,axles\na,500 CM,2\n", false},
                                         {"id,price,axles\na,500 CM,3\n", true}}) {
        Write("trucks.csv", table);
        EXPECT_EQ(!Run({trucks}, Settings("build")).empty(), isBaked) << table;
    }
}

TEST_F(BakeryTest, KeepsSkippedPacksMendsDamagedOnesAndRemovesThoseWithoutARecipe) {
    const std::vector recipes = {Copying("trucks"), Copying("cells")};
    BakerySettings settings = Settings("build");
    Run(recipes, settings);
    Write("cells/a.txt", "new cell");
    std::filesystem::resize_file(settings.assetFolder / "trucks.pack", 30);
    settings.skip = "nothing,c*";
    EXPECT_THAT(Run(recipes, settings), ElementsAre("trucks"));
    EXPECT_EQ(AsText(Pack(settings.assetFolder / "cells.pack").Read({"data", "cells"})), "cell");

    Run({recipes.front()}, settings);
    EXPECT_FALSE(std::filesystem::exists(settings.assetFolder / "cells.pack"));
}

TEST_F(BakeryTest, TwoBuildsAtOnceBakeAPackOnce) {
    std::vector recipes = {
        Copying("cells", [](Baking&) { std::this_thread::sleep_for(std::chrono::milliseconds(200)); }),
        Copying("trucks")};
    recipes.back().after = {"cells"};
    std::thread other([&] { EXPECT_TRUE(Bake(recipes, Settings("one"))); });
    EXPECT_TRUE(Bake(recipes, Settings("two")));
    other.join();
    EXPECT_THAT(baked, ElementsAre("cells", "trucks"));
    EXPECT_TRUE(std::filesystem::equivalent(folder.path / "one/cells.pack", folder.path / "two/cells.pack"));
}

TEST_F(BakeryTest, FaultsFailEveryBuildUntilTheyAreMended) {
    const std::pair<std::function<void(Baking&)>, const char*> cases[] = {
        {[](Baking& baking) { baking.Expect<Data>("bus"); }, "trucks names data \"bus\", which no pack has"},
        {[](Baking& baking) { baking.Add("t", Template({.basedOn = "Lamp"})); }, "names template \"Lamp\""},
        {[](Baking& baking) { baking.Add("cells", Data{}); }, "both cells and trucks make data \"cells\""},
        {[](Baking& baking) { baking.Add("trucks", Data{}); }, "data \"trucks\" is made twice"},
        {[](Baking& baking) { baking.ReadSource("trucks/../cells/a.txt"); }, "is not among the sources"},
    };
    for (const auto& [fault, message] : cases) {
        Write("trucks/a.txt", message);
        for (int build = 0; build < 2; ++build) {
            told.clear();
            EXPECT_FALSE(Bake({Copying("trucks", fault), Copying("cells")}, Settings("build"))) << message;
            EXPECT_THAT(told, Contains(HasSubstr(message)));
        }
    }
}

}  // namespace
}  // namespace content
