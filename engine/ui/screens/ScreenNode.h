// One element of a screen file as it is built: pieces put in, values read, names looked up.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/style/Properties.h"
#include "engine/ui/style/StyleName.h"

namespace engine {

struct ComponentType;

struct ScreenNode {
    /// `scope` stands for the file, or the one use of a piece, in which something was written.
    struct Id {
        std::string name;
        int scope;
    };
    struct Behaviour {
        const ComponentType* type;
        int scope;
    };
    struct Setting {
        std::string field;
        std::string value;
    };

    std::string place;  // file and line
    std::string tag;
    std::vector<Id> ids;
    std::vector<StyleName> names;
    std::vector<Declaration> declarations;
    std::vector<Behaviour> behaviours;
    std::vector<Setting> settings;
    bool active = true;

    std::vector<ScreenNode> children;
    std::shared_ptr<const ScreenNode> rowTemplate;
};

}  // namespace engine
