// A list of all playable scenes; a tap opens one.
#include "engine/object/Session.h"
#include "engine/ui/Ui.h"
#include "engine/ui/widgets/RowList.h"

namespace samples {

using namespace engine;

namespace {

using Family = std::vector<const PlayableEntry*>;

void OpenOnClick(Button& button, const PlayableEntry* scene) {
    button.onClick.Replace([scene] { Service<Session>().Open(*scene); });
}

class GalleryRow : public Component {
public:
    void Show(const PlayableEntry* scene) {
        name->SetText(scene->name);
        purpose->SetText(scene->purpose);
        OpenOnClick(*Owner().Get<Button>(), scene);
    }

private:
    Ref<Text> name;
    Ref<Text> purpose;
    FIELDS(GalleryRow, name, purpose)
};

/// Scenes that share their purpose, as small buttons below it.
class GalleryFamily : public Component {
public:
    void Show(const Family& family) {
        purpose->SetText(family.front()->purpose);
        members->Fill<Button>(family, [this](Button& button, const PlayableEntry* scene, int index) {
            members->At<Text>(index).SetText(scene->name);
            OpenOnClick(button, scene);
        });
    }

private:
    Ref<Text> purpose;
    Ref<RowList> members;
    FIELDS(GalleryFamily, purpose, members)
};

class GalleryList : public Component {
    void Created() override {
        std::map<std::string, Family> byPurpose;
        for (const PlayableEntry& scene : PlayableEntry::All()) byPurpose[scene.purpose].push_back(&scene);

        Family singles;
        for (const PlayableEntry& scene : PlayableEntry::All())
            if (byPurpose[scene.purpose].size() == 1 && &scene != Service<Session>().Entry()) singles.push_back(&scene);
        std::erase_if(byPurpose, [](const auto& family) { return family.second.size() == 1; });

        scenes->Fill<GalleryRow>(singles, std::mem_fn(&GalleryRow::Show));
        families->Fill<GalleryFamily>(byPurpose | std::views::values, std::mem_fn(&GalleryFamily::Show));
        count->SetText(Concat(PlayableEntry::All().size() - 1, " to try"));
    }

    Ref<RowList> scenes;
    Ref<RowList> families;
    Ref<Text> count;
    FIELDS(GalleryList, scenes, families, count)
};

class Gallery : public Playable {
    Routine Build() override {
        LoadScreen("samples/gallery");
        co_await NextFrame();
    }
};

REGISTER_COMPONENT(GalleryRow);
REGISTER_COMPONENT(GalleryFamily);
REGISTER_COMPONENT(GalleryList);
PLAYABLE(Gallery, "gallery", "A list of all scenes");

}  // namespace
}  // namespace samples
