// Somebody other than a person at the controls. It outlives the engine, so it can play on after a restart.
#pragma once

#include <filesystem>
#include <memory>

#include "engine/object/Routine.h"

namespace engine {

class Autoplayer {
public:
    /// For the command line; null where it asks for nobody. Only a program that holds the workshop has this.
    using Maker = std::unique_ptr<Autoplayer>(std::string_view scene, const std::string& profile,
                                              const std::filesystem::path& script);
    static inline Maker* make = nullptr;

    virtual ~Autoplayer() = default;

    /// In each new engine, before the scene is built.
    virtual void Enter() = 0;
    /// Once the scene is built: begins, or goes on from where it asked for the restart.
    virtual Routine Play() = 0;
    /// The program is to end this engine at once, and open the scene in a new one on the same saves.
    virtual bool WantsRestart() const = 0;
    /// Before each engine ends.
    virtual void Leave() = 0;
};

}  // namespace engine
