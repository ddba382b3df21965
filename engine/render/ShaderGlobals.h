// Values by name for every shader: each uniform vec4 whose name begins with an underscore is read from here.
#pragma once

#include <map>

#include "engine/object/Engine.h"
#include "engine/object/Maths.h"

namespace engine {

class ShaderGlobals final : public System {
public:
    /// What is shorter than four numbers is filled up with 0.
    void Set(const std::string& name, Vec4 value) { values[name] = value; }
    void Set(const std::string& name, Vec3 value) { values[name] = Vec4(value, 0); }
    void Set(const std::string& name, float value) { values[name] = Vec4(value, 0, 0, 0); }

    /// 0 if it was never set.
    Vec4 Get(const std::string& name) const {
        const auto found = values.find(name);
        return found != values.end() ? found->second : Vec4(0);
    }

private:
    std::map<std::string, Vec4> values;
};

}  // namespace engine
