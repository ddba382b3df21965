// Random picks, and two ways to have one of something. New code takes Service<T> or ManagerOf<T> for the latter.
#pragma once

#include "engine/object/Scene.h"
#include "records/Enumerations.h"

namespace game {

namespace ListHelper {

/// Every item is equally likely; an empty list gives a default one.
template <class T>
T GetRandom(const std::vector<T>& list) {
    return list.empty() ? T() : list[Dice().Range(0, static_cast<int>(list.size()))];
}

}  // namespace ListHelper

namespace VantHelper {

/// The name of a cargo company of that city; empty if it has none.
std::string RandomCompanyFakeLogo(CityType cityType);

}  // namespace VantHelper

/// One T for the whole run, made when it is first asked for.
template <class T>
class ServiceLocator final : public System {
public:
    static T& GetOrCreate() { return Service<ServiceLocator>().service; }

private:
    T service;
};

/// The base of a component that is found, or else made, when it is asked for.
template <class T>
class MonoSingleton : public Component {
public:
    static bool Exists() { return bool(instance); }
    static T& Instance() {
        if (!instance) instance.LastWins(FindFirst<T>());
        if (!instance) instance.LastWins(&Object::Create("Instance of " + TypeOf<T>().Name()).template Add<T>());
        return *instance;
    }

protected:
    virtual void SubclassAwake() {}
    virtual void SubclassOnDestroy() {}

private:
    void Created() final {
        isTheOne = instance.FirstWins(static_cast<T*>(this));
        if (isTheOne) return SubclassAwake();
        LOG_WARNING("Multiple instances of the MonoSingleton class ", TypeOf<T>().Name(), " created.");
    }
    void Destroyed() final {
        if (isTheOne) SubclassOnDestroy();
    }

    static inline InstanceRef<T> instance;
    bool isTheOne = false;
};

}  // namespace game
