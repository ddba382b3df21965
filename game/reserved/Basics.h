// Keepers over scene loads, a log of events, a list of first names, and a number in thousands.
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

/// As GameStarter, but only the first copy of it.
class DontDestroyer final : public Component {
public:
    static inline InstanceRef<DontDestroyer> Instance;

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
