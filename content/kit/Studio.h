// Photographs a mesh for the shop's pictures. It works on the processor, so bake needs no graphics and can take many
// pictures at once, each the same on every machine.
#pragma once

#include "content/kit/Mesh.h"
#include "engine/render/ImageData.h"

namespace content {

struct Shot {
    int width = 256;
    int height = 256;
    vec3 from{-0.62f, 0.2f, 0.78f};  // direction from the model to the camera
    float fieldOfView = 22;
    float fill = 0.94f;       // share of the picture that the model takes
    vec3 paint{1};            // of Made::Paint
    vec3 accent{1};           // of Made::Accent
    float gloss = 1;          // of the paint; 0 is matte
    float flakes = 0;         // metal in the paint
    float shadowBlur = 1.5f;  // half the width of a shadow's edge, in 512ths of the model
    // Where given, it colours paint and accent by their uv instead.
    std::function<vec3(vec2)> wrap;
};

// Clear where there is no model.
ImageData Photograph(const Mesh& mesh, const Shot& shot);

}  // namespace content
