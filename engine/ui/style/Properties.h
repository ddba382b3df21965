// The attributes that set an element's style.
#pragma once

#include <functional>
#include <string_view>

#include "engine/ui/style/Style.h"

namespace engine {

/// One attribute, read and ready to be applied.
using Declaration = std::function<void(Style&)>;

bool IsStyleProperty(std::string_view name);

/// Throws ScreenError for an unknown name or a wrong value.
Declaration ReadDeclaration(std::string_view name, std::string_view value);

}  // namespace engine
