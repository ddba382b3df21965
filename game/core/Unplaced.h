// Components that no scene has yet. They wait here for the one that names them.
#pragma once

#include "game/core/Manager.h"

namespace game {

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

/// Rewrites the whole number in the label of its object in thousands, once.
class NumberFormat final : public Component {
    void Started() override;
};

}  // namespace game
