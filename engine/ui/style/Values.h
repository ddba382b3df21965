// Reads the values that style attributes hold. Tokens have been put in before.
#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/ui/style/Style.h"

namespace engine {

/// A mistake in a screen or style file. The loader adds file and line.
struct ScreenError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Splits at `separator` outside of brackets and trims; empty pieces are dropped.
std::vector<std::string_view> SplitValue(std::string_view value, char separator = ' ');

float ReadNumber(std::string_view value);     // "12", "0.5", "42%"
bool ReadFlag(std::string_view value);        // "true", "false"
Vec2 ReadPair(std::string_view value);        // one number for both, or two
Sides ReadSides(std::string_view value);      // all; down across; top across bottom; top right bottom left
Length ReadLength(std::string_view value);    // "64", "50%-600", "safe+32", "auto"
Color ReadColor(std::string_view value);      // "#RRGGBBAA", "#RRGGBB/55" (per cent opaque), "clear"
BoxShadow ReadEdge(std::string_view value);   // "2 #fff", "none"
Shadows ReadShadows(std::string_view value);  // "[inset] x y blur [spread] colour, ...", "none"

/// A colour, "current", "none", "linear(angle, colour [share], ...)", "radial(colour [share], ...)" or
/// "stripes(angle, colour width, ...)".
BoxFill ReadFill(std::string_view value);

}  // namespace engine
