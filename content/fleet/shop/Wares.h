// Things of the catalogue that are only ever seen in their pictures. They show their best side to -z.
#pragma once

#include <optional>

#include "content/kit/Kit.h"

namespace content {

Mesh BuildCompanyLogo(int number);
// Empty for an id that is not among them.
std::optional<Mesh> BuildFood(std::string_view id);
std::optional<Mesh> BuildValuables(std::string_view id);  // cash, diamonds, boosts, bundles and tickets

// A flat shape (x, y) with a bevel, whose back lies at this z.
void AddRelief(Mesh& mesh, const Look& look, const Line2& outline, float z, float thickness, float bevel);
Line2 StarOutline(int points, float inner, float outer);

}  // namespace content
