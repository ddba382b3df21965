// Turns SVG into pixels.
#pragma once

#include "engine/render/ImageData.h"
#include "engine/ui/IconSet.h"

namespace content {

/// At the width and height that the drawing states. `name` appears in messages.
engine::ImageData DrawSvg(std::string_view svg, std::string_view name);

/// One icon for each <symbol> of the file.
engine::IconSet DrawIcons(std::string_view svg, std::string_view name, int side);

/// An icon as an ordinary picture.
engine::ImageData PictureOf(const engine::IconPicture& icon);

}  // namespace content
