#include "content/bake/Recipe.h"

#include "engine/assets/Files.h"

namespace content {
namespace {

std::vector<RecipeList>& RecipeLists() {
    static std::vector<RecipeList> lists;
    return lists;
}

bool Covers(const std::filesystem::path& source, const std::filesystem::path& path) {
    const std::filesystem::path way = path.lexically_normal().lexically_relative(source);
    return !way.empty() && *way.begin() != "..";
}

}  // namespace

bool RegisterRecipes(RecipeList list) {
    RecipeLists().push_back(std::move(list));
    return true;
}

std::vector<Recipe> AllRecipes(const std::filesystem::path& sourceFolder) {
    std::vector<Recipe> all;
    for (const RecipeList& list : RecipeLists()) std::ranges::move(list(sourceFolder), std::back_inserter(all));
    std::ranges::sort(all, {}, &Recipe::pack);
    return all;
}

Baking::Baking(const Recipe& recipe, std::filesystem::path sourceFolder, std::filesystem::path assetFolder)
    : recipe(recipe), sourceFolder(std::move(sourceFolder)), assetFolder(std::move(assetFolder)) {}

void Baking::Expect(AssetName name) {
    const std::lock_guard lock(mutex);
    expected.emplace(name.type, name.key);
}

std::filesystem::path Baking::SourcePath(std::string_view path) const {
    if (std::ranges::none_of(recipe.sources, [&](const std::string& source) { return Covers(source, path); }))
        throw InputError(std::string(path), " is not among the sources of the recipe, so a change would go unnoticed");
    return sourceFolder / path;
}

std::string Baking::ReadSource(std::string_view path) const { return ReadFile(SourcePath(path)); }

std::vector<std::string> Baking::SourceFiles(std::string_view folder, std::string_view extension) const {
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(SourcePath(folder)))
        if (entry.path().extension() == extension) files.push_back(entry.path().lexically_relative(sourceFolder));
    std::ranges::sort(files);
    return files;
}

void Baking::Save(const std::filesystem::path& file) {
    ByteWriter writer;
    writer.Write(expected);
    pack.AddBytes(Expectations, writer.bytes);
    pack.Save(file);
}

std::vector<std::pair<std::string, std::string>> Baking::ExpectedBy(const Pack& saved) {
    return ByteReader(saved.Read(Expectations)).Get<std::vector<std::pair<std::string, std::string>>>();
}

}  // namespace content
