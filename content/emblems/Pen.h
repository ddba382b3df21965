// The strokes of small flat pictures, as pieces of SVG. Colours are SVG's.
#pragma once

#include "engine/render/ImageData.h"

namespace content {

using namespace engine;

namespace ink {
inline constexpr const char *Night = "#101c1f", *Slate = "#28403f", *Paper = "#fbf6ea", *Amber = "#ffb22e",
                            *AmberInk = "#2a1800", *Go = "#46d694", *Sky = "#6cc6f2", *Coin = "#eda27c";
}

/// `shapes` count in `units` across; the picture is as fine as its size in pixels allows.
ImageData Drawing(int width, int height, float units, std::string_view shapes);

std::string Block(Vec2 corner, Vec2 size, std::string_view color, float radius = 0);
std::string Dot(Vec2 centre, float radius, std::string_view color);
std::string Area(std::string_view path, std::string_view color);
std::string Stroke(std::string_view path, std::string_view color, float width);
std::string Star(Vec2 centre, float radius, std::string_view color, int points = 5, float inner = 0.38f);
/// A sign of the icon font, by its name there.
std::string Symbol(std::string_view name, Vec2 centre, float size, std::string_view color);
std::string Lettering(std::string_view text, Vec2 centre, float size, std::string_view color);

/// These, and all that the pen's strokes depend on.
std::vector<std::string> WithPenSources(std::vector<std::string> own);

}  // namespace content
