// From a Model to what a pack holds: a template, and one mesh for each of its objects that has triangles.
#pragma once

#include "content/bake/Recipe.h"
#include "content/kit/Model.h"

namespace content {

// As the last of an object's detail levels: from there on it is not drawn at all.
constexpr DetailLevel GoneFrom(float metres) { return {metres, 0}; }

// Adds the meshes, under keys that begin with `key`, and gives the objects, to which a recipe may add components.
TemplateObject Describe(Baking& baking, const std::string& key, const Model& model);

// The same, and adds the template under the model's name.
void AddModel(Baking& baking, const Model& model);

// Throws InputError that names each of these objects that the model lacks.
void RequireObjects(const Model& model, std::span<const std::string_view> names);

// The sources of a pack that is modelled with the kit: these, the kit, and the code that encodes what it makes.
std::vector<std::string> WithKitSources(std::vector<std::string> own);

}  // namespace content
