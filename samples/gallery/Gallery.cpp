// A list of all playable scenes; a tap opens one.
#include "engine/object/Session.h"
#include "engine/ui/Ui.h"
#include "engine/ui/widgets/RowList.h"

namespace samples {

using namespace engine;

namespace {

class GalleryRow : public Component {
public:
    void Show(const PlayableEntry& scene) {
        name->SetText(scene.name);
        purpose->SetText(scene.purpose);
        Owner().Get<Button>()->onClick.Replace([&scene] { Service<Session>().Open(scene); });
    }

private:
    Ref<Text> name;
    Ref<Text> purpose;
    FIELDS(GalleryRow, name, purpose)
};

class GalleryList : public Component {
    void Created() override {
        std::vector<const PlayableEntry*> others;
        for (const PlayableEntry& scene : PlayableEntry::All())
            if (&scene != Service<Session>().Entry()) others.push_back(&scene);
        scenes->Fill<GalleryRow>(others, [](GalleryRow& row, const PlayableEntry* scene) { row.Show(*scene); });
        count->SetText(Concat(others.size(), " to try"));
    }

    Ref<RowList> scenes;
    Ref<Text> count;
    FIELDS(GalleryList, scenes, count)
};

class Gallery : public Playable {
    Routine Build() override {
        LoadScreen("samples/gallery");
        co_await NextFrame();
    }
};

REGISTER_COMPONENT(GalleryRow);
REGISTER_COMPONENT(GalleryList);
PLAYABLE(Gallery, "gallery", "A list of all scenes");

}  // namespace
}  // namespace samples
