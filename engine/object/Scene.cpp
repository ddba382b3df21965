#include "engine/object/Scene.h"

#include <algorithm>
#include <chrono>

namespace engine {
namespace {

void CollectActive(Object& object, const auto& matches, std::vector<Object*>& found) {
    if (!object.IsActiveSelf()) return;
    if (matches(object)) found.push_back(&object);
    for (Object* child : object.Children()) CollectActive(*child, matches, found);
}

std::vector<Object*> AllActive(const auto& matches) {
    std::vector<Object*> found;
    for (Object* root : Service<Scenes>().AllRoots()) CollectActive(*root, matches, found);
    return found;
}

Object* FirstOf(const std::vector<Object*>& objects) { return objects.empty() ? nullptr : objects.front(); }

void DestroyRoots(const Scene& scene) {
    // Last callbacks may make new objects; roots that are ending already stay until their own call returns.
    for (uint64_t version = 0; version != Object::TreeVersion();) {
        version = Object::TreeVersion();
        for (const Ref<Object>& root : std::vector<Ref<Object>>(scene.Roots().begin(), scene.Roots().end()))
            if (root && &root->InScene() == &scene) Destroy(root);
    }
}

}  // namespace

Object* Scene::Find(std::string_view path) const {
    const std::string_view first = path.substr(0, path.find('/'));
    const std::string_view rest = path.substr(std::min(first.size() + 1, path.size()));
    for (Object* root : roots)
        if (Object* found = root->name == first ? root->Find(rest) : nullptr) return found;
    return nullptr;
}

Activation::Activation(Scene& dormant) : scene(dormant) {
    ASSERT(dormant.state == Scene::State::Dormant, dormant.name, " is awake already");
    dormant.state = Scene::State::Arriving;
    for (Object* root : dormant.roots) root->MarkActive(components);
    Object::TreeChanged();
}

bool Activation::Continue(double seconds) {
    using Clock = std::chrono::steady_clock;
    const Clock::time_point start = Clock::now();
    while (stepsDone < 2 * components.size()) {
        const bool creating = stepsDone < components.size();
        if (Component* component = components[stepsDone++ % components.size()].Get())
            creating ? component->Create() : component->FollowFlags();
        if (std::chrono::duration<double>(Clock::now() - start).count() > seconds) return !scene;
    }
    if (scene) scene->state = Scene::State::Present;
    return true;
}

float Activation::Progress() const { return components.empty() ? 1 : float(stepsDone) / float(2 * components.size()); }

Scenes::Scenes() : lasting(new Scene("Lasting", Scene::State::Present)) {}

Scenes::~Scenes() = default;

Scene& Scenes::Add(std::string name) {
    Scene& scene = AddDormant(std::move(name));
    scene.state = Scene::State::Present;
    return scene;
}

Scene& Scenes::AddDormant(std::string name) {
    return *loaded.emplace_back(new Scene(std::move(name), Scene::State::Dormant));
}

void Scenes::Remove(Scene& scene) {
    DestroyRoots(scene);
    const auto place = std::ranges::find(loaded, &scene, &std::unique_ptr<Scene>::get);
    if (place == loaded.end()) return;
    scene.Lifetime().End();
    removed.push_back(std::move(*place));
    loaded.erase(place);
}

void Scenes::RemoveAllBut(const Scene* spared) {
    for (size_t i = 0; i < loaded.size();) {
        if (loaded[i].get() == spared) {
            ++i;
        } else {
            Remove(*loaded[i]);
            i = 0;
        }
    }
}

void Scenes::DestroyEverything() {
    parentForOrphans = nullptr;
    RemoveAllBut(nullptr);
    DestroyRoots(*lasting);
    RemoveAllBut(nullptr);
}

Scene* Scenes::At(int index) const { return index >= 0 && index < Count() ? loaded[index].get() : nullptr; }

Scene* Scenes::Find(std::string_view name) const {
    const auto found = std::ranges::find_if(loaded, [name](const auto& scene) { return scene->name == name; });
    return found != loaded.end() ? found->get() : nullptr;
}

Scene& Scenes::Active() {
    if (active) return *active;
    const auto awake =
        std::ranges::find_if(loaded, [](const auto& scene) { return scene->state != Scene::State::Dormant; });
    active = awake != loaded.end() ? **awake : Add("Untitled");
    return *active;
}

std::vector<Object*> Scenes::AllRoots() const {
    std::vector<Object*> roots = lasting->roots;
    for (const auto& scene : loaded)
        if (scene->state != Scene::State::Dormant) roots.insert(roots.end(), scene->roots.begin(), scene->roots.end());
    return roots;
}

void Scenes::Run(Stage stage) {
    if (stage == Stage::CleanUp) removed.clear();
}

Object* FindNamed(std::string_view name) {
    return FirstOf(AllActive([name](const Object& object) { return object.name == name; }));
}

Object* FindTagged(std::string_view tag) { return FirstOf(FindAllTagged(tag)); }

std::vector<Object*> FindAllTagged(std::string_view tag) {
    return AllActive([tag](const Object& object) { return object.tag == tag; });
}

}  // namespace engine
