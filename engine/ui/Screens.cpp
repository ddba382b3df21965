#include "engine/ui/Screens.h"

#include "engine/assets/Assets.h"
#include "engine/ui/screens/ScreenBuilder.h"
#include "engine/ui/screens/ScreenReader.h"
#include "engine/ui/style/Values.h"

namespace engine {
namespace {

const std::string Folder = "screens/";
const std::string KitFolder = "screens/kit/";

}  // namespace

Screens::Screens() : reader(std::make_unique<ScreenReader>()) {
    reader->include = [this](const std::string& name) -> const ScreenNode& { return Read(name); };
    for (const Handle<Data>& file : Service<Assets>().LoadFolderNow<Data>(KitFolder))
        if (file) reader->ReadKit(file.Key(), file->text);
}

Screens::~Screens() = default;

Object& Screens::Load(const std::string& name, Object* parent) try {
    return BuildNode(Read(name), parent);
} catch (const ScreenError& error) {
    throw InputError(error.what());
}

Object& Screens::Build(std::string xml, Object* parent, std::string name) {
    auto node = std::make_unique<ScreenNode>(reader->ReadScreen(std::move(name), std::move(xml)));
    return BuildNode(*known.emplace("", std::move(node))->second, parent);
}

std::vector<std::string> Screens::Names() const {
    std::vector<std::string> names;
    for (const std::string& key : Service<Assets>().Keys<Data>(Folder))
        if (!key.starts_with(KitFolder)) names.push_back(key.substr(Folder.size()));
    return names;
}

const ScreenNode& Screens::Read(const std::string& name) {
    if (const auto found = known.find(name); found != known.end() && !name.empty()) {
        if (!found->second) throw ScreenError(Concat("the screen \"", name, "\" includes itself"));
        return *found->second;
    }
    const Handle<Data> file = Service<Assets>().LoadNow<Data>(Folder + name);
    if (!file) throw ScreenError(Concat("there is no screen \"", name, "\""));

    const auto entry = known.emplace(name, nullptr);  // empty while it is being read
    try {
        entry->second = std::make_unique<ScreenNode>(reader->ReadScreen(file.Key(), file->text));
    } catch (const InputError&) {
        known.erase(entry);
        throw;
    }
    return *entry->second;
}

}  // namespace engine
