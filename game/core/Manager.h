// The base of the game's managers: components that live for the whole run and are initialised by the start-up.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

/// GameManager finds a manager by the name of its class: derive from this, REGISTER_COMPONENT it, and it takes its
/// place in the start-up.
class Manager : public Component {
public:
    virtual void Init() { initialized = true; }
    bool IsInitialized() const { return initialized; }

protected:
    bool initialized = false;
};

/// A manager that others reach through `T::Instance`. A class with a Created of its own calls this one first.
template <class T>
class ManagerOf : public Manager {
public:
    static inline InstanceRef<T> Instance;

protected:
    void Created() override { Instance.LastWins(static_cast<T*>(this)); }
};

}  // namespace game
