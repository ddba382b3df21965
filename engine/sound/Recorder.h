// Writes what a player would hear into a file. It outlives the engine, so one recording goes on over restarts.
#pragma once

#include <filesystem>
#include <memory>

namespace engine {

class Recorder {
public:
    /// For the command line. Only a program that holds the workshop has this.
    using Maker = std::unique_ptr<Recorder>(const std::filesystem::path& file);
    static inline Maker* make = nullptr;

    virtual ~Recorder() = default;

    /// In each new engine.
    virtual void Enter() = 0;
};

}  // namespace engine
