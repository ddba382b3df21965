// Components of a few lines each, for scene files to use. New code calls KeepOverScenes and the log itself.
#pragma once

#include "game/core/Manager.h"

namespace game {

/// Keeps its object over scene loads, and only the first copy of it.
class DontDestroyer final : public Component {
public:
    static inline InstanceRef<DontDestroyer> Instance;

private:
    void Created() override;
};

/// Keeps its object over scene loads.
class GameStarter final : public Component {
public:
    static inline InstanceRef<GameStarter> Instance;

private:
    void Created() override;
};

/// Collects the names of events that it is told of.
class LogManager final : public ManagerOf<LogManager> {
public:
    void AddEventLog(const std::string& eventName);

    std::vector<std::string> _eventLogList;
    std::vector<std::string> _ignoreList;
    FIELDS(LogManager, _ignoreList)

private:
    void Created() override;
};

/// The first names of the built-in list "names".
class NamesToList final : public Component {
public:
    static inline InstanceRef<NamesToList> Instance;

    std::vector<std::string> nameList;

private:
    void Created() override;
};

/// Notes when the game was quit, and logs at the next start how long ago that was.
class DataMaster final : public Component {
    void Enabled() override;
    void Started() override;
    void NoteQuit();
};

}  // namespace game
