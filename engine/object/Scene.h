// The scenes that are loaded, and searches across them. Loading one by its key is the work of engine/assets.
#pragma once

#include <functional>
#include <memory>

#include "engine/object/Engine.h"
#include "engine/object/Object.h"

namespace engine {

class Scene final : public Tracked {
public:
    const std::string& Name() const { return name; }
    std::span<Object* const> Roots() const { return roots; }
    /// By a path that begins with the name of a root.
    Object* Find(std::string_view path) const;
    bool HasArrived() const { return state == State::Present; }

private:
    friend class Scenes;
    friend class Object;
    friend class Activation;

    enum class State { Dormant, Arriving, Present };

    Scene(std::string name, State state) : name(std::move(name)), state(state) {}

    std::string name;
    std::vector<Object*> roots;
    State state;
};

/// Wakes a dormant scene, over several frames if need be: every Created, then every Enabled; Started waits for the end.
class Activation {
public:
    explicit Activation(Scene& scene);

    /// Works for about so many real seconds. True when the scene has arrived, or is gone.
    bool Continue(double seconds = 1e9);
    float Progress() const;

private:
    Ref<Scene> scene;
    std::vector<Ref<Component>> components;
    size_t stepsDone = 0;
};

class Scenes final : public System {
public:
    Scenes();
    ~Scenes() override;

    Scene& Add(std::string name);
    /// Its objects hear nothing until an Activation wakes it.
    Scene& AddDormant(std::string name);
    /// Destroys its objects. Those marked to outlive scenes stand in a scene of their own and are not touched.
    void Remove(Scene& scene);
    /// What a single load does before it activates its scene.
    void RemoveAllBut(const Scene* spared);
    /// Marked objects, too.
    void DestroyEverything();

    int Count() const { return int(loaded.size()); }
    Scene* At(int index) const;
    Scene* Find(std::string_view name) const;

    /// Where new objects go. There always is one.
    Scene& Active();
    void SetActive(Scene& scene) { active = scene; }
    Scene& Lasting() { return *lasting; }

    /// The roots of all scenes that are awake, marked objects first.
    std::vector<Object*> AllRoots() const;

    /// Asked for a parent whenever an object is made without one; may answer null.
    std::function<Object*()> parentForOrphans;

private:
    std::unique_ptr<Scene> lasting;
    std::vector<std::unique_ptr<Scene>> loaded;
    std::vector<std::unique_ptr<Scene>> removed;
    Ref<Scene> active;

    void Run(Stage stage) override;
};

// These walk every loaded scene: for set-up, not for each frame.

template <class T>
T* FindFirst(Among among = Among::Active) {
    for (const Object* root : Service<Scenes>().AllRoots())
        if (T* found = root->IsAmong(among) ? root->GetInChildren<T>(among) : nullptr) return found;
    return nullptr;
}

template <class T>
std::vector<T*> FindAll(Among among = Among::Active) {
    std::vector<T*> all;
    for (const Object* root : Service<Scenes>().AllRoots())
        if (root->IsAmong(among)) root->ForEachInChildren<T>([&all](T& found) { all.push_back(&found); }, among);
    return all;
}

/// Active objects only.
Object* FindNamed(std::string_view name);
Object* FindTagged(std::string_view tag);
std::vector<Object*> FindAllTagged(std::string_view tag);

}  // namespace engine
