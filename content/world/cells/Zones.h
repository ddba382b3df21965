// How things are put into a cell's scenes.
#pragma once

#include "content/tables/Layers.h"
#include "content/world/plan/Cell.h"
#include "engine/assets/Template.h"

namespace content::world {

using engine::Concat;
using engine::TemplateComponent;
using engine::TemplateObject;

inline bool IsInCell(Vec3 point) { return Outwards(OnMap(point)) < HalfCell; }

inline TemplateObject& AddAt(TemplateObject& parent, std::string name, Spot spot) {
    return parent.AddChild(std::move(name), spot.position, engine::Euler(0, spot.yaw, 0));
}

inline TemplateObject& AddTrigger(TemplateObject& parent, std::string name, Spot spot, Vec3 size, std::string tag) {
    TemplateObject& trigger = AddAt(parent, std::move(name), spot);
    trigger.layer = Layer::Zone;
    trigger.tag = std::move(tag);
    trigger.Add("BoxCollider").Set("size", size).Set("isTrigger", true);
    return trigger;
}

/// Numbered, so that a path can name it: "policeDoor 2" for the key "Barriers/policeDoor".
inline TemplateObject& AddCopy(TemplateObject& parent, const std::string& key, Spot spot) {
    TemplateObject& copy = AddAt(parent, Concat(key.substr(key.rfind('/') + 1), ' ', parent.children.size() + 1), spot);
    copy.basedOn = key;
    return copy;
}

}  // namespace content::world
