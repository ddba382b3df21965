// The world's objects that move, are switched, or are triggers. Whatever a game component needs is an object below the
// root that is named like its field, and a list is the children of one; Components.cpp ties them together.
#pragma once

#include "content/kit/Model.h"
#include "content/world/models/Prop.h"

namespace engine {
struct TemplateObject;
}

namespace content {
class Baking;
}

namespace content::world {

void BakeTemplates(Baking& baking);
void BakeEffects(Baking& baking);
void BakeLights(Baking& baking);
void AddComponents(engine::TemplateObject& root);

/// Each is named by its key.
using Models = std::vector<Model>;
Models AreaTemplates();
Models GarageTemplates();
Models RoadTemplates();
Models HarbourTemplates();

Model NewTemplate(std::string_view key);
/// A box by the middle of its underside, in the space of the whole.
Model& AddZone(Model& parent, std::string_view name, std::string_view tag, Vec3 foot, Vec3 size);
/// The prop's mesh, with its colliders and lamps as children.
Model& AddProp(Model& parent, std::string_view name, const Prop& prop, const Mat4& pivot = Mat4(1));

inline Look Glowing(uint32_t colour) { return {Hex(colour), Made::Screen}; }

}  // namespace content::world
