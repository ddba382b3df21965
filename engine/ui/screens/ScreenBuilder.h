// Makes objects from nodes and fills the fields of their components.
#pragma once

#include "engine/object/Object.h"

namespace engine {

struct ScreenNode;

/// Created and Enabled come once everything is filled in. A field that cannot be filled ends in an InputError.
Object& BuildNode(const ScreenNode& node, Object* parent);

}  // namespace engine
